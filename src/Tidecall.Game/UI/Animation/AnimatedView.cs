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

    /// <summary>Stops, and shows the first moment.</summary>
    public void ResetPlayable() => StopAt(0);

    /// <summary>Stops, and shows the last moment.</summary>
    public void Finish() => StopAt(TimelineDirector.Duration);

    public void Restart()
    {
        TimelineDirector.Time = 0;
        TimelineDirector.Play();
    }

    public Task ExecuteAnimation(CancellationToken token)
    {
        Restart();
        return Wait.Seconds(TimelineDirector.Duration, token);
    }

    private void StopAt(float time)
    {
        TimelineDirector.Stop();
        TimelineDirector.Time = time;
        TimelineDirector.Evaluate();
    }
}

/// <summary>Names the template of an animated view.</summary>
public sealed class AnimatedViewReference : IData
{
    public string Id { get; init; } = "";
}
