namespace Tidecall.Engine;

/// <summary>A sound in one channel. It stays packed, four bits a sample, on disk and in memory, and is unpacked while it plays.</summary>
public sealed class AudioClip : Asset, IVerified
{
    private const int MaxSampleRate = 192_000;

    public int SampleRate { get; init; }

    public int SampleCount { get; init; }

    /// <summary>The samples as <see cref="Adpcm"/> packs them.</summary>
    public byte[] Data { get; init; } = [];

    /// <summary>In seconds, at pitch 1.</summary>
    public float Length => SampleRate == 0 ? 0 : (float)SampleCount / SampleRate;

    /// <summary>Packs samples that lie between -1 and 1.</summary>
    public static AudioClip FromSamples(string name, ReadOnlySpan<float> samples, int sampleRate = 44100) =>
        new() { Name = name, SampleRate = sampleRate, SampleCount = samples.Length, Data = Adpcm.Encode(samples) };

    public void Verify()
    {
        InvalidDataException.ThrowIf(SampleRate is < 0 or > MaxSampleRate || SampleRate == 0 && SampleCount > 0);
        InvalidDataException.ThrowIf(SampleCount < 0 || SampleCount > Adpcm.CapacityOf(Data));
    }

    public float[] ToSamples()
    {
        var samples = new float[SampleCount];
        var decoder = new Adpcm();
        for (var i = 0; i < samples.Length; i++)
            samples[i] = decoder.Read(Data, i);
        return samples;
    }
}
