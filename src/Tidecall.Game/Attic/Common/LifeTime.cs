namespace Tidecall.Game.Attic;

/// <summary>Ends an effect after a while: destroys it, hands it back to its owner, or both.</summary>
public class LifeTime : Component
{
    private CancellationTokenSource? pendingEnd;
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
        DropPendingEnd();
        var finished = onFinished;
        onFinished = null;
        finished?.Invoke(this);
    }

    protected override void OnStarted() => ScheduleEnd();

    protected override void OnDestroyed() => Release();

    private void ScheduleEnd()
    {
        DropPendingEnd();
        if (!NeedDuration)
            return;

        pendingEnd = CancellationTokenSource.CreateLinkedTokenSource(ownerToken);
        EndLater(pendingEnd.Token).Forget();
    }

    private async Task EndLater(CancellationToken token)
    {
        await Wait.Seconds(Duration, token);
        DropPendingEnd();
        if (AutoDestroy)
            Object.Destroy();
        if (AutoRelease)
            Release();
    }

    private void DropPendingEnd()
    {
        using var pending = pendingEnd;
        pendingEnd = null;
        pending?.Cancel();
    }
}
