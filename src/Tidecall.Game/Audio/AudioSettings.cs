/*
 * Init-only data that sets up the audio: a channel entry ties a channel key to a mixer group and a
 * transition, which SingleTrackChannel reads when a track is asked for.
 */
namespace Tidecall.Game.Audio;

public sealed class AudioSettings : Asset
{
    public AudioMixer MainMixer { get; init; } = null!;

    public List<AudioChannelInfo> ChannelInfos { get; init; } = [];

    /// <summary>The tracks that can be played by name.</summary>
    public List<AudioTrack> BankSounds { get; init; } = [];

    public sealed class AudioChannelInfo : IData
    {
        public AudioMixerGroup? MixerGroup { get; init; }

        public AudioChannelKey ChannelKey { get; init; }

        public bool IsSingleTrack { get; init; }

        public TransitionData TransitionData { get; init; } = new();
    }
}

/// <summary>How a single-track channel goes from one track to the next.</summary>
public sealed class TransitionData : IData
{
    [Flags]
    public enum TransitionMode
    {
        Nothing = 0,
        FadeCurrent = 1,
        FadeNext = 2,
        CrossFade = FadeCurrent | FadeNext,
        /// <summary>
        /// Matters only along with FadeCurrent, since without that the old track is cut off and
        /// leaves no fade to wait for.
        /// </summary>
        WaitForEndOfFade = 4,
        /// <summary>
        /// 1 + 2 + 4 = 7, so HasFlag finds each of the three steps in it.
        /// </summary>
        SequentialFade = CrossFade | WaitForEndOfFade,
    }

    public TransitionMode Transition { get; init; } = TransitionMode.SequentialFade;

    public Curve FadeInCurve { get; init; } = Curve.Linear((0, 0), (1, 1));

    public Curve FadeOutCurve { get; init; } = Curve.Linear((0, 1), (1, 0));
}
