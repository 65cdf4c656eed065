namespace Tidecall.Engine;

/// <summary>One playing of a clip. The main thread sets its levels; whatever plays it may do so on another thread.</summary>
public sealed class Voice(AudioClip clip)
{
    private Adpcm decoder;
    private int next;
    private float before, after;

    /// <summary>How far the playing is between <see cref="before"/> and <see cref="after"/>.</summary>
    private double between = 1;

    private double skipped;
    private float? lastVolume;
    private volatile bool isOver = clip.SampleCount == 0;

    public AudioClip Clip => clip;

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    public bool IsPaused { get; set; }

    public bool IsOver => isOver;

    public void Stop() => isOver = true;

    /// <summary>Lets time pass without a sound.</summary>
    public void Skip(float seconds)
    {
        skipped += IsPaused ? 0 : seconds * Math.Max(Pitch, 0);
        if (skipped >= clip.Length && Loops)
            skipped %= clip.Length;
        else if (skipped >= clip.Length)
            Stop();
    }

    /// <summary>Adds its next samples to the output. A change of volume is spread over them, so that it doesn't crackle.</summary>
    public void MixInto(Span<float> output, int sampleRate)
    {
        if (IsPaused || isOver)
            return;

        var (step, goal) = ((double)Math.Max(Pitch, 0) * clip.SampleRate / sampleRate, Volume);
        var volume = lastVolume ?? goal;
        var slope = (goal - volume) / output.Length;
        lastVolume = goal;
        foreach (ref var sample in output)
        {
            for (; between >= 1; between--)
            {
                if (!ReadNext())
                    return;
            }

            sample += float.Lerp(before, after, (float)between) * (volume += slope);
            between += step;
        }
    }

    private bool ReadNext()
    {
        if (next == clip.SampleCount && !Loops)
        {
            Stop();
            return false;
        }

        if (next == clip.SampleCount)
            (next, decoder) = (0, default);
        (before, after) = (after, decoder.Read(clip.Data, next++));
        return true;
    }
}
