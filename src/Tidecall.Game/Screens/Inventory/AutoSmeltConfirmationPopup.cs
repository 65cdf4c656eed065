/*
 * Confirms smelting, with the popup's argument as the switch: an item means that one piece, null
 * means everything smeltable. OnArgument loads the stored choice into the toggle and fills the
 * texts through ShowOne or ShowAll. HandleAcceptClick reads the argument again to pick the
 * matching smelt call, after storing the toggle, and then closes the popup.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>
/// Asks before a piece of gear is smelted or, without one, everything that can be spared, and whether to ask again before the latter.
/// </summary>
public sealed class AutoSmeltConfirmationPopup : StandardFlowPopup<EquipmentInventoryItem>
{
    private const int MostNames = 4;

    [Inject] private EquipmentService equipmentService = null!;
    [Inject] private CharacterService characterService = null!;
    [Inject] private ILocalizationService localization = null!;

    public Label TitleText { get; init; } = null!;

    public Label MessageText { get; init; } = null!;

    /// <summary>Names the legendary things among everything.</summary>
    public Label LegendaryText { get; init; } = null!;

    /// <summary>Holds the toggle. A single piece has it only as the way back for whoever is no longer asked about everything.</summary>
    public SceneObject AutoSmeltChoice { get; init; } = null!;

    public Toggle AutoSmeltToggle { get; init; } = null!;

    public UberUiComponent AcceptButton { get; init; } = null!;

    public Label ButtonText { get; init; } = null!;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        AcceptButton.OnClick += HandleAcceptClick;
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        AutoSmeltToggle.IsOn = equipmentService.ShouldAutoSmelt;
        // Hidden only for a single piece while the stored choice is off; the toggle then still
        // holds that false, so accepting writes back the same value.
        AutoSmeltChoice.Active = CurrentArgument is null || equipmentService.ShouldAutoSmelt;
        if (CurrentArgument is { } item)
            ShowOne(item, item.GetTemplateEntry(Model));
        else
            ShowAll();
    }

    private void ShowOne(EquipmentInventoryItem item, EquipmentStatEntry template)
    {
        (TitleText.Text, LegendaryText.Text) = (NameOf(item), "");
        ButtonText.Text = localization.GetTranslation("AutoSmeltConfirmationPopup_Button_One");
        MessageText.Text = localization.GetTranslation(
            "AutoSmeltConfirmationPopup_Text_One",
            "rarity", localization.GetTranslation($"EquipmentRarity_{template.Rarity}"), "level", template.Level, "dust", template.Dust);
    }

    private void ShowAll()
    {
        TitleText.Text = ButtonText.Text = localization.GetTranslation("AutoSmeltConfirmationPopup_Button_All");
        MessageText.Text = localization.GetTranslation("AutoSmeltConfirmationPopup_Text_All");
        // Duplicates are dropped by translated name, not by item, so three copies of one piece are
        // listed, and counted against MostNames, once.
        var legendary = CharacterHelper.GetSmeltableItems(characterService.ActiveCharacter, Model)
            .Where(item => item.GetTemplateEntry(Model).Rarity == EquipmentRarity.Legendary).Select(NameOf).Distinct().ToList();
        // With 4 names all are listed; with 6 the first 4 are followed by " …". With none the
        // label is emptied, as it may still hold the text of an earlier showing.
        LegendaryText.Text = legendary.Count == 0
            ? ""
            : localization.GetTranslation(
                "AutoSmeltConfirmationPopup_Text_Legendary",
                "names", string.Join(", ", legendary.Take(MostNames)) + (legendary.Count > MostNames ? " …" : ""));
    }

    private string NameOf(EquipmentInventoryItem item) => localization.GetTranslation(item.GetModelEntry(Model).Name);

    private void HandleAcceptClick()
    {
        // The choice is stored here and not when the toggle is switched, so a change that isn't
        // accepted is overwritten by the next OnArgument.
        equipmentService.SetShouldAutoSmelt(AutoSmeltToggle.IsOn);
        (CurrentArgument is { } item ? equipmentService.SmeltItem(item) : equipmentService.AutoSmeltItems()).Forget();
        // Closes at once: the smelting task is started above and not awaited.
        HandleBackPressed();
    }
}
