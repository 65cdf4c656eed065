namespace Tidecall.Game.Navigation;

/// <summary>An entry of the history. It outlives its item: the argument is replayed to the item that is made in its place.</summary>
internal sealed record StackItem(StackItemDescription Description, object? Argument, string? PreviousState)
{
    public string Name => Description.Name;
}

/// <summary>The history of states and popups, bottom first, and the items that live for it.</summary>
internal sealed class ScreenStack : List<StackItem>
{
    /// <summary>By name. One may stand in several entries, and a preloaded one in none.</summary>
    public Dictionary<string, ActiveItem> Live { get; } = [];

    public StackItem? Top => Count > 0 ? this[^1] : null;

    public ActiveItem? TopItem => LiveItemOf(Top);

    /// <summary>The lowest entry that can be seen now.</summary>
    public int VisibleFrom => FloorUnder(Count - 1);

    /// <summary>The nearest entry of that name under the top one, or -1.</summary>
    public int FindBelowTop(string name) => Count < 2 ? -1 : FindLastIndex(Count - 2, entry => entry.Name == name);

    /// <summary>The entries that could be seen if this one were on top, itself included.</summary>
    public List<StackItem> VisibleAt(int index) => this[FloorUnder(index)..(index + 1)];

    public bool Shows(string? name) => FindLastIndex(entry => entry.Name == name) >= VisibleFrom;

    public ActiveItem? LiveItemOf(StackItem? entry) => entry is null ? null : Live.GetValue(entry.Name);

    public List<ActiveItem> ItemsVisibleAt(int index) => LiveItemsOf(VisibleAt(index));

    /// <summary>What leaves when this item comes to the front. An item never leaves in favour of itself.</summary>
    public List<ActiveItem> CoveredBy(ActiveItem item) =>
        item.Description.IsOpaque ? ItemsVisibleAt(Count - 1).FindAll(other => other != item) : [];

    /// <summary>What leaves when everything above this entry goes.</summary>
    public List<ActiveItem> UnwoundAbove(int index)
    {
        var staying = ItemsVisibleAt(index);
        return LiveItemsOf(this.Skip(index + 1)).FindAll(item => !item.IsWaiting && !staying.Contains(item));
    }

    /// <summary>The lowest entry that could be seen if this one were on top.</summary>
    private int FloorUnder(int index) => index < 0 ? 0 : Math.Max(0, FindLastIndex(index, entry => entry.Description.IsOpaque));

    private List<ActiveItem> LiveItemsOf(IEnumerable<StackItem> entries) => [.. entries.Select(LiveItemOf).OfType<ActiveItem>().Distinct()];
}
