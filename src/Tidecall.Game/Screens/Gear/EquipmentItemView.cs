/*
 * Shows either a rolled item, with its stats measured against the worn gear, or a bare template
 * without stats. Setup passes the argument to the base view and shows its record, while Refresh
 * draws the level, rarity, arrows and stats from CurrentArgument. Both kinds share SetupInternal,
 * which needs only the template entry and the sign of a comparison. Optional parts may be null,
 * and are then skipped, so one class serves layouts of differing detail.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A piece of gear compared with what the active hero wears in its slot, or the template that gear is rolled from.</summary>
public sealed class EquipmentItemView : ItemView
{
    [Inject] private ItemVisualFactorySettings settings = null!;
    [Inject] private CharacterService characterService = null!;

    public Label LevelText { get; init; } = null!;

    public SceneObject? IncreaseArrow { get; init; }

    public SceneObject? DecreaseArrow { get; init; }

    public Image RarityBackground { get; init; } = null!;

    public Label? RarityText { get; init; }

    public Image? RarityRibbon { get; init; }

    public List<Graphic> ColoredBackgrounds { get; init; } = [];

    public List<Graphic> ColoredForegrounds { get; init; } = [];

    public EquipmentStatView? MainStat { get; init; }

    public EquipmentStatView? SecondaryStat { get; init; }

    public EquipmentStatView? TertiaryStat { get; init; }

    public override bool Handles(object? argument) => argument is EquipmentInventoryItem or EquipmentStatEntry;

    public override void Setup(object? argument)
    {
        base.Setup(argument);
        if (argument is EquipmentInventoryItem item)
            ShowRecord(item.GetModelEntry(Model));
        else if (argument is EquipmentStatEntry entry)
            ShowRecord(entry.EquipmentItem);
    }

    /// <summary>
    /// Looks up the worn item anew each time, so calling this after a change of equipment updates
    /// the comparison without a new argument.
    /// </summary>
    public override void Refresh()
    {
        if (CurrentArgument is EquipmentInventoryItem item)
            SetupFromEquipment(item);
        else if (CurrentArgument is EquipmentStatEntry entry)
            SetupFromTemplate(entry);
    }

    private void SetupFromEquipment(EquipmentInventoryItem item)
    {
        var template = item.GetTemplateEntry(Model);
        var equipped = characterService.ActiveCharacter.GetEquipment(template.EquipmentItem.SlotType);
        SetupInternal(template, item.Compare(equipped));
        // Passes the item's own value and its difference from the worn one. 30 against a worn 22
        // gives +8, and with an empty slot the whole 30 counts as gain.
        MainStat?.Setup(template.Primary, item.PrimaryStatValue, item.PrimaryStatValue - (equipped?.PrimaryStatValue ?? 0));
        SecondaryStat?.Setup(template.Secondary, item.SecondaryStatValue, item.SecondaryStatValue - (equipped?.SecondaryStatValue ?? 0));
        TertiaryStat?.Setup(template.Tertiary, item.TertiaryStatValue, item.TertiaryStatValue - (equipped?.TertiaryStatValue ?? 0));
    }

    private void SetupFromTemplate(EquipmentStatEntry entry)
    {
        // A comparison of 0 keeps both arrows off, as neither test below is met.
        SetupInternal(entry, comparison: 0);
        // The values come from a rolled item, which a template lacks. EquipmentStatView.Setup
        // switches the roots on again when the view is reused for an item with that stat.
        MainStat?.Root.Active = false;
        SecondaryStat?.Root.Active = false;
        TertiaryStat?.Root.Active = false;
    }

    private void SetupInternal(EquipmentStatEntry entry, int comparison)
    {
        var rarity = settings.GetRarityDataForRarity(entry.Rarity);
        RarityBackground.Sprite = rarity.BackgroundSprite;
        RarityRibbon?.Sprite = rarity.RibbonSprite;
        RarityText?.Text = Localization.GetTranslation($"EquipmentRarity_{entry.Rarity}");
        LevelText.SetNumber(entry.Level);
        foreach (var graphic in ColoredBackgrounds)
            graphic.Color = rarity.BackgroundColor;
        foreach (var graphic in ColoredForegrounds)
            graphic.Color = rarity.ForegroundColor;

        // An arrow needs both a difference in its direction and a context listed for it in the
        // settings, so upgrades and downgrades can be marked on different screens.
        IncreaseArrow?.Active = comparison > 0 && settings.EquipUpgradeArrowContexts.Contains(CurrentContext);
        DecreaseArrow?.Active = comparison < 0 && settings.EquipDowngradeArrowContexts.Contains(CurrentContext);
    }
}
