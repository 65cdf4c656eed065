using static Tidecall.Content.Sound.Synth;

namespace Tidecall.Content.Sound;

/// <summary>
/// Sounds laid over each other in time. On a loop, what runs past the end comes in again at the start, so there is no seam.
/// </summary>
public sealed class Tape(double loopSeconds = 0)
{
    /// <summary>A little under -6 dB, because packing overshoots.</summary>
    private const float HighestPeak = 0.46f;

    private float[] samples = new float[Samples(loopSeconds)];

    public bool IsLoop => loopSeconds > 0;

    public static Tape Of(float[] sound) => new Tape().Add(0, sound);

    /// <summary>The root mean square of the loudest twentieth of a second, or of the whole of a loop.</summary>
    public static float Loudness(float[] samples, bool isLoop) => samples
        .Chunk(isLoop ? samples.Length : Rate / 20)
        .Max(part => MathF.Sqrt(part.Sum(sample => sample * sample) / Math.Max(part.Length, Rate / 20)));

    public Tape Add(double time, float[] sound, double gain = 1)
    {
        var start = Samples(time);
        if (!IsLoop && samples.Length < start + sound.Length)
            Array.Resize(ref samples, start + sound.Length);
        for (var i = 0; i < sound.Length; i++)
            samples[(start + i) % samples.Length] += (float)(sound[i] * gain);
        return this;
    }

    /// <summary>The same kind of sound again and again, a little uneven; the function gets the share of the way that is done.</summary>
    public Tape Scatter(double time, double seconds, int count, Func<double, Random, float[]> sound, double gain = 1)
    {
        var random = new Random(count);
        for (var i = 0; i < count; i++)
            Add(time + (i + random.NextDouble() * 0.6) * seconds / count, sound((double)i / count, random),
                gain * (0.6 + 0.4 * random.NextDouble()));
        return this;
    }

    /// <summary>Plays notes such as "D5:3 A4+D5 - |": a length in steps after the colon, chords with a plus, a dash for a rest.</summary>
    public Tape Play(double time, Instrument instrument, double step, string notes, double gain = 1)
    {
        foreach (var word in notes.Split([' ', '|'], StringSplitOptions.RemoveEmptyEntries).Select(word => word.Split(':')))
        {
            var seconds = step * (word.Length > 1 ? int.Parse(word[1]) : 1);
            foreach (var note in word[0].Split('+').Where(note => note != "-"))
                Add(time, instrument(Hertz(note), seconds), gain);
            time += seconds;
        }

        return this;
    }

    /// <summary>Adds the echo of an open harbour: four dull delays that feed themselves.</summary>
    public Tape Echoing(double amount, double ringSeconds = 1.2)
    {
        var dry = samples.ToArray();
        if (!IsLoop)
            Array.Resize(ref samples, dry.Length + Samples(ringSeconds / 2));
        foreach (var delay in new[] { 0.0437, 0.0571, 0.0713, 0.0897 })
        {
            var (line, feedback, dull) = (new float[Samples(delay)], (float)Math.Pow(0.001, delay / ringSeconds), 0f);

            // A loop goes round twice, so that its start hears the echo of its end.
            for (var i = 0; i < samples.Length * (IsLoop ? 2 : 1); i++)
            {
                var at = i % samples.Length;
                dull += (line[i % line.Length] - dull) * 0.45f;
                line[i % line.Length] = (at < dry.Length ? dry[at] : 0) + dull * feedback;
                if (!IsLoop || i >= samples.Length)
                    samples[at] += (float)(dull * amount / 2);
            }
        }

        return this;
    }

    /// <summary>Brings it to a loudness and rounds off the peaks that would stand out above the limit.</summary>
    public AudioClip ToClip(string name, float loudness)
    {
        var gain = loudness / Loudness(samples, IsLoop);
        var done = Array.ConvertAll(samples, sample => HighestPeak * MathF.Tanh(sample * gain / HighestPeak));
        return AudioClip.FromSamples(name, IsLoop ? done : done.Swell(0.0005, 0.01), Rate);
    }
}
