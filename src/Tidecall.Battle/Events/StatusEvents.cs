/*
 * Tell of a status that starts, ends or is cancelled. IDs, icon and hash are read from the status
 * at each access, so they follow the Status property when a handler replaces it.
 */
namespace Tidecall.Battle;

public interface IStatusEvent
{
    string? TargetEntityID { get; }
    string? StatusID { get; }

    /// <summary>The same in all events of one status, and different for any two statuses; -1 without one.</summary>
    int Hash { get; }
}

public interface IStatusStartedEvent : IStatusEvent
{
    string? IconID { get; }
}

public interface IStatusEndedEvent : IStatusEvent;

public interface IStatusCancelledEvent : IStatusEvent;

public sealed class StatusStartedEvent : EventBase, IStatusStartedEvent, IConsumableEvent
{
    public Status? Status { get; set; }
    public bool Consumed { get; set; }

    public string? TargetEntityID => Status?.Owner?.ID;
    public string? StatusID => Status?.ID;
    public int Hash => Status?.Hash ?? -1;
    public string? IconID => Status?.IconID;
}

/// <summary>
/// Common to ending and cancelling; the two sealed classes let a receiver ask for just one of them.
/// </summary>
public abstract class StatusLeavingEvent : IStatusEvent, IConsumableEvent
{
    public Status? Status { get; set; }
    public bool Consumed { get; set; }

    public string? TargetEntityID => Status?.Owner?.ID;
    public string? StatusID => Status?.ID;
    public int Hash => Status?.Hash ?? -1;
}

public sealed class StatusEndedEvent : StatusLeavingEvent, IStatusEndedEvent;

/// <summary>
/// Sent by Entity.RemoveStatus; DealDamage sends none for the statuses that a deadly blow cancels.
/// </summary>
public sealed class StatusCancelledEvent : StatusLeavingEvent, IStatusCancelledEvent;
