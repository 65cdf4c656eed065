namespace Tidecall.Game.Tutorial;

/// <summary>The graphs of all tutorials, in the order in which they are prepared.</summary>
public sealed class TutorialsList : Asset
{
    public List<BaseGraph> Items { get; init; } = [];
}
