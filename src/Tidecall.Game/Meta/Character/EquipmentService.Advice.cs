/*
 * Works out what could be done with the gear and offers it as counts, as conditions for the two
 * automatic buttons and as red dots. Three counts are kept until an InventoryChanged or
 * EquipmentsChanged message, or OnReady, clears them; the same step schedules the event that
 * announces a change of the red dots. The dots themselves are worked out on each request from the
 * active character and the mechanics that are switched on. Initialize has to run before changes
 * can be announced, and Dispose undoes its registrations.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

// What the player could do with the gear: counts for unlocks and tutorials, the automatic buttons, and the red dots.
public sealed partial class EquipmentService : IInitializable, IDisposable, IRedDotSender,
    IMessageReceiver<Message.State.InventoryChanged>, IMessageReceiver<Message.State.EquipmentsChanged>
{
    private const int HubPriority = 1000;

    private static readonly TimeSpan RedDotDelay = TimeSpan.FromMilliseconds(10);

    /// <summary>
    /// Which slot a category watches, and what for: true asks whether the slot can be enhanced,
    /// false whether better gear is at hand. The keys are also the categories registered with the
    /// red dot service.
    /// </summary>
    private static readonly Dictionary<RedDotCategory, (EquipmentSlotType Slot, bool IsEnhance)> RedDots = new()
    {
        [RedDotCategory.EquipGear_Weapon] = (EquipmentSlotType.Weapon, false),
        [RedDotCategory.EquipGear_Armor] = (EquipmentSlotType.Armor, false),
        [RedDotCategory.EquipGear_Accessory] = (EquipmentSlotType.Accessory, false),
        [RedDotCategory.EquipGear_Ride] = (EquipmentSlotType.Ride, false),
        [RedDotCategory.Enhance_Weapon] = (EquipmentSlotType.Weapon, true),
        [RedDotCategory.Enhance_Armor] = (EquipmentSlotType.Armor, true),
        [RedDotCategory.Enhance_Accessory] = (EquipmentSlotType.Accessory, true),
        [RedDotCategory.Enhance_Ride] = (EquipmentSlotType.Ride, true),
    };

    private DelayedAction? redDotUpdate;
    /// <summary>
    /// Null means not counted yet, so a count of 0 is kept like any other.
    /// </summary>
    private int? gearCount, occupiedSlotsCount, canBeEquippedSlotsCount;

    public event Action? OnRedDotNotificationUpdateOccurred;

    /// <summary>Worn gear counts too: it stays in the inventory.</summary>
    public int GearInBackpackCount => gearCount ??= UniqueItems.AllItems.Count(item => item.Model(Model) is EquipmentItemEntry);

    public int OccupiedGearSlotsCount => occupiedSlotsCount ??= Character.GetEquipments().Count();

    /// <summary>
    /// Counts slots that are empty though the backpack has gear of their type.
    /// </summary>
    public int GearCanBeEquippedSlotsCount => canBeEquippedSlotsCount ??=
        Character.GetInventorySlots().Count(slot => slot.InventoryItem is null && GetGearInBackpack(slot.EquipmentSlot).Count > 0);

    public bool ShouldHaveAutoEquip =>
        mechanics.CharacterPage.Value && mechanics.QuickEquip.Value && !CharacterHelper.HasBestGearEquipped(Character, Model);

    public bool ShouldHaveAutoEnhance =>
        mechanics.CharacterPage.Value && mechanics.Enhance.Value && mechanics.QuickEnhance.Value && CanUpgradeAnyEquipmentSlot;

    public bool CanUpgradeAnyEquipmentSlot => SlotHelper.Types.Any(CanEnhance);

    private UniqueInventoryItemModule UniqueItems => inventoryService.GetModule<UniqueInventoryItemModule>()!;

    public void Initialize()
    {
        // Made before the subscription, so that the first message finds it.
        redDotUpdate = new DelayedAction(() => OnRedDotNotificationUpdateOccurred?.Invoke(), RedDotDelay, TimeBase.Real, Token);
        MessageHub.Subscribe(this, HubPriority);
        redDotService.RegisterSender(this, RedDots.Keys);
    }

    public void Dispose()
    {
        MessageHub.Unsubscribe(this);
        redDotService.UnregisterSender(this);
        AnimationLock.Clear();
    }

    public override void OnReady()
    {
        base.OnReady();
        // Drops counts that were taken from an earlier state.
        HandleGearChanged();
    }

    public List<UniqueInventoryItem> GetGearInBackpack(EquipmentSlotType slot) =>
        [.. UniqueItems.AllItems.Where(item => item.Model(Model) is EquipmentItemEntry entry && entry.SlotType == slot)];

    /// <summary>
    /// False for an item that is worn or belongs to another class, since only gear that could be
    /// put on is searched.
    /// </summary>
    public bool HasItem(EquipmentInventoryItem item) => CharacterHelper.GetEquippableItems(Character, Model).Contains(item);

    public int GetNumberOfRedDotNotifications(RedDotCategory category)
    {
        // HasCharacter comes first, as the checks below read Character.
        if (!HasCharacter || !mechanics.CharacterPage.Value || !RedDots.TryGetValue(category, out var dot))
            return 0;
        var isLit = dot.IsEnhance
            ? mechanics.Enhance.Value && CanEnhance(dot.Slot)
            : !CharacterHelper.HasBestGearEquippedInSlot(Character, Model, dot.Slot);
        return isLit ? 1 : 0;
    }

    public MessageAction OnMessageReceived(Message.State.InventoryChanged message, bool consumed) => HandleGearChanged();

    public MessageAction OnMessageReceived(Message.State.EquipmentsChanged message, bool consumed) => HandleGearChanged();

    private MessageAction HandleGearChanged()
    {
        // Cleared before the update is scheduled, so that whoever answers it counts anew.
        ForgetCounts();
        ScheduleRedDotUpdate();
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Checks the cost too, so a slot whose next step can't be paid for lights no dot.
    /// </summary>
    private bool CanEnhance(EquipmentSlotType slot) => CharacterHelper.CanEnhanceSlot(Character, Model, slot, checkCost: true);

    private void ForgetCounts() => gearCount = occupiedSlotsCount = canBeEquippedSlotsCount = null;

    private void ScheduleRedDotUpdate() => redDotUpdate?.Schedule();
}
