/*
 * Runs the workshop page, where a tapped slot tile becomes the selection and the enhance area
 * offers to upgrade it. Everything goes through Select, which keeps the selected tile, the
 * highlights and the enhance area in step; null means nothing is selected. Upgrade sends the
 * request and then selects again to redraw the area. Two messages feed the page from outside: one
 * announces the gain in power, the other redraws the hero panel.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The workshop: the player picks a slot and enhances it step by step.</summary>
public sealed class EquipSlotsUpgradePage : StandardFlowPage,
    IMessageReceiver<Message.State.EquipmentSlotsUpgraded>, IMessageReceiver<Message.State.CharacterLevelChanged>
{
    [Inject] private CharacterService characterService = null!;
    [Inject] private EquipmentService equipmentService = null!;
    [Inject] private UiElementsRegistry uiElementsRegistry = null!;
    [Inject] private AudioService audioService = null!;
    private EquipSlotVisual? selectedTile;

    public UberUiComponent BackgroundButton { get; init; } = null!;

    public CharacterInfoPanel CharacterInfoPanel { get; init; } = null!;

    public List<EquipSlotVisual> ListEquipSlots { get; init; } = [];

    public EnhanceArea EnhanceArea { get; init; } = null!;

    public InfoButton InfoButton { get; init; } = null!;

    public AudioTrack? EnhanceSound { get; init; }

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        BackgroundButton.OnClick += () => Select(null);
        InfoButton.Initialize(Model.Settings.EnhanceInfoPopup);
        ListEquipSlots.ForEach(tile => tile.Initialize(Select));
    }

    public override void OnOpened(object? argument)
    {
        Select(null);
        ShowHero();
        ListEquipSlots.ForEach(tile => tile.RefreshInfo());
    }

    /// <summary>
    /// Registers one upgrade button under a fixed id while the page is in front; OnBackground
    /// removes it again. When several slots can be enhanced and paid for, the last in list order
    /// wins: with the second and fifth affordable, the fifth is registered.
    /// </summary>
    public override void OnForeground(bool goingForward)
    {
        base.OnForeground(goingForward);
        var upgradable = ListEquipSlots.LastOrDefault(
            tile => CharacterHelper.CanEnhanceSlot(characterService.ActiveCharacter, Model, tile.EquipmentSlotType, checkCost: true));
        if (upgradable is not null)
            uiElementsRegistry.Register(UiElementId.EnhanceGearSlotUpgradable, upgradable.Button);
    }

    public override void OnBackground(bool fromForeground)
    {
        base.OnBackground(fromForeground);
        uiElementsRegistry.Unregister(UiElementId.EnhanceGearSlotUpgradable);
    }

    public MessageAction OnMessageReceived(Message.State.EquipmentSlotsUpgraded message, bool consumed)
    {
        // A loss is announced as zero, so a difference of -5 becomes 0.
        PowerChangedOverlay.Announce(ScreenManager, Math.Max(message.PowerDifference, 0));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.CharacterLevelChanged message, bool consumed)
    {
        ShowHero();
        return MessageAction.Ignored;
    }

    private void ShowHero()
    {
        var character = characterService.ActiveCharacter;
        CharacterInfoPanel.UpdateVisuals(character.Name, character.Level, character.ClassTypeRaw.GetClassAssets(character.Gender, Model));
    }

    private void Select(EquipSlotVisual? tile)
    {
        selectedTile = tile;
        ListEquipSlots.ForEach(other => other.SetSelected(other == tile));
        EnhanceArea.Object.Active = tile is not null;
        if (tile is not null)
            EnhanceArea.Initialize(tile.CurrentInfo, () => Upgrade(tile).Forget());
    }

    private async Task Upgrade(EquipSlotVisual tile)
    {
        if (!await equipmentService.UpgradeEquipmentSlot(tile.EquipmentSlotType))
            return;

        audioService.Play(EnhanceSound);
        tile.Upgraded();
        // The player may have picked another tile, or none, during the request, so the current
        // selection is redrawn rather than the upgraded tile. It comes after Upgraded because
        // Select reads the tile's CurrentInfo.
        Select(selectedTile);
    }
}
