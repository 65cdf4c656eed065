using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>How loud the ear finds a sound, in LUFS (ITU-R BS.1770): treble counts more, and deep bass less.</summary>
public static class Loudness
{
    private const double LongestMoment = 10;

    /// <summary>Of music and weather the whole counts, of a short sound its loudest 0.4 seconds.</summary>
    public static float Of(float[] samples)
    {
        var (window, sum, most) = (samples.Length > Samples(LongestMoment) ? samples.Length : Samples(0.4), 0.0, 1e-9);
        var heard = HighPassed(Brightened(samples));
        for (var i = 0; i < heard.Length; i++)
        {
            sum += heard[i] * heard[i] - (i >= window ? heard[i - window] * heard[i - window] : 0);
            most = Math.Max(most, sum / window);
        }

        return (float)(10 * Math.Log10(most) - 0.691);
    }

    /// <summary>The head lifts what is above 1.7 kHz by 4 dB.</summary>
    private static float[] Brightened(float[] samples)
    {
        const double Quality = 0.7072;
        var (k, high, band) = (Math.Tan(Math.PI * 1681.97 / Rate), Math.Pow(10, 4 / 20.0), Math.Pow(10, 2 / 20.0));
        var a0 = 1 + k / Quality + k * k;
        return Filtered(samples, k, Quality,
            (high + band * k / Quality + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / Quality + k * k) / a0);
    }

    private static float[] HighPassed(float[] samples) => Filtered(samples, Math.Tan(Math.PI * 38.14 / Rate), 0.5003, 1, -2, 1);

    private static float[] Filtered(float[] samples, double k, double quality, double b0, double b1, double b2)
    {
        var a0 = 1 + k / quality + k * k;
        var (a1, a2) = (2 * (k * k - 1) / a0, (1 - k / quality + k * k) / a0);
        var (x1, x2, y1, y2) = (0.0, 0.0, 0.0, 0.0);
        return Array.ConvertAll(samples, x =>
        {
            var y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            (x2, x1, y2, y1) = (x1, x, y1, y);
            return (float)y;
        });
    }
}
