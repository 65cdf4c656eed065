/*
 * Holds one nullable-free number per stat and gives derived rows a lookup from StatType to the
 * matching property. Find is the single place where the two are tied, so a stat added as a
 * property stays unreachable until it has an arm there.
 */
using Tidecall.Battle;

namespace Tidecall.Game.Config;

/// <summary>A number for each stat.</summary>
public abstract class StatsRow<T> : BaseModelItem where T : struct
{
    public T Health { get; init; }
    public T Attack { get; init; }
    public T Armor { get; init; }
    public T AttackSpeed { get; init; }
    public T Hit { get; init; }
    public T Evasion { get; init; }
    public T Critical { get; init; }
    public T Tenacity { get; init; }
    public T Block { get; init; }
    public T Impale { get; init; }

    /// <summary>
    /// Gives null for a stat without an arm, so that a caller can tell it from a stored zero.
    /// </summary>
    protected T? Find(StatType statType) => statType switch
    {
        StatType.Health => Health,
        StatType.Attack => Attack,
        StatType.Armor => Armor,
        StatType.AttackSpeed => AttackSpeed,
        StatType.Hit => Hit,
        StatType.Evasion => Evasion,
        StatType.Critical => Critical,
        StatType.Tenacity => Tenacity,
        StatType.Block => Block,
        StatType.Impale => Impale,
        _ => null,
    };
}
