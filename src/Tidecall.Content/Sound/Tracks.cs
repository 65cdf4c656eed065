/*
 * Maps the name of each sound to the function that builds its tape, and turns names into playable
 * tracks. Kinds ties each table of sounds to one channel and one loudness. Get and SailingMusicOf
 * only choose which sounds a track draws from; Make then finds their kind, renders the clips
 * through the cache and sets how they loop and vary.
 */
using Tidecall.Content.Tables;
using Tidecall.Game.Audio;

namespace Tidecall.Content.Sound;

/// <summary>Every sound of the game, at the loudness of its kind, and the tracks that play them.</summary>
public static class Tracks
{
    /// <summary>
    /// This names a track and not a sound: it has no tape of its own, only a medley, and Make
    /// compares track names with it to choose the loop mode.
    /// </summary>
    private const string SailingMusic = "navigation-music";

    /// <summary>
    /// The values are functions, so a tune is composed only when Make needs its clip. A key may
    /// stand in one table of Kinds only, because Make's lookup throws if two of them hold it.
    /// </summary>
    private static readonly Dictionary<string, Func<Tape>> Tunes = new()
    {
        ["ftue-music"] = Music.Call,
        ["shanty"] = Music.Shanty,
        ["waltz"] = Music.Waltz,
        ["calypso"] = Music.Calypso,
        ["siesta"] = Music.Siesta,
        ["music-box"] = Music.MusicBoxes,
        ["aurora"] = Music.Aurora,
        ["duel"] = Music.Duel,
        ["hunt"] = Music.Hunt,
    };

    private static readonly Dictionary<string, Func<Tape>> Weathers = new()
    {
        ["ambient-lullaby"] = Weather.Lullaby,
        ["ambient-parasol"] = Weather.Parasol,
        ["ambient-lantern"] = Weather.Lantern,
    };

    /// <summary>Loudness is in LUFS.</summary>
    private static readonly (Dictionary<string, Func<Tape>> Tapes, AudioChannelKey Channel, float Loudness)[] Kinds =
    [
        (Tunes, AudioChannelKey.Music, -23),
        (Weathers, AudioChannelKey.Ambient, -31),
        (Noises.Clicks, AudioChannelKey.UI, -29),
        (Noises.Jingles, AudioChannelKey.VFX, -20),
        (Noises.Trifles, AudioChannelKey.VFX, -25),
        (Noises.Blows, AudioChannelKey.VFX, -26),
    ];

    /// <summary>Tracks that draw one of several tunes.</summary>
    private static readonly Dictionary<string, string[]> Medleys = new()
    {
        [SailingMusic] = ["shanty", "waltz"],
        ["boss-music"] = ["duel", "hunt"],
    };

    /// <summary>
    /// Names of medleys are missing here, since they have no tape: "duel" is listed, "boss-music"
    /// is not.
    /// </summary>
    public static IEnumerable<string> Sounds => Kinds.SelectMany(kind => kind.Tapes.Keys);

    /// <summary>What is played by name. All else travels with its sea.</summary>
    public static IEnumerable<string> InBank =>
    [
        .. Medleys.Keys, "ftue-music", .. Noises.Clicks.Keys, .. Noises.Jingles.Keys, .. Noises.Trifles.Keys, .. Noises.Blows.Keys,
    ];

    /// <summary>
    /// A name without a medley stands for the sound of the same name: "boss-music" draws from
    /// "duel" and "hunt", while "duel" gives just itself. An unknown name ends in Make's exception.
    /// </summary>
    public static AudioTrack Get(string name) => Make(name, Medleys.GetValueOrDefault(name) ?? [name]);

    /// <summary>Null where the bank's is played.</summary>
    public static AudioTrack? SailingMusicOf(Sea sea) => sea.Tunes is { } tunes ? Make(SailingMusic, tunes) : null;

    /// <summary>
    /// Needs at least one sound, and all of them from the same kind, because the first one decides
    /// the table, channel and loudness for the rest.
    /// </summary>
    private static AudioTrack Make(string name, params string[] sounds)
    {
        // When nothing matches, the default tuple comes back with null tapes, which the next check
        // turns into a readable error.
        var (tapes, channel, loudness) = Kinds.SingleOrDefault(kind => kind.Tapes.ContainsKey(sounds[0]));
        if (tapes is null)
            throw new KeyNotFoundException($"There is no sound '{sounds[0]}'.");

        var isBlow = tapes == Noises.Blows;
        // The loudness is part of the cache key, as in "shanty -23", so changing it in Kinds
        // renders the clip anew instead of finding the old one. Clips render in parallel but keep
        // the order of the names.
        var clips = sounds.AsParallel().AsOrdered()
            .Select(sound => ContentCache.Get($"{sound} {loudness}", () => tapes[sound]().ToClip(sound, loudness), "Sound/Synthesis"))
            .ToList();
        // Blows vary a little in pitch, volume and delay, so that repeats don't sound identical;
        // all else plays as rendered. The sailing music loops the whole timeline even when a sea
        // gives it a single tune, whereas other music and the ambient sounds loop their clip.
        var data = new AudioClipData
        {
            ClipInfo = clips is [var only]
                ? new ClipInfo { Clip = only }
                : new ClipInfo { UseRandomClip = true, RandomClips = clips.ConvertAll(each => new ClipInfo.RandomClipInfo { Clip = each }) },
            PitchInfo = isBlow ? RandomRangeInfo.Between(0.94f, 1.06f) : RandomRangeInfo.Fixed(1),
            VolumeInfo = isBlow ? RandomRangeInfo.Between(0.75f, 1) : RandomRangeInfo.Fixed(1),
            TimelineInfo = new TimelineInfo
            {
                Delay = isBlow ? RandomRangeInfo.Between(0, 0.03f) : RandomRangeInfo.Fixed(0),
                LoopMode = name == SailingMusic ? LoopMode.LoopTimeline
                    : channel is AudioChannelKey.Music or AudioChannelKey.Ambient ? LoopMode.LoopClip
                    : LoopMode.PlayOnce,
                WaitBeforeNextLoop = RandomRangeInfo.Between(2, 4),
            },
        };
        return new AudioTrack { Name = name, Channel = channel, Clips = [data] };
    }
}
