/*
 * Counts down from the start of the component, or anew from each Play, and then destroys the
 * object, calls the owner back, or both. Release can also be called early, and destruction runs it
 * too, so the owner hears of the end either way.
 */
namespace Tidecall.Game.Attic;

/// <summary>Ends an effect after a while: destroys it, hands it back to its owner, or both.</summary>
public class LifeTime : Component
{
    private readonly LatestCall pendingEnd = new();
    private Action<LifeTime>? onFinished;
    private CancellationToken ownerToken;

    public bool AutoDestroy { get; init; }

    public bool AutoRelease { get; init; }

    public float Duration { get; init; } = 2;

    public bool NeedDuration => AutoDestroy || AutoRelease;

    public virtual void Play(Action<LifeTime>? finished, CancellationToken token)
    {
        (onFinished, ownerToken) = (finished, token);
        ScheduleEnd();
    }

    public void Release()
    {
        pendingEnd.Cancel();
        var finished = onFinished;
        // Cleared before the call, so the callback runs at most once for each Play, even when End
        // destroys the object and also releases it.
        onFinished = null;
        finished?.Invoke(this);
    }

    protected override void OnStarted() => ScheduleEnd();

    protected override void OnDestroyed() => Release();

    private void ScheduleEnd()
    {
        // Starting and playing both come here; cancelling first leaves a single countdown, which
        // begins again at the full duration.
        pendingEnd.Cancel();
        if (NeedDuration)
            pendingEnd.Start(TimeSpan.FromSeconds(Duration), End, ownerToken);
    }

    private void End()
    {
        if (AutoDestroy)
            Object.Destroy();
        if (AutoRelease)
            Release();
    }
}
