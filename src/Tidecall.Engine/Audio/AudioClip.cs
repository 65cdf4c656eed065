namespace Tidecall.Engine;

/// <summary>
/// A sound. It stays packed, four bits a sample, on disk and in memory, and is unpacked while it plays. A wide one is stored as what both
/// ears share and half of what the right one hears more; that is thinned out, because the ear finds directions mostly by low tones.
/// </summary>
public sealed class AudioClip : Asset, IVerified
{
    /// <summary>So many samples go to one of <see cref="Side"/>.</summary>
    public const int SideStep = 4;

    private const int MaxSampleRate = 192_000;

    public int SampleRate { get; init; }

    public int SampleCount { get; init; }

    /// <summary>The samples as <see cref="Adpcm"/> packs them.</summary>
    public byte[] Data { get; init; } = [];

    /// <summary>Packed likewise, and empty if both ears hear the same.</summary>
    public byte[] Side { get; init; } = [];

    public int SideCount => Side.Length == 0 ? 0 : (SampleCount + SideStep - 1) / SideStep;

    /// <summary>In seconds, at pitch 1.</summary>
    public float Length => SampleRate == 0 ? 0 : (float)SampleCount / SampleRate;

    /// <summary>Packs samples that lie between -1 and 1.</summary>
    public static AudioClip FromSamples(
        string name, ReadOnlySpan<float> samples, int sampleRate = 44100, ReadOnlySpan<float> side = default) => new()
    {
        Name = name, SampleRate = sampleRate, SampleCount = samples.Length, Data = Adpcm.Encode(samples), Side = Adpcm.Encode(side),
    };

    public void Verify()
    {
        InvalidDataException.ThrowIf(SampleRate is < 0 or > MaxSampleRate || SampleRate == 0 && SampleCount > 0);
        InvalidDataException.ThrowIf(SampleCount < 0 || SampleCount > Adpcm.CapacityOf(Data) || SideCount > Adpcm.CapacityOf(Side));
    }

    /// <summary>What both ears share.</summary>
    public float[] ToSamples()
    {
        var samples = new float[SampleCount];
        var decoder = new Adpcm();
        for (var i = 0; i < samples.Length; i++)
            samples[i] = decoder.Read(Data, i);
        return samples;
    }
}
