using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>Plays one note; what is struck or plucked rings out whatever its length.</summary>
public delegate float[] Instrument(double hertz, double seconds);

/// <summary>Wood, steel, water, brass and breath.</summary>
public static class Instruments
{
    /// <summary>A bar over a tube, and the knock of the mallet; high bars ring more briefly.</summary>
    public static float[] Marimba(double hertz, double seconds = 0)
    {
        var ring = 0.2 * Math.Sqrt(Hertz("D5") / hertz);
        return Mix(
            Struck(hertz, (1, 1, ring), (3.93, 0.35, ring / 3), (9.2, 0.14, 0.02)),
            Noise(0.02, 1800, 3200, 1, (int)hertz).Dying(0.0005).Shaped(_ => 0.35));
    }

    /// <summary>A dent in a drum is tuned to its octave and twelfth as well, which answer a little later.</summary>
    public static float[] SteelDrum(double hertz, double seconds = 0) => Mix(
        Struck(hertz, (1, 1, 0.24), (4.02, 0.26, 0.07), (5.9, 0.12, 0.03), (8.1, 0.06, 0.015)),
        Struck(hertz, (2.003, 0.8, 0.2), (3.01, 0.35, 0.1)).Shaped(time => Math.Min(1, 0.3 + time * 30)),
        Noise(0.015, 3000, 5000, 1, (int)hertz).Dying(0.0005).Shaped(_ => 0.2));

    /// <summary>A steel tine: a clear tone, and a high one that is gone at once.</summary>
    public static float[] MusicBox(double hertz, double seconds = 0) =>
        Struck(hertz, (1, 1, 0.42), (2, 0.12, 0.2), (6.27, 0.22, 0.05), (9.4, 0.06, 0.015));

    public static float[] Ukulele(double hertz, double seconds = 0) => Plucked(hertz, 0.9, 0.55).Shaped(_ => 1.6);

    public static float[] Bell(double hertz, double seconds = 0) =>
        Struck(hertz, (1, 1, 0.25), (2.01, 0.35, 0.18), (2.76, 0.3, 0.1), (5.4, 0.1, 0.05));

    /// <summary>A low string over a round body.</summary>
    public static float[] Pluck(double hertz, double seconds = 0) =>
        Mix(Plucked(hertz, 1.4, 0.3).Shaped(_ => 2), Struck(hertz, (1, 0.7, 0.26)));

    /// <summary>Two reeds, a little out of tune with each other.</summary>
    public static float[] Accordion(double hertz, double seconds)
    {
        double[] reed = [0.4, 0.28, 0.26, 0.16, 0.16, 0.11, 0.1, 0.07, 0.065, 0.05, 0.045, 0.035, 0.03, 0.025, 0.02, 0.016];
        return Mix(Tone(seconds, _ => hertz * 0.9965, reed), Tone(seconds, _ => hertz * 1.0035, reed))
            .Shaped(time => 0.85 + 0.15 * Math.Sin(time / seconds * Math.PI)).Swell(0.03, 0.06);
    }

    /// <summary>The breath is heard most before the tone has settled.</summary>
    public static float[] Conch(double hertz, double seconds) => Mix(
        Tone(seconds, time =>
            hertz * (1 - 0.03 * Math.Exp(-time * 14) + 0.004 * Math.Min(time, 1) * Math.Sin(time * 30)), 1, 0.32, 0.1, 0.03),
        Noise(seconds, hertz * 3, hertz * 4, 1).Shaped(time => 0.1 + 0.25 * Math.Exp(-time * 12)))
            .Swell(Math.Min(0.16, seconds / 3), Math.Min(0.4, seconds / 3));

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

    /// <summary>Three players, each with a vibrato of their own.</summary>
    public static float[] LowStrings(double hertz, double seconds)
    {
        double[] bowed = [0.4, 0.26, 0.2, 0.13, 0.12, 0.08, 0.07, 0.05, 0.04, 0.03];
        return Mix([.. new[] { 0.997, 1, 1.004 }.Select((tune, player) =>
            Tone(seconds, time => hertz * tune * (1 + 0.003 * Math.Sin(time * (30 + player * 3) + player)), bowed))]).Swell(0.5, 0.6);
    }

    public static float[] Drum(double hertz, double seconds = 0) =>
        Mix(Tone(0.4, time => hertz * (1 + 1.2 * Math.Exp(-time * 35)), 1, 0.25).Dying(), Noise(0.05, 900, 300).Dying().Shaped(_ => 0.4));

    public static float[] Tok(double hertz) => Struck(hertz, (1, 1, 0.008), (2.3, 0.45, 0.004), (4.1, 0.2, 0.002));

    public static float[] Metal(double hertz, double decay) =>
        Struck(hertz, (1, 1, decay), (1.59, 0.7, decay * 0.8), (2.14, 0.6, decay * 0.6), (2.92, 0.4, decay * 0.4), (4.2, 0.3, decay * 0.2));

    public static float[] Shaker(int seed) => Noise(0.07, 6500, 8000, 0.8, seed).Dying(0.012);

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
