namespace Tidecall.Game.UI;

public interface IAnimatedView
{
    void ResetPlayable();

    Task ExecuteAnimation(CancellationToken token);
}

/// <summary>Plays a timeline from its start, and takes as long as that lasts, however it ends.</summary>
public class AnimatedView : Component, IAnimatedView
{
    public TimelinePlayer TimelineDirector { get; init; } = null!;

    public void ResetPlayable() => TimelineDirector.Stop();

    public Task ExecuteAnimation(CancellationToken token)
    {
        TimelineDirector.Time = 0;
        TimelineDirector.Play();
        return Wait.Seconds(TimelineDirector.Duration, token);
    }
}

/// <summary>Names the template of an animated view.</summary>
public sealed class AnimatedViewReference : IData
{
    public string Id { get; init; } = "";
}
