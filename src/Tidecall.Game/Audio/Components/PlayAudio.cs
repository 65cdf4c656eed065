using Tidecall.Game.Shell;

namespace Tidecall.Game.Audio;

public sealed class PlayAudioComponent : Component
{
    /// <summary>Plays each time the component is enabled.</summary>
    public bool Autostart { get; init; } = true;

    public AudioTrack? Track { get; init; }

    public void Play() => Env.Di.TryResolve<AudioService>()?.Play(Track);

    protected override void OnEnabled()
    {
        if (Autostart)
            Play();
    }
}

/// <summary>Plays when its clip of a timeline starts.</summary>
public sealed class PlayAudioInTimelineBehaviour : TimelineBehaviour
{
    public AudioTrack? AudioTrack { get; init; }

    public override void OnPlay(TimelinePlayer player) => Env.Di.TryResolve<AudioService>()?.Play(AudioTrack);
}
