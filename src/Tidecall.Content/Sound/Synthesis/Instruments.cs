using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>Plays one note; what is struck or plucked rings out whatever its length.</summary>
public delegate float[] Instrument(double hertz, double seconds);

/// <summary>Wood, water, brass and breath.</summary>
public static class Instruments
{
    public static float[] Marimba(double hertz, double seconds = 0) => Struck(hertz, (1, 1, 0.2), (3.93, 0.3, 0.05), (9.2, 0.08, 0.015));

    public static float[] Bell(double hertz, double seconds = 0) =>
        Struck(hertz, (1, 1, 0.25), (2.01, 0.35, 0.18), (2.76, 0.3, 0.1), (5.4, 0.1, 0.05));

    public static float[] Pluck(double hertz, double seconds = 0) =>
        Struck(hertz, (1, 1, 0.26), (2, 0.6, 0.15), (3, 0.32, 0.09), (4, 0.16, 0.06), (5, 0.08, 0.04));

    /// <summary>Two reeds, a little out of tune with each other.</summary>
    public static float[] Accordion(double hertz, double seconds)
    {
        double[] reed = [0.4, 0.26, 0.22, 0.1, 0.1, 0.05, 0.04];
        return Mix(Tone(seconds, _ => hertz * 0.998, reed), Tone(seconds, _ => hertz * 1.003, reed)).Swell(0.025, 0.06);
    }

    public static float[] Conch(double hertz, double seconds) => Mix(
        Tone(seconds, time =>
            hertz * (1 - 0.03 * Math.Exp(-time * 14) + 0.004 * Math.Min(time, 1) * Math.Sin(time * 30)), 1, 0.32, 0.1, 0.03),
        Noise(seconds, hertz * 2, hertz * 2, 6).Shaped(_ => 0.08)).Swell(Math.Min(0.16, seconds / 3), Math.Min(0.4, seconds / 3));

    /// <summary>Its brightness comes a moment after its tone.</summary>
    public static float[] Brass(double hertz, double seconds) => Mix(
        Tone(seconds, _ => hertz, 0.6, 0.42, 0.2),
        Tone(seconds, _ => hertz, 0, 0, 0.16, 0.26, 0.2, 0.14, 0.09, 0.05).Swell(0.07, seconds * 0.7))
            .Swell(0.02, Math.Min(0.1, seconds / 3));

    public static float[] TremblingStrings(double hertz, double seconds)
    {
        double[] bowed = [0.4, 0.2, 0.13, 0.1, 0.08, 0.05];
        return Mix(Tone(seconds, _ => hertz * 0.996, bowed), Tone(seconds, _ => hertz * 1.004, bowed))
            .Shaped(time => 0.7 + 0.3 * Math.Sin(time * Math.Tau * 8.8))
            .Swell(0.1, 0.1);
    }

    public static float[] Drum(double hertz, double seconds = 0) =>
        Mix(Tone(0.4, time => hertz * (1 + 1.2 * Math.Exp(-time * 35)), 1, 0.25).Dying(), Noise(0.05, 900, 300).Dying().Shaped(_ => 0.4));

    public static float[] Tok(double hertz) => Struck(hertz, (1, 1, 0.008), (2.3, 0.45, 0.004), (4.1, 0.2, 0.002));

    public static float[] Metal(double hertz, double decay) =>
        Struck(hertz, (1, 1, decay), (1.59, 0.7, decay * 0.8), (2.14, 0.6, decay * 0.6), (2.92, 0.4, decay * 0.4), (4.2, 0.3, decay * 0.2));

    public static float[] Shaker(int seed) => Noise(0.07, 6000, 7000, 1.2, seed).Dying(0.012);

    public static float[] Cymbal(double seconds) => Noise(seconds, 7000, 5000, 0.7).Dying();

    public static float[] Bubble(double hertz) => Glide(0.08, hertz, hertz * 2.1).Dying(0.004);

    public static float[] Splash(double seconds) =>
        Mix(Noise(seconds, 1100, 3800, 0.7).Dying(0.02), Noise(seconds / 2, 380, 200).Dying(0.006));

    public static float[] Whoosh(double seconds, double from, double to) =>
        Noise(seconds, from, to, 2).Swell(seconds * 0.55, seconds * 0.45);

    public static float[] Foghorn(double seconds) =>
        Mix(Brass(Hertz("D2"), seconds), Brass(Hertz("A2"), seconds), Conch(Hertz("D3"), seconds));

    private static float[] Mix(params float[][] layers)
    {
        var sum = new float[layers.Max(layer => layer.Length)];
        foreach (var layer in layers)
        {
            for (var i = 0; i < layer.Length; i++)
                sum[i] += layer[i];
        }

        return sum;
    }
}
