/*
 * Hooks one pass over the animators and one over the timeline players to their host phases;
 * players join and leave their list as they are enabled and disabled.
 */
namespace Tidecall.Engine;

/// <summary>The host's enabled animators and timeline players.</summary>
internal sealed class Playback
{
    public Playback()
    {
        Host.Current.On(Phase.Animators, () => Animators.ForEach(animator => animator.Animate()));
        Host.Current.On(Phase.Timelines, () => Timelines.ForEach(player => player.Animate()));
    }

    public static Playback Current => Host.Current.Get<Playback>();

    public ComponentList<Animator> Animators { get; } = new();

    public ComponentList<TimelinePlayer> Timelines { get; } = new();
}
