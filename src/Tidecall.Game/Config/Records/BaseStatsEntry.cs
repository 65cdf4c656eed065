using Tidecall.Battle;

namespace Tidecall.Game.Config;

public abstract class BaseStatsEntry : BaseModelItem
{
    public int Health { get; init; }
    public int Attack { get; init; }
    public int Armor { get; init; }
    public int AttackSpeed { get; init; }
    public int Hit { get; init; }
    public int Evasion { get; init; }
    public int Critical { get; init; }
    public int Tenacity { get; init; }
    public int Block { get; init; }
    public int Impale { get; init; }

    public int GetStatValue(StatType statType) => statType switch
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
        _ => throw new ArgumentOutOfRangeException(nameof(statType)),
    };
}
