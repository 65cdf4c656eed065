namespace Tidecall.Game.DevTools;

/// <summary>A category, which is a tab, or a group within one. Only a category is ever asked whether it is enabled.</summary>
public sealed record CheatContainerDefinition(
    string Id, string? Name = null, string? Description = null, float SortOrder = 0, Func<bool>? Enabled = null)
{
    /// <summary>This definition, with its gaps filled from the other.</summary>
    public CheatContainerDefinition MergeWith(CheatContainerDefinition other) => new(
        Id,
        string.IsNullOrEmpty(Name) ? other.Name : Name,
        string.IsNullOrEmpty(Description) ? other.Description : Description,
        SortOrder == 0 ? other.SortOrder : SortOrder,
        Enabled ?? other.Enabled);
}

public sealed record CheatGroupItems(CheatContainerDefinition Definition, IReadOnlyList<CheatEntry> Entries);

public sealed record CheatCategoryItems(CheatContainerDefinition Definition, IReadOnlyList<CheatGroupItems> Groups);

public readonly record struct CheatPanelSortedItems(
    IReadOnlyList<CheatCategoryItems> ItemsByCategory, IReadOnlyList<CheatGroupItems> SelectedCategoryItemsByGroup);

/// <summary>Lets a member of one type be edited as a value of another, by writing into the member's object.</summary>
public sealed record ValueAdapter(Type TypeTo, Func<object?, object?> DoGet, Action<object?, object?> DoSet);
