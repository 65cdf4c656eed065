namespace Tidecall.Game.Meta;

/// <summary>Repeats an attempt in which several parties take part, a frame after all of them have ended, until none has failed.</summary>
public sealed class EventSynchronizer
{
    private readonly Lock eventLock = new(), eventResult = new();
    private bool isCheckPending;

    public EventSynchronizer() => eventLock.OnStateChanged += isUnderWay => isCheckPending = !isUnderWay;

    public event Action? EventStarted;

    public void Start() => EventStarted?.Invoke();

    public void ToggleStartEvent(object source)
    {
        eventResult.ToggleLock(source, true);
        eventLock.ToggleLock(source, true);
    }

    public void ToggleEndEvent(object source, bool success)
    {
        eventResult.ToggleLock(source, !success);
        eventLock.Unlock(source);
    }

    public void OnUpdate()
    {
        if (!isCheckPending)
            return;
        isCheckPending = false;
        if (eventResult.Locked)
            Start();
    }
}

/// <summary>A party that only takes its time, so that a failed attempt is not repeated sooner than that.</summary>
public static class TimeOutEvent
{
    public static void Pace(EventSynchronizer synchronizer, TimeEventService timeEvents, TimeSpan timeout) =>
        synchronizer.EventStarted += () =>
        {
            var end = new TimeEvent(timeEvents.Now + timeout, period: null, synchronizer);
            timeEvents.Register(end, _ => synchronizer.ToggleEndEvent(end, success: true));
            synchronizer.ToggleStartEvent(end);
        };
}
