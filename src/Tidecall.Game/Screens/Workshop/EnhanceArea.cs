/*
 * Presents the next upgrade step from an Info handed to Initialize. UpdateState works out the kind
 * of step, writes the three figures and passes the price, or null, to Offer, which sets the button
 * and the notes. The two messages repeat this with the stored info, so they refresh what the
 * mechanics and the character allow but not the slot's figures; after an upgrade the owner has to
 * call Initialize with a new Info. EnhanceAreaStat writes one figure with its gain.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>What the next step of a slot costs and brings: a level for coins or, at the end of a rank, a rank for dust.</summary>
public sealed class EnhanceArea : ComponentSubscriber,
    IMessageReceiver<Message.State.MechanicsAvailabilityChange>, IMessageReceiver<Message.State.CharacterLevelChanged>
{
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private MechanicsAvailabilityService mechanics = null!;
    [Inject] private Model model = null!;
    [Inject] private ScreenManagerLinkingService linkingService = null!;
    [Inject] private CharacterService characterService = null!;
    /// <summary>
    /// Null until Initialize, which has to come before UpdateState.
    /// </summary>
    private EquipSlotVisual.Info info = null!;
    private Action? onClickCallback;

    public Label Title { get; init; } = null!;

    public Image SlotIcon { get; init; } = null!;

    /// <summary>
    /// Needs an entry for the slot type shown, since the indexer throws on a missing key.
    /// </summary>
    public Dictionary<EquipmentSlotType, Sprite> SlotIcons { get; init; } = [];

    /// <summary>The highest level, the level and the bonus.</summary>
    public List<EnhanceAreaStat> ListStats { get; init; } = [];

    public UberUiComponent EnhanceButton { get; init; } = null!;

    public PricePanel PricePanel { get; init; } = null!;

    /// <summary>The two reasons why a step has a price and yet can't be bought.</summary>
    public SceneObject EmptySlotNote { get; init; } = null!;

    public SceneObject LevelCapNote { get; init; } = null!;

    /// <summary>Takes the price's place at the end of the table.</summary>
    public SceneObject LastLevelNote { get; init; } = null!;

    public void Initialize(EquipSlotVisual.Info slotInfo, Action? onClick)
    {
        (info, onClickCallback) = (slotInfo, onClick);
        UpdateState();
    }

    public MessageAction OnMessageReceived(Message.State.MechanicsAvailabilityChange message, bool consumed) => UpdateState();

    public MessageAction OnMessageReceived(Message.State.CharacterLevelChanged message, bool consumed) => UpdateState();

    private MessageAction UpdateState()
    {
        // The next step is a rank step when its cost entry has another rank than the slot. At rank
        // 1 with an entry of rank 2, in a table of ten levels or more, the cap rises from 5 to 10
        // and the figure shows +5.
        var isRankStep = info.Costs is not null && info.Costs.Rank != info.CurrentRank;
        var capIncrease = isRankStep ? EquipSlotVisual.Info.GetMaxLevel(info.Costs!.Rank) - info.CurrentMaxLevel : (int?)null;
        // A rank step leaves the level as it is, so no bonus gain is shown for it;
        // NextUpgradeBonus is worked out for level + 1.
        var bonusIncrease = isRankStep || info.Costs is null ? (int?)null : info.NextUpgradeBonus - info.CurrentBonus;

        Title.Text = info.Title;
        SlotIcon.Sprite = SlotIcons[info.EquipmentSlotType];
        ListStats[0].UpdateVisuals(localizationService.GetTranslation("Enhancement"), $"{info.CurrentMaxLevel}", capIncrease);
        ListStats[1].UpdateVisuals(localizationService.GetTranslation("Level"), $"{info.CurrentLevel}/{info.CurrentMaxLevel}", null);
        ListStats[2].UpdateVisuals(info.StatName, $"{info.CurrentBonus}", bonusIncrease);
        Offer(info.Costs is not { } costs ? null
            : isRankStep ? model.Settings.DustItem.ToInventoryItem(costs.RankCost)
            : model.Settings.SoftCurrencyItem.ToInventoryItem(costs.LevelCost));
        return MessageAction.Ignored;
    }

    private void Offer(StackableInventoryItem? price)
    {
        (PricePanel.Object.Active, LastLevelNote.Active) = (price is not null, price is null);
        EnhanceButton.Object.Active = mechanics.Enhance.Value;
        // The cost is left out of the check, so a lack of items alone does not disable the button;
        // the linking service gets the price below.
        EnhanceButton.Interactable = price is not null &&
            CharacterHelper.CanEnhanceSlot(characterService.ActiveCharacter, model, info.EquipmentSlotType, checkCost: false);
        EmptySlotNote.Active = characterService.ActiveCharacter.GetSlotState(info.EquipmentSlotType).IsEmpty;
        // Found by elimination from the button and the note set just above, so this line has to
        // come after both.
        LevelCapNote.Active = price is not null && !EnhanceButton.Interactable && !EmptySlotNote.Active;
        if (price is null)
            return;

        PricePanel.Initialize(price, isFree: false);
        linkingService.SetNeedItemPrerequisite(EnhanceButton, price, onNotEnoughItems: null, onClickCallback, new Metadata(info));
    }

    /// <summary>Tells the flow for missing items what they were wanted for.</summary>
    public sealed record Metadata(EquipSlotVisual.Info Data);
}

/// <summary>A figure of a slot, and in green what the next step adds to it.</summary>
public sealed class EnhanceAreaStat : Component
{
    public Label LabelUp { get; init; } = null!;

    public Label LabelDown { get; init; } = null!;

    public Color IncreaseColor { get; init; } = Color.Hex(0x33FF33);

    public void UpdateVisuals(string title, string description, int? increase)
    {
        LabelUp.Text = title;
        // With 40 and an increase of 6 the text reads 40 (+6), the bracket in colour. Null leaves
        // the bracket out; zero would still show (+0).
        LabelDown.Text = increase is null ? description : $"{description} <color=#{IncreaseColor.ToHex()}>(+{increase})</color>";
    }
}
