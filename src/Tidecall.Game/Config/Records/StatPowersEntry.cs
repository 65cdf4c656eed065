using Tidecall.Battle;

namespace Tidecall.Game.Config;

/// <summary>The weight of each stat in the power score.</summary>
public sealed class StatPowersEntry : BaseModelItem
{
    public double Health { get; init; }
    public double Attack { get; init; }
    public double Armor { get; init; }
    public double AttackSpeed { get; init; }
    public double Hit { get; init; }
    public double Evasion { get; init; }
    public double Critical { get; init; }
    public double Tenacity { get; init; }
    public double Block { get; init; }
    public double Impale { get; init; }

    public double GetValue(StatType statType) => statType switch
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
        _ => 0,
    };
}
