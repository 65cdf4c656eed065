/*
 * Offers figures about the character as numbers, both as properties and by name through the
 * indexer. Nearly all are read from the services at the moment of asking; only two flags are
 * remembered, because they arrive in messages. Each subscribed message ends in Announce, which
 * publishes a single CharacterStateStatsChanged without values, so listeners have to read the
 * numbers again. Initialize subscribes and announces once, and Dispose ends the subscription.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

public delegate CharacterStateStatsTracker GetCharacterStateStatsTracker();

/// <summary>The numbers that unlock conditions and tutorials test, and one message for whatever may have changed them.</summary>
public sealed class CharacterStateStatsTracker(
    PlayerService playerService,
    EquipmentService equipment,
    MainStageService mainStageService,
    CharacterService characterService,
    MechanicsAvailabilityService mechanics,
    QuickBattleService quickBattles,
    IMessageHub messageHub,
    Model model)
    : IInitializable, IDisposable,
        IMessageReceiver<Message.State.CharacterLevelChanged>,
        IMessageReceiver<Message.State.CharacterExperienceChanged>,
        IMessageReceiver<Message.State.InventoryChanged>,
        IMessageReceiver<Message.State.MainPlotStageChanged>,
        IMessageReceiver<Message.State.EquipmentsChanged>,
        IMessageReceiver<Message.State.MechanicsAvailabilityChange>,
        IMessageReceiver<Message.State.EquipmentSlotsUpgraded>,
        IMessageReceiver<Message.State.SkillsChanged>,
        IMessageReceiver<Message.State.QuickBattlePriceChanged>,
        IMessageReceiver<Message.Ui.BossButtonStateChange>,
        IMessageReceiver<Message.Battle.BattleEnded>
{
    /// <summary>
    /// Both stay false until their first message arrives.
    /// </summary>
    private bool isBossButtonInteractable, isLastBattleLost;

    /// <summary>
    /// 0 while there is no player state or no character yet.
    /// </summary>
    public int CharacterLevel => playerService.State?.Character?.Level ?? 0;

    public long CharacterExperience => characterService.Experience;

    public int GearCount => equipment.GearInBackpackCount;

    public int GearSlotsOccupiedCount => equipment.OccupiedGearSlotsCount;

    public int GearSlotsCanBeEquippedCount => equipment.GearCanBeEquippedSlotsCount;

    public int MainPlotStage => mainStageService.CurrentStage.StageNumber;

    /// <summary>
    /// Yes and no are given as 1 and 0, so that the indexer can return them like the other numbers.
    /// </summary>
    public int CanDoAutoEquip => equipment.ShouldHaveAutoEquip ? 1 : 0;

    public int CanDoAutoEnhance => equipment.ShouldHaveAutoEnhance ? 1 : 0;

    /// <summary>
    /// Needs both the unlocked mechanic and at least one item to smelt. The items are not looked at
    /// while the mechanic is unavailable.
    /// </summary>
    public int CanDoAutoSmelt =>
        mechanics.AutoSmelt.Value && CharacterHelper.GetSmeltableItems(characterService.ActiveCharacter, model).Any() ? 1 : 0;

    /// <summary>
    /// The remembered button state counts only while the mechanic is available. Both are combined
    /// on reading, so a change of either shows without updating the other.
    /// </summary>
    public int BossFightButtonInteractable => mechanics.ChallengeBoss.Value && isBossButtonInteractable ? 1 : 0;

    /// <summary>
    /// The character is tested first, so no price is asked for without one and the answer is then
    /// 0.
    /// </summary>
    public int IsQuickBattleFree => playerService.State?.Character is not null && quickBattles.GetQuickBattlePrice().Quantity == 0 ? 1 : 0;

    /// <summary>
    /// Also 0 before a first battle has ended, since nothing has been lost yet.
    /// </summary>
    public int IsLastBattleLost => isLastBattleLost ? 1 : 0;

    /// <summary>
    /// The accepted names are the property names, case-sensitive, so renaming a property also
    /// changes the string that callers must use. A new number needs its own arm here to be found by
    /// name. An unknown name throws instead of passing for 0.
    /// </summary>
    public long this[string name] => name switch
    {
        nameof(CharacterLevel) => CharacterLevel,
        nameof(CharacterExperience) => CharacterExperience,
        nameof(GearCount) => GearCount,
        nameof(GearSlotsOccupiedCount) => GearSlotsOccupiedCount,
        nameof(GearSlotsCanBeEquippedCount) => GearSlotsCanBeEquippedCount,
        nameof(MainPlotStage) => MainPlotStage,
        nameof(CanDoAutoEquip) => CanDoAutoEquip,
        nameof(CanDoAutoEnhance) => CanDoAutoEnhance,
        nameof(CanDoAutoSmelt) => CanDoAutoSmelt,
        nameof(BossFightButtonInteractable) => BossFightButtonInteractable,
        nameof(IsQuickBattleFree) => IsQuickBattleFree,
        nameof(IsLastBattleLost) => IsLastBattleLost,
        _ => throw new KeyNotFoundException($"The character has no number '{name}'"),
    };

    public void Initialize()
    {
        messageHub.Subscribe(this);
        // Gives listeners a first occasion to read the numbers without waiting for a change.
        Announce();
    }

    public void Dispose() => messageHub.Unsubscribe(this);

    /// <summary>
    /// This handler and the plain ones below store nothing: the services hold the new values, and
    /// only the announcement is needed.
    /// </summary>
    public MessageAction OnMessageReceived(Message.State.CharacterLevelChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.CharacterExperienceChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.EquipmentsChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.MechanicsAvailabilityChange message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.EquipmentSlotsUpgraded message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.SkillsChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.State.QuickBattlePriceChanged message, bool consumed) => Announce();

    public MessageAction OnMessageReceived(Message.Ui.BossButtonStateChange message, bool consumed)
    {
        // Stored before announcing, so that a listener that reads the number during the
        // announcement gets the new state.
        isBossButtonInteractable = message.Interactable;
        return Announce();
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        // Every ended battle overwrites the flag, so a victory after a defeat brings it back to 0.
        // It too is set before the announcement.
        isLastBattleLost = !message.BattleInfo.MetaData.IsWon;
        return Announce();
    }

    /// <summary>
    /// Returns Ignored for the handlers to pass on as their own result.
    /// </summary>
    private MessageAction Announce()
    {
        messageHub.PublishMessage(new Message.State.CharacterStateStatsChanged());
        return MessageAction.Ignored;
    }
}
