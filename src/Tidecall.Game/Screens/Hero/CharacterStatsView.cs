using Tidecall.Battle;

namespace Tidecall.Game.Screens;

/// <summary>A line for each stat of a hero or monster.</summary>
public sealed class CharacterStatsView : Component
{
    public Dictionary<StatType, StatView> AllStatViews { get; init; } = [];

    /// <summary>A line whose stat is not given keeps what it showed.</summary>
    public void Initialize(IReadOnlyDictionary<StatType, int> characterStats)
    {
        foreach (var (statType, value) in characterStats)
            AllStatViews.GetValueOrDefault(statType)?.Setup(statType, value);
    }
}
