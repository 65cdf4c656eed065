/*
 * Describes changes to an inventory as data, with the JSON property "type" choosing the class.
 * RewardData calls Execute, which passes the whole list to the given inventory. Before that,
 * UnknownItems may call RemoveItems to thin out the list itself.
 */
using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

/// <summary>What a reward does to the inventory. One of a kind that this version doesn't know does nothing.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "type", IgnoreUnrecognizedTypeDiscriminators = true)]
[JsonDerivedType(typeof(AddItemsAction), "AddItemsAction")]
[JsonDerivedType(typeof(RemoveItemsAction), "RemoveItemsAction")]
public class BaseItemAction
{
    public virtual void Execute(IInventorySystem inventory)
    {
    }

    /// <summary>
    /// Filters what the action carries and touches no inventory; an action left with an empty list
    /// still executes, without effect.
    /// </summary>
    public virtual void RemoveItems(Predicate<BaseInventoryItem> isUnwanted)
    {
    }
}

public sealed class AddItemsAction(List<BaseInventoryItem> itemsToAdd) : BaseItemAction
{
    private AddItemsAction() : this([])
    {
    }

    public List<BaseInventoryItem> ItemsToAdd { get; } = itemsToAdd;

    public override void Execute(IInventorySystem inventory) => inventory.AddItems(ItemsToAdd);

    /// <summary>
    /// Edits the list in place, so a caller that keeps the list it passed to the constructor sees
    /// the entries vanish.
    /// </summary>
    public override void RemoveItems(Predicate<BaseInventoryItem> isUnwanted) => ItemsToAdd.RemoveAll(isUnwanted);
}

public sealed class RemoveItemsAction(List<BaseInventoryItem> itemsToRemove) : BaseItemAction
{
    private RemoveItemsAction() : this([])
    {
    }

    public List<BaseInventoryItem> ItemsToRemove { get; } = itemsToRemove;

    public override void Execute(IInventorySystem inventory) => inventory.RemoveItems(ItemsToRemove);

    public override void RemoveItems(Predicate<BaseInventoryItem> isUnwanted) => ItemsToRemove.RemoveAll(isUnwanted);
}
