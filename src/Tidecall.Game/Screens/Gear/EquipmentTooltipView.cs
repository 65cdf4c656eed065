/*
 * Carries an item to a tooltip, which reads the primary stat's type from the item's template and
 * its value from the item itself.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

public sealed class EquipmentTooltipData : TooltipData
{
    /// <summary>
    /// Leaves Item null. EquipmentTooltipView reads the item without a check, so data meant for
    /// display needs the other constructor.
    /// </summary>
    public EquipmentTooltipData()
    {
    }

    public EquipmentTooltipData(EquipmentInventoryItem item) => Item = item;

    public EquipmentInventoryItem Item { get; } = null!;
}

/// <summary>Names the primary stat of a piece of gear, with its value.</summary>
public sealed class EquipmentTooltipView : TooltipView<EquipmentTooltipData>
{
    [Inject] private Model model = null!;

    public StatView StatView { get; init; } = null!;

    protected override Task Initialize(EquipmentTooltipData data, CancellationToken token)
    {
        var stat = data.Item.GetTemplateEntry(model).Primary;
        StatView.SetupStatType(stat);
        StatView.SetupCustomValue($"{StatView.StatTypeLocalized(stat)} +{data.Item.PrimaryStatValue}");
        // Everything is filled in synchronously, so there is nothing to wait for and the token
        // isn't needed.
        return Task.CompletedTask;
    }
}
