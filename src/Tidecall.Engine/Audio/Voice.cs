namespace Tidecall.Engine;

/// <summary>One playing of a clip. The main thread sets its levels; whatever plays it may do so on another thread.</summary>
public sealed class Voice
{
    private static readonly AudioClip Silence = new();

    private Reader middle, side;
    private double skipped;
    private float? lastVolume;
    private volatile bool isOver, isFree;

    public Voice(AudioClip clip) => Begin(clip);

    public AudioClip Clip { get; private set; } = Silence;

    public float Volume { get; set; } = 1;

    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    public bool IsPaused { get; set; }

    public bool IsOver => isOver;

    /// <summary>Nothing plays it any more, so it can begin anew.</summary>
    public bool IsFree => isFree;

    /// <summary>For whatever plays them: drops those that are over, and frees them.</summary>
    public static void RemoveFinished(List<Voice> voices) => voices.RemoveAll(static voice => voice.isOver && voice.Leave());

    /// <summary>Lets time pass for all without a sound.</summary>
    public static void SkipAll(List<Voice> voices, float seconds)
    {
        foreach (var voice in voices)
            voice.Skip(seconds);
        RemoveFinished(voices);
    }

    public void Begin(AudioClip clip)
    {
        (Clip, middle, side) = (clip, new Reader(clip.Data, clip.SampleCount), new Reader(clip.Side, clip.SideCount));
        (skipped, lastVolume, IsPaused) = (0, null, false);
        (isOver, isFree) = (clip.SampleCount == 0, false);
    }

    public void Stop() => isOver = true;

    /// <summary>
    /// Adds its next samples to the output, which takes turns between left and right. A change of volume is spread over them, so that it
    /// doesn't crackle.
    /// </summary>
    public void MixInto(Span<float> output, int sampleRate)
    {
        if (IsPaused || isOver)
            return;

        var (step, goal) = ((double)Math.Max(Pitch, 0) * Clip.SampleRate / sampleRate, Volume);
        var volume = lastVolume ?? goal;
        var slope = (goal - volume) / (output.Length / 2);
        lastVolume = goal;
        for (var i = 0; i < output.Length; i += 2)
        {
            if (!middle.TryRead(step, Loops, out var shared))
            {
                Stop();
                return;
            }

            var right = 0f;
            if (Clip.SideCount > 0)
                side.TryRead(step / AudioClip.SideStep, Loops, out right);
            volume += slope;
            output[i] += (shared - right) * volume;
            output[i + 1] += (shared + right) * volume;
        }
    }

    private void Skip(float seconds)
    {
        skipped += IsPaused ? 0 : seconds * Math.Max(Pitch, 0);
        if (skipped >= Clip.Length && Loops)
            skipped %= Clip.Length;
        else if (skipped >= Clip.Length)
            Stop();
    }

    private bool Leave()
    {
        (Clip, middle, side) = (Silence, default, default);
        return isFree = true;
    }

    /// <summary>Unpacks samples, and finds values between them.</summary>
    private struct Reader(byte[] data, int count)
    {
        private Adpcm decoder;
        private int next;
        private float before, after;

        /// <summary>How far the playing is between <see cref="before"/> and <see cref="after"/>. At first both are to be read.</summary>
        private double between = 2;

        public bool TryRead(double step, bool loops, out float value)
        {
            value = 0;
            for (; between >= 1; between--)
            {
                if (next == count && !loops)
                    return false;

                if (next == count)
                    (next, decoder) = (0, default);
                (before, after) = (after, decoder.Read(data, next++));
            }

            value = float.Lerp(before, after, (float)between);
            between += step;
            return true;
        }
    }
}
