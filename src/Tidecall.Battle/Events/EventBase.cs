namespace Tidecall.Battle;

/// <summary>An event that content may send too, with its inputs read from parameters.</summary>
[RPGEngineObject]
public abstract class EventBase : ParameterizedBase;

/// <summary>An event that a handler of the entity concerned may keep from taking effect.</summary>
public interface IConsumableEvent
{
    bool Consumed { get; set; }
}
