/*
 * Holds the ten stats of a fighter and converts them from a dictionary and to the StatData of a
 * battle.
 */
using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>AttackSpeed is thousandths of a second between strikes.</summary>
public sealed record StatBlock(
    int Health, int Attack, int Armor, int AttackSpeed, int Hit, int Evasion, int Critical, int Tenacity, int Block, int Impale)
{
    /// <summary>
    /// Halves go away from zero, so 2.5 becomes 3, where the default of Math.Round would give 2.
    /// </summary>
    public static int Round(double value) => (int)Math.Round(value, MidpointRounding.AwayFromZero);

    /// <summary>
    /// A stat missing from the dictionary throws KeyNotFoundException.
    /// </summary>
    public static StatBlock From(IReadOnlyDictionary<StatType, int> stats) => new(
        stats[StatType.Health], stats[StatType.Attack], stats[StatType.Armor], stats[StatType.AttackSpeed], stats[StatType.Hit],
        stats[StatType.Evasion], stats[StatType.Critical], stats[StatType.Tenacity], stats[StatType.Block], stats[StatType.Impale]);

    /// <summary>Every stat but the attack speed, multiplied.</summary>
    public StatBlock Scaled(double factor)
    {
        return new(Scale(Health), Scale(Attack), Scale(Armor), AttackSpeed, Scale(Hit), Scale(Evasion), Scale(Critical), Scale(Tenacity),
            Scale(Block), Scale(Impale));

        int Scale(int value) => Round(value * factor);
    }

    public StatData ToStatData()
    {
        // Zip pairs by position, and Enum.GetValues goes by numeric value, so this order must
        // match that of StatType. A new enum member without a value here would be dropped or would
        // shift the pairs after it.
        int[] values = [Health, Attack, Armor, AttackSpeed, Hit, Evasion, Critical, Tenacity, Block, Impale];
        return new StatData { Stats = [.. Enum.GetValues<StatType>().Zip(values, (stat, value) => new StatPair(stat, value))] };
    }
}
