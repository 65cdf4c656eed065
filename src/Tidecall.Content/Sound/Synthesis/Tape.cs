using System.Globalization;
using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>
/// Sounds laid over each other in time, each at a place between the left ear (-1) and the right one (1). On a loop, what runs past the
/// end comes in again at the start, so there is no seam.
/// </summary>
public sealed class Tape(double loopSeconds = 0)
{
    /// <summary>A little under -6 dB, because packing overshoots.</summary>
    private const float HighestPeak = 0.46f;

    /// <summary>What both ears share, and half of what the right one hears more.</summary>
    private float[] middle = new float[LoopLength(loopSeconds)], side = new float[LoopLength(loopSeconds)];

    public bool IsLoop => loopSeconds > 0;

    public static Tape Of(float[] sound) => new Tape().Add(0, sound);

    public Tape Add(double time, float[] sound, double gain = 1, double pan = 0)
    {
        var start = Samples(time);
        if (!IsLoop && middle.Length < start + sound.Length)
            Resize(start + sound.Length);
        for (var i = 0; i < sound.Length; i++)
        {
            var (at, sample) = ((start + i) % middle.Length, sound[i] * gain);
            middle[at] += (float)sample;
            side[at] += (float)(sample * pan);
        }

        return this;
    }

    /// <summary>
    /// The same kind of sound again and again, a little uneven and from all around; the function gets the share of the way that is done.
    /// </summary>
    public Tape Scatter(double time, double seconds, int count, Func<double, Random, float[]> sound, double gain = 1)
    {
        var random = new Random(count);
        for (var i = 0; i < count; i++)
            Add(time + (i + random.NextDouble() * 0.6) * seconds / count, sound((double)i / count, random),
                gain * (0.6 + 0.4 * random.NextDouble()), pan: random.NextDouble() - 0.5);
        return this;
    }

    /// <summary>Plays notes such as "D5:3 A4+D5 - |": a length in steps after the colon, chords with a plus, a dash for a rest.</summary>
    /// <param name="beat">
    /// The steps of a beat. With it a hand plays: softer off the beat, never quite in time, and a chord's notes one after the other.
    /// </param>
    public Tape Play(double time, Instrument instrument, double step, string notes, double gain = 1, int beat = 0, double pan = 0)
    {
        var (place, random) = (0, new Random(notes.Length));
        foreach (var word in notes.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries).Select(word => word.Split(':')))
        {
            var steps = word.Length > 1 ? int.Parse(word[1], CultureInfo.InvariantCulture) : 1;
            var (stress, late, spread) = beat == 0
                ? (1, 0, 0)
                : (StressAt(place, beat) + 0.1 * random.NextDouble(), 0.01 * random.NextDouble(), 0.007);
            foreach (var (i, note) in word[0].Split('+').Where(note => note != "-").Index())
                Add(time + place * step + late + i * spread, instrument(Hertz(note), steps * step), gain * stress, pan);
            place += steps;
        }

        return this;
    }

    /// <summary>Adds the echo of an open harbour: four dull delays that feed themselves, two on each side.</summary>
    public Tape Echoing(double amount, double ringSeconds = 1.2)
    {
        var dry = middle.ToArray();
        if (!IsLoop)
            Resize(dry.Length + Samples(ringSeconds / 2));
        foreach (var (delay, pan) in new[] { (0.0437, -0.8f), (0.0571, 0.8f), (0.0713, 0.8f), (0.0897, -0.8f) })
        {
            var (line, feedback, dull) = (new float[Samples(delay)], (float)Math.Pow(0.001, delay / ringSeconds), 0f);

            // A loop goes round twice, so that its start hears the echo of its end.
            for (var i = 0; i < middle.Length * (IsLoop ? 2 : 1); i++)
            {
                var at = i % middle.Length;
                dull += (line[i % line.Length] - dull) * 0.45f;
                line[i % line.Length] = (at < dry.Length ? dry[at] : 0) + dull * feedback;
                if (IsLoop && i < middle.Length)
                    continue;

                var echo = (float)(dull * amount / 2);
                middle[at] += echo;
                side[at] += echo * pan;
            }
        }

        return this;
    }

    /// <summary>Brings it to a loudness and rounds off the peaks that would stand out above the limit.</summary>
    public AudioClip ToClip(string name, float loudness)
    {
        var gain = MathF.Pow(10, (loudness - Loudness.Of(middle)) / 20);
        var (left, right) = (new float[middle.Length], new float[middle.Length]);
        for (var i = 0; i < middle.Length; i++)
            (left[i], right[i]) = (Rounded((middle[i] - side[i]) * gain), Rounded((middle[i] + side[i]) * gain));
        if (!IsLoop)
            (left, right) = (left.Swell(0.0005, 0.01), right.Swell(0.0005, 0.01));

        var shared = left.Zip(right, (l, r) => (l + r) / 2).ToArray();
        var wide = left.Zip(right, (l, r) => (r - l) / 2).ToArray();
        return AudioClip.FromSamples(name, shared, Rate, Array.TrueForAll(wide, sample => sample == 0) ? [] : Thinned(wide));
    }

    private static double StressAt(int place, int beat) => place % (2 * beat) == 0 ? 1 : place % beat == 0 ? 0.85 : 0.65;

    private static float Rounded(float sample) => HighestPeak * MathF.Tanh(sample / HighestPeak);

    /// <summary>Both halves of a wide sound must come round at the same moment.</summary>
    private static int LoopLength(double seconds) => Samples(seconds) / AudioClip.SideStep * AudioClip.SideStep;

    private static float[] Thinned(float[] samples)
    {
        const int Step = AudioClip.SideStep;
        var thin = new float[(samples.Length + Step - 1) / Step];
        for (var i = 0; i < thin.Length; i++)
        {
            for (var away = 1 - Step; away < Step; away++)
                thin[i] += samples[(i * Step + away + samples.Length) % samples.Length] * (Step - Math.Abs(away)) / (Step * Step);
        }

        return thin;
    }

    private void Resize(int length)
    {
        Array.Resize(ref middle, length);
        Array.Resize(ref side, length);
    }
}
