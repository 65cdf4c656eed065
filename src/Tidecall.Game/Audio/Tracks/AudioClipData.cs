/*
 * Describes which clip is played and how, as init-only data. AudioNode calls the Evaluate methods
 * when it prepares a clip, so a new draw is made at each start and at each round of LoopTimeline,
 * while the delay is drawn once for each Play.
 */
namespace Tidecall.Game.Audio;

/// <summary>How one clip of a track is played. Whatever is random is drawn anew each time.</summary>
public sealed class AudioClipData : IData
{
    public ClipInfo ClipInfo { get; init; } = new();

    public RandomRangeInfo VolumeInfo { get; init; } = RandomRangeInfo.Fixed(1);

    public RandomRangeInfo PitchInfo { get; init; } = RandomRangeInfo.Fixed(1);

    public MixerInfo MixerInfo { get; init; } = new();

    public TimelineInfo TimelineInfo { get; init; } = new();
}

public sealed class ClipInfo : IData
{
    public AudioClip? Clip { get; init; }

    public bool UseRandomClip { get; init; }

    public List<RandomClipInfo> RandomClips { get; init; } = [];

    /// <summary>
    /// Null when the chosen entry holds no clip or there is nothing to choose from; AudioNode then
    /// logs an error and releases itself.
    /// </summary>
    public AudioClip? Evaluate()
    {
        if (!UseRandomClip)
            return Clip;

        var weight = 0f;
        foreach (var choice in RandomClips)
            weight += choice.Weight;

        // A weight is a share of the sum. With weights 1, 2 and 1 the draw lies between 0 and 4; a
        // draw of 2.5 leaves 1.5 after the first entry and -0.5 after the second, which is chosen.
        var remaining = Rng.Range(0, weight);
        foreach (var choice in RandomClips)
        {
            remaining -= choice.Weight;
            if (remaining <= 0)
                return choice.Clip;
        }

        // Reached with an empty list, which gives null, or when rounding leaves a rest after the
        // last weight.
        return RandomClips.LastOrDefault()?.Clip;
    }

    public sealed class RandomClipInfo : IData
    {
        public AudioClip? Clip { get; init; }

        public float Weight { get; init; } = 1;
    }
}

public sealed class RandomRangeInfo : IData
{
    public bool Randomize { get; init; }

    public float MinValue { get; init; }

    public float MaxValue { get; init; }

    public static RandomRangeInfo Fixed(float value) => new() { MinValue = value, MaxValue = value };

    public static RandomRangeInfo Between(float min, float max) => new() { Randomize = true, MinValue = min, MaxValue = max };

    /// <summary>
    /// Without Randomize, MaxValue is ignored. An object with nothing set gives 0, which for a
    /// delay or a loop wait means none.
    /// </summary>
    public float Evaluate() => Randomize ? Rng.Range(MinValue, MaxValue) : MinValue;
}

public sealed class MixerInfo : IData
{
    public string CustomMixerGroupName { get; init; } = "";

    /// <summary>
    /// The name is looked up in the mixer of the default group, which also stands in when nothing
    /// matches. Without a default group the result is null, whatever the name.
    /// </summary>
    public AudioMixerGroup? GetMixerGroup(AudioMixerGroup? defaultGroup) => CustomMixerGroupName == ""
        ? defaultGroup
        : defaultGroup?.Mixer.FindMatchingGroups(CustomMixerGroupName).FirstOrDefault() ?? defaultGroup;
}

public enum LoopMode
{
    PlayOnce,

    /// <summary>The clip runs round without a seam.</summary>
    LoopClip,

    /// <summary>After the clip and a wait, another clip, volume and pitch are drawn.</summary>
    LoopTimeline,
}

/// <summary>Times are in seconds.</summary>
public sealed class TimelineInfo : IData
{
    public RandomRangeInfo Delay { get; init; } = new();

    public float FadeInTime { get; init; }

    public LoopMode LoopMode { get; init; }

    public RandomRangeInfo WaitBeforeNextLoop { get; init; } = new();
}
