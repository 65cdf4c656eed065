/*
 * Keeps registered events with their next time and, on each tick with a character, runs those the
 * server's clock has reached. Register works out the first occurrence, Tick dispatches and
 * schedules the following one, and events with none left are unregistered. A dispatch invokes the
 * callback, if there is one, and then publishes a message. OnReady must run before events placed
 * relative to the core hour are registered, because their start is reckoned from the core-time
 * event.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.Meta;

/// <summary>Runs callbacks at points of the server's clock, while a character is active.</summary>
public sealed class TimeEventService(StateServiceContext context) : BaseStateService(context), ITickable
{
    private readonly OrderedDictionary<TimeEvent, Action<TimeEvent>?> callbacks = [];
    /// <summary>
    /// The second list is a buffer that Tick refills, kept to avoid a new list on each call.
    /// </summary>
    private readonly List<ScheduledItem> scheduled = [], due = [];
    private readonly ClockWatch clock = new();

    // Other services register events when they become ready.
    public override int ExecutionPriority => 100;

    public DateTime Now => ServerTime;

    public IReadOnlyList<TimeEvent> TimeEvents => callbacks.Keys;

    public TimeSpan CoreTime { get; private set; }

    /// <summary>The daily event that begins a new game day.</summary>
    public TimeEvent CoreTimeCrossing { get; private set; } = null!;

    public override void OnReady()
    {
        base.OnReady();
        CoreTime = Model.Settings.CoreTimeUTC;
        CoreTimeCrossing = new TimeEvent(Now.Date - CoreTime, TimeSpan.FromDays(1), this);
        Register(CoreTimeCrossing);
    }

    /// <summary>A periodic event that has missed an occurrence since its last trigger time fires at once.</summary>
    public void Register(TimeEvent timeEvent, Action<TimeEvent>? callback = null)
    {
        // The first registration stays in force, with its callback and schedule.
        if (!callbacks.TryAdd(timeEvent, callback))
        {
            Logger.LogRelease(LogLevel.Assert, "Time event was already registered");
            return;
        }

        var now = Now;
        if (timeEvent.StartFromCoreHour is { } offset)
            timeEvent.Start = CoreTimeCrossing.Start + offset;
        // Without a start, the first occurrence comes one full period from now.
        if (timeEvent.Start == DateTime.MinValue && timeEvent.Period is { } period)
            timeEvent.Start = now + period;

        var first = FirstOccurrence(timeEvent, now);
        Schedule(timeEvent, first);
        // One period before the next occurrence is the latest one past. If that is Monday 05:00
        // and the last trigger was on Sunday, the event fires now, once however many were missed.
        // A null trigger time or period makes the comparison false.
        if (timeEvent.LastTriggerTime < first - timeEvent.Period)
            Dispatch(timeEvent, now);
    }

    public void Unregister(TimeEvent? timeEvent)
    {
        if (timeEvent is not null && callbacks.Remove(timeEvent))
            scheduled.RemoveAll(item => item.Event == timeEvent);
    }

    public void UnregisterByPayload(object payload) => Unregister(RetrieveEventByPayload(payload));

    public TimeEvent? RetrieveEventById(string id) => TimeEvents.FirstOrDefault(timeEvent => timeEvent.Id == id);

    /// <summary>
    /// Compares by reference and returns the first registered match, so an owner with several
    /// events gets the earliest registered.
    /// </summary>
    public TimeEvent? RetrieveEventByPayload(object payload) => TimeEvents.FirstOrDefault(timeEvent => timeEvent.Payload == payload);

    public void Tick()
    {
        if (!HasCharacter)
            return;
        var now = Now;
        if (clock.GetSetback(now) is { Ticks: > 0 } setback)
            Advance(setback, now);
        due.Clear();
        // Due items are collected first because callbacks may register or unregister events while
        // they run.
        for (var i = scheduled.Count - 1; i >= 0; i--)
        {
            if (scheduled[i].Time <= now)
                due.Add(scheduled[i]);
        }

        foreach (var item in due)
        {
            // An earlier callback may have unregistered it.
            if (!scheduled.Remove(item))
                continue;
            Dispatch(item.Event, now);
            // The callback may have removed the event or registered it afresh, hence both checks.
            // The next time is counted from the planned one, so delays do not add up: an hourly
            // event due at 10:00 but run at 12:30 is next set for 11:00 and catches up on later
            // ticks.
            if (callbacks.ContainsKey(item.Event) && !IsScheduled(item.Event))
                Schedule(item.Event, item.Event.Start > item.Time ? item.Event.Start : item.Time + item.Event.Period);
        }
    }

    private static DateTime? FirstOccurrence(TimeEvent timeEvent, DateTime now)
    {
        if (timeEvent.Start >= now)
            return timeEvent.Start;
        if (timeEvent.Period is not { Ticks: > 0 } period)
            return null;
        // With a start at 10:00, a period of 30 minutes and the time 11:10, 70 % 30 leaves 10
        // minutes, which gives 11:30.
        return now + period - TimeSpan.FromTicks((now - timeEvent.Start).Ticks % period.Ticks);
    }

    /// <summary>What comes again is at most a period away, and what comes once was reckoned from the clock as it stood.</summary>
    private void Advance(TimeSpan setback, DateTime now)
    {
        for (var i = 0; i < scheduled.Count; i++)
        {
            var (time, timeEvent) = scheduled[i];
            // Takes off whole periods until at most one remains: an hourly event set for 15:00
            // moves to 13:00 when the clock now says 12:00. A one-time event moves by the full
            // setback and keeps its remaining wait.
            var lead = timeEvent.Period is { Ticks: > 0 } period
                ? Math.Max(0, (time - now).Ticks - 1) / period.Ticks * period
                : setback;
            // Start moves along, so that it still fits the schedule when Tick compares the two.
            timeEvent.Start -= lead;
            scheduled[i] = new ScheduledItem(time - lead, timeEvent);
        }
    }

    private bool IsScheduled(TimeEvent timeEvent) => scheduled.Exists(item => item.Event == timeEvent);

    private void Schedule(TimeEvent timeEvent, DateTime? time)
    {
        if (time is null)
            Unregister(timeEvent);
        else
            scheduled.Add(new ScheduledItem(time.Value, timeEvent));
    }

    private void Dispatch(TimeEvent timeEvent, DateTime time)
    {
        // Set before the callback, which thus sees the current run, and holds the time of running,
        // not the planned one.
        timeEvent.LastTriggerTime = time;
        Host.Guard(() =>
        {
            callbacks[timeEvent]?.Invoke(timeEvent);
            MessageHub.PublishMessage(new Message.Time.TimeEventTriggered(timeEvent));
            if (timeEvent == CoreTimeCrossing)
                MessageHub.PublishMessage(new Message.Time.CoreTimeCrossed());
        });
    }

    private readonly record struct ScheduledItem(DateTime Time, TimeEvent Event);
}
