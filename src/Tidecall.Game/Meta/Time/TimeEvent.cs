namespace Tidecall.Game.Meta;

/// <summary>Something that happens at a time of the server's clock: once, or again after every period.</summary>
public sealed class TimeEvent(TimeSpan? period, object? payload)
{
    public TimeEvent(DateTime start, TimeSpan? period, object? payload) : this(period, payload) => Start = start;

    public TimeEvent(TimeSpan startFromCoreHour, TimeSpan? period, object? payload) : this(period, payload) =>
        StartFromCoreHour = startFromCoreHour;

    public string? Id { get; private set; }

    /// <summary>The first occurrence; <see cref="DateTime.MinValue"/> while unset.</summary>
    public DateTime Start { get; set; }

    /// <summary>Places the start this long after the daily core time when the event is registered.</summary>
    public TimeSpan? StartFromCoreHour { get; }

    public TimeSpan? Period { get; } = period;

    /// <summary>The owner, by which the event can be looked up.</summary>
    public object? Payload { get; } = payload;

    public DateTime? LastTriggerTime { get; set; }

    public TimeEvent WithLastTriggerTime(DateTime? time)
    {
        LastTriggerTime = time;
        return this;
    }

    public TimeEvent WithId(string id)
    {
        Id = id;
        return this;
    }

    public override string ToString() => $"{nameof(TimeEvent)}[{Id ?? Payload}]";
}
