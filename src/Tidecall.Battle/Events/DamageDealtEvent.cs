/*
 * Carries one blow first to the defender's handlers, which may rewrite or consume it, and then to
 * the message hub.
 */
namespace Tidecall.Battle;

public interface IDamageEvent
{
    string? AttackerID { get; }
    string? DefenderID { get; }
    int DefenderHP { get; }
    int Damage { get; set; }
    int CriticalHitDamage { get; set; }
    int BlockedDamage { get; set; }
    bool IsHit { get; set; }
    bool IsCriticalHit { get; set; }
    bool IsBlocked { get; set; }
    DamageType DamageType { get; set; }
}

public sealed class DamageDealtEvent : EventBase, IDamageEvent, IConsumableEvent
{
    public Entity? Attacker { get; internal set; }
    public Entity? Defender { get; internal set; }
    public int Damage { get; set; }
    public int CriticalHitDamage { get; set; }
    public int BlockedDamage { get; set; }
    public bool IsHit { get; set; }
    public bool IsCriticalHit { get; set; }
    public bool IsBlocked { get; set; }
    public DamageType DamageType { get; set; }
    public bool Consumed { get; set; }

    public string? AttackerID => Attacker?.ID;
    public string? DefenderID => Defender?.ID;
    /// <summary>
    /// Read from the defender at each access: handlers see the HP before the blow, receivers on the
    /// message hub the HP after it, and a later reader whatever it is by then.
    /// </summary>
    public int DefenderHP => Defender?.HP ?? 0;
}
