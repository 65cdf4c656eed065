namespace Tidecall.Game.Navigation;

/// <summary>An entry of the history. It outlives its item: the argument is replayed to the item that is made in its place.</summary>
internal sealed record StackItem(StackItemDescription Description, object? Argument, string? PreviousState)
{
    public string Name => Description.Name;
}

/// <summary>The history of states and popups, bottom first.</summary>
internal sealed class ScreenStack : List<StackItem>
{
    public StackItem? Top => Count > 0 ? this[^1] : null;

    /// <summary>The lowest entry that can be seen now.</summary>
    public int VisibleFrom => FloorUnder(Count - 1);

    /// <summary>The nearest entry of that name under the top one, or -1.</summary>
    public int FindBelowTop(string name) => Count < 2 ? -1 : FindLastIndex(Count - 2, entry => entry.Name == name);

    /// <summary>The lowest entry that could be seen if this one were on top.</summary>
    public int FloorUnder(int index) => index < 0 ? 0 : Math.Max(0, FindLastIndex(index, entry => entry.Description.IsOpaque));

    /// <summary>The entries that could be seen if this one were on top, itself included.</summary>
    public List<StackItem> VisibleAt(int index) => this[FloorUnder(index)..(index + 1)];

    public bool Shows(string? name) => FindLastIndex(entry => entry.Name == name) >= VisibleFrom;
}
