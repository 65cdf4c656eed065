using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The panel at the end of the heroes' row: small at first, and with the button for a new hero once it is opened.</summary>
public sealed class CharacterSelectionAddSlotView : Component
{
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly PlayerState playerState = null!;

    public UberUiComponent Button { get; init; } = null!;

    public UberUiComponent ButtonCreate { get; init; } = null!;

    /// <summary>Without a free place it lets taps through to the panel, which says why.</summary>
    public UiGroup CreateGroup { get; init; } = null!;

    public SceneObject SelectedPanel { get; init; } = null!;

    /// <summary>The count of free places, in each of the looks.</summary>
    public Label[] Info { get; init; } = [];

    public SceneObject DefaultModeView { get; init; } = null!;

    public SceneObject EditModeView { get; init; } = null!;

    public SceneObject EditModeLockedView { get; init; } = null!;

    public SceneObject EditModeUnlockedView { get; init; } = null!;

    public void Initialize(CharacterSelectionPage.Mode mode)
    {
        var free = playerState.FreeUnlockedCharacterSlotsCount;
        var isOpen = mode == CharacterSelectionPage.Mode.Edit;
        var isLocked = isOpen && free < 1;
        (DefaultModeView.Active, EditModeView.Active) = (!isOpen, isOpen);
        (EditModeLockedView.Active, EditModeUnlockedView.Active) = (isLocked, isOpen && !isLocked);
        foreach (var label in Info)
            label.Text = localizationService.GetTranslation("CharacterSelectionPage_Text_FreeSlotsCount", "slots", free);

        Button.Activity.ToggleActivity(!isLocked);
        ButtonCreate.Activity.ToggleActivity(!isLocked);
        CreateGroup.BlocksInput = !isLocked;
        ExplainLock(isLocked).Forget();
    }

    public void SetSelected(bool selected) => SelectedPanel.Active = selected;

    // A frame later, or the tap that opens the panel would show the tooltip where the small panel stood.
    private async Task ExplainLock(bool isLocked)
    {
        await Wait.NextFrame(DestroyToken);
        var key = $"CharacterSelectionPage_Tooltip_SlotLocked_{playerState.CharacterSummaries.Count}";
        Button.Activity.SetInactivityTooltip(isLocked ? InformationTooltipData.ByLocalizationKey(key, TooltipOrientation.UpRight) : null);
    }
}
