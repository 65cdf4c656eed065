using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

public abstract class EventData(long scheduledTimeUtcMs)
{
    public long ScheduledTimeUtcMs => scheduledTimeUtcMs;

    public abstract void Execute();
}

public class CommandEventData(long scheduledTimeUtcMs, Action<EventData>? onEventExecution) : EventData(scheduledTimeUtcMs)
{
    public override void Execute() => onEventExecution?.Invoke(this);
}

/// <summary>Runs each event once the server's clock has reached its time: the earliest first, and one a frame.</summary>
public sealed class EventSchedulerService(ITimeProvider timeProvider) : ITickable
{
    private readonly List<EventData> requests = [];

    /// <summary>In the order in which they will run.</summary>
    public IReadOnlyList<EventData> Requests => requests;

    public void EnqueueNotification(EventData data) =>
        requests.Insert(requests.FindLastIndex(other => other.ScheduledTimeUtcMs <= data.ScheduledTimeUtcMs) + 1, data);

    public void EnqueueNotifications(IEnumerable<EventData> data) => data.ForEach(EnqueueNotification);

    public void Tick()
    {
        if (requests is not [var next, ..] || TimeUtils.FromUtcTimeMs(timeProvider.GetTime()) < next.ScheduledTimeUtcMs)
            return;
        requests.RemoveAt(0);
        next.Execute();
    }
}
