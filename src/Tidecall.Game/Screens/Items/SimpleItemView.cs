/*
 * Draws an item's icon and frame from its config record, and an amount only for stackable items.
 * Setup turns an inventory item into its record, or takes a record as it is, and Refresh fills the
 * amount from the current argument.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A counted item with its amount, or a skill or an item record without one.</summary>
public sealed class SimpleItemView : ItemView
{
    public Label QuantityText { get; init; } = null!;

    public Image? Frame { get; init; }

    public Sprite? PlainFrame { get; init; }

    /// <summary>By item id, for what is precious.</summary>
    public Dictionary<string, Sprite> Frames { get; init; } = [];

    public override bool Handles(object? argument) => argument is StackableInventoryItem or SkillInventoryItem or BaseItemEntry;

    public override void Setup(object? argument)
    {
        base.Setup(argument);
        // An inventory item carries only the id of its record, so the record is looked up. Without
        // a record, the frame and icon are left as they were.
        if ((argument is BaseInventoryItem item ? Model.Get<BaseItemEntry>(item.ModelId) : argument) is not BaseItemEntry entry)
            return;

        // The precious frame for this id wins, and other ids get PlainFrame. Nothing is assigned
        // if the view has no frame.
        Frame?.Sprite = Frames.GetValueOrDefault(entry.Id) ?? PlainFrame;
        ShowRecord(entry);
    }

    public override void Refresh()
    {
        if (CurrentArgument is StackableInventoryItem item)
        {
            QuantityText.Text = CurrentContext == ItemContext.AfkReward
                ? item.GetCountText(Localization)
                : Localization.GetTranslation("RewardCount_Text_SimpleItem_NewFormat", "count", item.Quantity);
        }

        // Hides the label for skills and records, which have no amount. For an argument of another
        // type the label stays as it is.
        if (Handles(CurrentArgument))
            QuantityText.Object.Active = CurrentArgument is StackableInventoryItem;
    }
}
