/*
 * Works out the numbers of a blow: what is blocked, what a critical hit adds, and a score from two
 * opposed stats. Nothing here changes an entity; the results only go to the outputs. ApplyBlock
 * and ApplyCriticalHit both take InDamageParam and give OutDamageParam, so the result of one can
 * be the input of the other.
 */
namespace Tidecall.Battle;

/// <summary>Armor takes its share of a blow whether or not the block succeeds.</summary>
public sealed class ApplyBlock : InstantAction
{
    [InputValue] public double BlockChance { get; set; }
    [InputValue] public double BlockValue { get; set; }
    [InputValue] public Entity? Defender { get; set; }
    [InputValue] public int InDamageParam { get; set; }
    [InputValue] public double ArmorMultiplier { get; set; }
    [OutputValue] public bool OutBlockedParam { get; set; }
    [OutputValue] public int OutDamageBlockedParam { get; set; }
    [OutputValue] public int OutDamageParam { get; set; }

    protected override void Run()
    {
        // The draw stands to the left of the null check, so it is made even without a defender.
        // Swapping the two would shift the shared random sequence for all later rolls.
        OutBlockedParam = BlockChance >= Context.Random.NextDouble() && Defender is not null;
        var blocked = ExactMath.Truncate(ArmorMultiplier * (Defender?.StatManager.GetStatValue(StatType.Armor) ?? 0));
        if (OutBlockedParam)
            blocked += ExactMath.Truncate(BlockValue * InDamageParam);
        // With damage 100, armor 50, ArmorMultiplier 0.5 and BlockValue 0.5, armor takes 25 and a
        // successful block 50, so 25 gets through. The cap keeps strong armor from pushing the
        // remaining damage below zero.
        OutDamageBlockedParam = Math.Min(blocked, InDamageParam);
        OutDamageParam = InDamageParam - OutDamageBlockedParam;
    }
}

public sealed class ApplyCriticalHit : InstantAction
{
    [InputValue] public double CritChance { get; set; }
    [InputValue] public double CritDmgBonus { get; set; }
    [InputValue] public int InDamageParam { get; set; }
    [OutputValue] public bool OutCriticalHitParam { get; set; }
    [OutputValue] public int OutCriticalDamageParam { get; set; }
    [OutputValue] public int OutDamageParam { get; set; }

    protected override void Run()
    {
        OutCriticalHitParam = CritChance >= Context.Random.NextDouble();
        // The bonus is only the extra part: 0.5 on 100 damage gives 50 here and 150 in total.
        OutCriticalDamageParam = OutCriticalHitParam ? ExactMath.Truncate(CritDmgBonus * InDamageParam) : 0;
        OutDamageParam = InDamageParam + OutCriticalDamageParam;
    }
}

/// <summary>A base value plus a cubic of how far the attacker's stat exceeds the defender's.</summary>
public sealed class CalculateOpposedStatsScore : InstantAction
{
    [InputValue] public Entity? Attacker { get; set; }
    [InputValue] public Entity? Defender { get; set; }
    [InputValue] public StatType AttackerStat { get; set; }
    [InputValue] public StatType DefenderStat { get; set; }
    [InputValue] public double Mp { get; set; }
    [InputValue] public double Pwr { get; set; }
    [InputValue] public double A { get; set; }
    [InputValue] public double B { get; set; }
    [InputValue] public double C { get; set; }
    [InputValue] public double D { get; set; }
    [InputValue] public double BaseValue { get; set; }
    [OutputValue] public double OutParam { get; set; }

    protected override void Run()
    {
        // This stands when an entity is missing or the attacker's stat is not the higher one; D is
        // left out then too.
        OutParam = BaseValue;
        if (Attacker is null || Defender is null)
            return;

        var attack = Attacker.StatManager.GetStatValue(AttackerStat);
        var defence = Defender.StatManager.GetStatValue(DefenderStat);
        if (attack <= defence)
            return;

        // Attack 150 against defence 100, with Mp and Pwr both 1, gives x = 0.5. With A and B at
        // 0, C at 2 and D at 1, the score is BaseValue + 2.
        var x = (attack - defence) / (Mp * ExactMath.Pow(defence, Pwr));
        OutParam = BaseValue + A * x * x * x + B * x * x + C * x + D;
    }
}
