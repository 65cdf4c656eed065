namespace Tidecall.Content.Sound;

/// <summary>The raw stuff of every sound: tones, filtered noise and envelopes, as arrays of samples.</summary>
public static class Synth
{
    public const int Rate = 32000;

    public static int Samples(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>The frequency of a note such as "F#4" or "Bb2".</summary>
    public static double Hertz(string note)
    {
        var semitone = "C D EF G A B".IndexOf(note[0]) + (note[1] == '#' ? 1 : note[1] == 'b' ? -1 : 0);
        return 440 * Math.Pow(2, (semitone - 9) / 12.0 + (note[^1] - '4'));
    }

    /// <summary>Harmonics with the given strengths over a pitch that may move with the time.</summary>
    public static float[] Tone(double seconds, Func<double, double> hertz, params double[] harmonics)
    {
        var samples = new float[Samples(seconds)];
        var phase = 0.0;
        for (var i = 0; i < samples.Length; i++)
        {
            var pitch = hertz((double)i / Rate);
            phase += Math.Tau * pitch / Rate;

            // The sine of each harmonic follows from those of the two before it.
            var (sine, cosine) = Math.SinCos(phase);
            var (sum, before) = (0.0, 0.0);
            for (var h = 1; h <= harmonics.Length && h * pitch < Rate * 0.45; h++)
            {
                sum += harmonics[h - 1] * sine;
                (before, sine) = (sine, 2 * cosine * sine - before);
            }

            samples[i] = (float)sum;
        }

        return samples;
    }

    public static float[] Glide(double seconds, double from, double to, params double[] harmonics) =>
        Tone(seconds, time => from * Math.Pow(to / from, time / seconds), harmonics.Length > 0 ? harmonics : [1]);

    /// <summary>Something struck: each partial has its own ratio to the pitch, strength, and time in which it fades to a third.</summary>
    public static float[] Struck(double hertz, params (double Ratio, double Gain, double Decay)[] partials)
    {
        var samples = new float[Samples(partials.Max(partial => partial.Decay) * 6)];
        foreach (var (ratio, gain, decay) in partials.Where(partial => hertz * partial.Ratio < Rate * 0.45))
        {
            for (var i = 0; i < Math.Min(samples.Length, Samples(decay * 7)); i++)
                samples[i] += (float)(gain * Math.Exp(-i / (decay * Rate)) * Math.Sin(Math.Tau * hertz * ratio * i / Rate));
        }

        return samples.Swell(0.001, 0.004);
    }

    /// <summary>
    /// A plucked string, which rings for so many seconds: a burst of noise goes round a loop as long as the wave, and each round takes off
    /// some of its brightness.
    /// </summary>
    public static float[] Plucked(double hertz, double seconds, double brightness)
    {
        var (samples, random) = (new float[Samples(seconds)], new Random((int)hertz));

        // The mean of two neighbours, which makes it duller, is half a sample late.
        var period = Rate / hertz - 0.5;
        var (whole, share) = ((int)period, period % 1);
        var (burst, dull) = (new float[whole], 0.0);
        for (var i = 0; i < whole; i++)
            burst[i] = (float)(dull += (random.NextDouble() * 2 - 1 - dull) * brightness);

        var (middle, loss) = (burst.Average(), Math.Pow(0.001, 1 / (hertz * seconds)));
        for (var i = 0; i < samples.Length; i++)
        {
            var round = Ago(i, 0) * (1 - share) + Ago(i, 1) + Ago(i, 2) * share;
            samples[i] = (i < whole ? burst[i] - middle : 0) + (float)(loss * round / 2);
        }

        return samples.Swell(0.001, 0.03);

        float Ago(int i, int more) => i - whole - more < 0 ? 0 : samples[i - whole - more];
    }

    /// <summary>Noise in a band whose middle moves from one pitch to another. The same arguments give the same noise.</summary>
    public static float[] Noise(double seconds, double from, double to, double sharpness = 0.8, int seed = 0)
    {
        var (samples, random) = (new float[Samples(seconds)], new Random(seed + (int)from));
        double low = 0, band = 0;
        for (var i = 0; i < samples.Length; i++)
        {
            var g = Math.Tan(Math.PI * from * Math.Pow(to / from, (double)i / samples.Length) / Rate);
            var high = (random.NextDouble() * 2 - 1 - (1 / sharpness + g) * band - low) / (1 + g / sharpness + g * g);
            var passed = g * high + band;
            (band, low) = (passed + g * high, low + 2 * g * passed);
            samples[i] = (float)(passed / Math.Sqrt(g * sharpness) * 0.5);
        }

        return samples;
    }

    /// <summary>Multiplies the samples, in place, by a function of the time.</summary>
    public static float[] Shaped(this float[] samples, Func<double, double> gain)
    {
        for (var i = 0; i < samples.Length; i++)
            samples[i] *= (float)gain((double)i / Rate);
        return samples;
    }

    /// <summary>Rises at the start and falls at the end.</summary>
    public static float[] Swell(this float[] samples, double attack, double release)
    {
        var length = (double)samples.Length / Rate;
        return samples.Shaped(time => Smooth(time / attack) * Smooth((length - time) / release));

        static double Smooth(double x) => x >= 1 ? 1 : x * x * (3 - 2 * x);
    }

    /// <summary>Starts at once and dies away over its whole length.</summary>
    public static float[] Dying(this float[] samples, double attack = 0.002)
    {
        var length = (double)samples.Length / Rate;
        return samples.Shaped(time => Math.Exp(-4.5 * time / length)).Swell(attack, length / 6);
    }
}
