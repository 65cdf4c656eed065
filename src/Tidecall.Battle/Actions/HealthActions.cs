/*
 * Hands a blow or a healing to an entity, with amounts that were worked out beforehand; without a
 * target nothing happens.
 */
namespace Tidecall.Battle;

/// <summary>A blow without damage counts as a miss.</summary>
public sealed class DealDamage : InstantAction
{
    [InputValue] public Entity? Attacker { get; set; }
    [InputValue] public Entity? Defender { get; set; }
    [InputValue] public int Damage { get; set; }
    [InputValue] public bool IsHit { get; set; }
    [InputValue] public bool IsCriticalHit { get; set; }
    [InputValue] public bool IsBlocked { get; set; }
    [InputValue] public int CriticalHitDamage { get; set; }
    [InputValue] public int BlockedDamage { get; set; }
    [InputValue("DamageType")] public DamageType DamageType { get; set; }

    /// <summary>
    /// A miss still reaches the defender, but with the attacker alone: Damage 0 with BlockedDamage
    /// 40 is reported without the 40.
    /// </summary>
    protected override void Run() => Defender?.DealDamage(Damage >= 1 && IsHit
        ? new DamageDescriptor(Attacker, Damage, CriticalHitDamage, BlockedDamage, IsHit, IsCriticalHit, IsBlocked, DamageType)
        : new DamageDescriptor(Attacker));
}

public sealed class Heal : InstantAction
{
    [InputValue] public Entity? Target { get; set; }
    [InputValue] public int HealAmount { get; set; }

    protected override void Run()
    {
        // A dead target is left alone, so healing that comes after the killing blow has no effect.
        if (Target is { IsDead: false })
            Target.Heal(HealAmount);
    }
}
