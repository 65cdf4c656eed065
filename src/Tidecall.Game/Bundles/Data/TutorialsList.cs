namespace Tidecall.Game.Bundles;

/// <summary>The graphs of all tutorials, in the order in which they are prepared.</summary>
public sealed class TutorialsList : Asset
{
    public List<TutorialGraph> Items { get; init; } = [];
}

/// <summary>One tutorial. Its name is the id of the chain that is made from it.</summary>
public sealed class TutorialGraph : BaseGraph;

/// <summary>Null until the start-up has loaded it, and when that failed.</summary>
public delegate TutorialsList? GetTutorialsList();

public delegate void SetTutorialsList(TutorialsList? tutorials);
