using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

[JsonPolymorphic(TypeDiscriminatorPropertyName = "type")]
[JsonDerivedType(typeof(AddItemsAction), "AddItemsAction")]
[JsonDerivedType(typeof(RemoveItemsAction), "RemoveItemsAction")]
public abstract class BaseItemAction
{
    public abstract void Execute(IInventorySystem inventory);

    public abstract void RemoveItems(Predicate<BaseInventoryItem> isUnwanted);
}

public sealed class AddItemsAction(List<BaseInventoryItem> itemsToAdd) : BaseItemAction
{
    private AddItemsAction() : this([])
    {
    }

    public List<BaseInventoryItem> ItemsToAdd { get; } = itemsToAdd;

    public override void Execute(IInventorySystem inventory) => inventory.AddItems(ItemsToAdd);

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
