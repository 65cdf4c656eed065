using Tidecall.Battle;

namespace Tidecall.Game.Config;

/// <summary>The weight of each stat in the power score.</summary>
public sealed class StatPowersEntry : StatsRow<double>
{
    public double GetValue(StatType statType) => Find(statType) ?? 0;
}
