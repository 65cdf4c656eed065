namespace Tidecall.Game.Audio;

public enum AudioChannelKey { Music, Ambient, UI, VFX }

/// <summary>Clips that start together on one channel. Two tracks with one name count as the same.</summary>
public sealed class AudioTrack : Asset
{
    public AudioChannelKey Channel { get; init; }

    public List<AudioClipData> Clips { get; init; } = [];
}
