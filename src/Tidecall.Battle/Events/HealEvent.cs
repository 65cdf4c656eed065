/*
 * Carries a heal to the target's handlers, which may change its amount, and then to the message
 * hub.
 */
namespace Tidecall.Battle;

public interface IHealEvent
{
    int HealAmount { get; set; }
    string? TargetID { get; }
}

public sealed class HealEvent : EventBase, IHealEvent, IConsumableEvent
{
    public int HealAmount { get; set; }
    public Entity? Target { get; internal set; }
    public bool Consumed { get; set; }

    public string? TargetID => Target?.ID;
}
