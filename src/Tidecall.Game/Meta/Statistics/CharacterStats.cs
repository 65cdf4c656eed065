/*
 * Plain data that CharacterStatsCollector counts up and CharacterStatsService stores as JSON.
 */
namespace Tidecall.Game.Meta;

/// <summary>Running counters of a character.</summary>
public sealed class CharacterStats
{
    public int LoginsCount { get; set; }

    public int LoginsDays { get; set; }

    /// <summary>
    /// Starts at 1970, so the very first login falls on a different date and counts as a new day.
    /// </summary>
    public DateTime LastLoginTime { get; set; } = DateTime.UnixEpoch;

    public int MinionsFightsFinishedCount { get; set; }

    public int BossFightsFinishedCount { get; set; }

    public int BossVictoriesCount { get; set; }

    public int BossDefeatsCount { get; set; }

    public int GearsReceivedFromMainPlot { get; set; }
}
