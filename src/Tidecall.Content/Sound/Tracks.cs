using Tidecall.Game.Audio;

namespace Tidecall.Content.Sound;

/// <summary>Every sound of the game as a track on its channel, at the loudness of its kind.</summary>
public static class Tracks
{
    private static readonly Dictionary<string, Func<Tape>> Tunes = new()
    {
        ["ftue-music"] = Music.Call,
        ["navigation-music"] = Music.Shanty,
        ["boss-music"] = Music.Boss,
    };

    private static readonly Dictionary<string, Func<Tape>> Weather = new()
    {
        ["ambient-lullaby"] = Music.Lullaby,
        ["ambient-parasol"] = Music.Parasol,
        ["ambient-lantern"] = Music.Lantern,
    };

    private static readonly (Dictionary<string, Func<Tape>> Tapes, AudioChannelKey Channel, float Loudness)[] Kinds =
    [
        (Tunes, AudioChannelKey.Music, 0.075f),
        (Weather, AudioChannelKey.Ambient, 0.025f),
        (Noises.Clicks, AudioChannelKey.UI, 0.08f),
        (Noises.Jingles, AudioChannelKey.VFX, 0.15f),
        (Noises.Blows, AudioChannelKey.VFX, 0.1f),
    ];

    public static IEnumerable<string> Names => Kinds.SelectMany(kind => kind.Tapes.Keys);

    /// <summary>The weather travels with its sea; all else is played by name.</summary>
    public static IEnumerable<string> InBank => Names.Except(Weather.Keys);

    public static AudioTrack Get(string name)
    {
        var (tapes, channel, loudness) = Kinds.Single(kind => kind.Tapes.ContainsKey(name));
        var clip = ContentCache.Get($"{name} {loudness}", () => tapes[name]().ToClip(name, loudness), "Sound/Synthesis");
        var loops = channel is AudioChannelKey.Music or AudioChannelKey.Ambient;
        var data = new AudioClipData
        {
            ClipInfo = new ClipInfo { Clip = clip },
            PitchInfo = tapes == Noises.Blows ? RandomRangeInfo.Between(0.94f, 1.06f) : RandomRangeInfo.Fixed(1),
            TimelineInfo = new TimelineInfo { LoopMode = loops ? LoopMode.LoopClip : LoopMode.PlayOnce },
        };
        return new AudioTrack { Name = name, Channel = channel, Clips = [data] };
    }
}
