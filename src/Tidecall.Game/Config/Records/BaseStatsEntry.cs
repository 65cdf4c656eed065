/*
 * Looks up a stat in its row; a null from Find becomes an ArgumentOutOfRangeException, while a
 * stored 0 is returned as a normal value.
 */
using Tidecall.Battle;

namespace Tidecall.Game.Config;

public abstract class BaseStatsEntry : StatsRow<int>
{
    public int GetStatValue(StatType statType) => Find(statType) ?? throw new ArgumentOutOfRangeException(nameof(statType));
}
