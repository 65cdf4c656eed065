using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>
/// Equips, smelts and enhances gear. An operation that a screen animates keeps <see cref="AnimationLock"/> after it has succeeded:
/// that screen calls <see cref="FinishAnimationLock"/>.
/// </summary>
public sealed partial class EquipmentService(
    StateServiceContext context,
    InventoryService inventoryService,
    CompositeBlocker blocker,
    RedDotService redDotService,
    MechanicsAvailabilityService mechanics)
    : BaseStateService(context)
{
    public const string PropertyAutoSmelt = "qb_autoSmeltAlways";

    private const float SecondsToBeginAnimation = 0.5f;

    /// <summary>What the server knows to be worn, in each slot that shows something else because its answer isn't there yet.</summary>
    private readonly Dictionary<EquipmentSlotType, EquipmentInventoryItem?> worn = [];

    /// <summary>The operation whose result no screen has begun to show.</summary>
    private object? awaitingScreen;

    public Lock AnimationLock { get; } = new();

    public bool ShouldAutoSmelt => Storage.GetBool(PropertyAutoSmelt);

    public bool ShouldAskForAutoSmelt => !ShouldAutoSmelt;

    public void SetShouldAutoSmelt(bool always) => Storage.SetBool(PropertyAutoSmelt, always);

    /// <summary>The item is worn at once, unless the server refuses.</summary>
    public Task EquipItem(EquipmentInventoryItem item, bool useLocks)
    {
        return useLocks ? Animated(Run) : Run();

        async Task<bool> Run()
        {
            var type = item.GetModelEntry(Model).SlotType;
            var slot = Character.GetSlotState(type);
            worn.TryAdd(type, slot.Item);
            var gain = PowerGainOf(() => Equip(item));
            var isAccepted = await Request<EquipItemReply>(new EquipItemRequest { ItemId = item.UniqueId }) is not null;
            if (isAccepted)
                worn[type] = item;
            else if (slot.Item == item && worn.TryGetValue(type, out var former))
                slot.Equip(former);
            if (worn.TryGetValue(type, out var known) && known == slot.Item)
                worn.Remove(type);

            if (isAccepted)
                MessageHub.PublishMessage(new Message.State.EquipmentsChanged([item], gain));
            else
                ForgetCounts();
            return isAccepted;
        }
    }

    public Task AutoEquipItems() => Animated(async () =>
    {
        if (await Request<AutoEquipItemsReply>(new AutoEquipItemsRequest()) is not { } reply)
            return false;
        var items = reply.ItemIds.Select(UniqueItems.Get).OfType<EquipmentInventoryItem>().ToArray();
        MessageHub.PublishMessage(new Message.State.EquipmentsChanged(items, PowerGainOf(() => items.ForEach(Equip))));
        return true;
    });

    public Task SmeltItem(EquipmentInventoryItem item) => Smelt(new SmeltRequest { EquipmentIds = { item.UniqueId } });

    public Task AutoSmeltItems() => Smelt(new AutoSmeltRequest());

    public async Task<bool> UpgradeEquipmentSlot(EquipmentSlotType slot)
    {
        // A requestor of its own: the service itself may be holding the blocker for an animation.
        using var hold = blocker.DoLock(new object());
        var reply = await Request<UpgradeItemSlotReply>(new UpgradeItemSlotRequest { Slot = slot.Convert() });
        if (reply is not { NewLevel: > 0 })
            return false;
        var gain = PowerGainOf(() => SetSlot(slot, reply.NewLevel, reply.NewRank));
        FinishUpgrade([slot], gain, reply.SoftCurrencyCost, reply.DustCost);
        return true;
    }

    public Task AutoUpgradeEquipmentSlots() => Animated(async () =>
    {
        if (await Request<AutoUpgradeItemSlotsReply>(new AutoUpgradeItemSlotsRequest()) is not { } reply)
            return false;
        var enhanced = CharacterHelper.GetSlotsThatChange(Character, reply);
        var gain = PowerGainOf(() =>
            reply.NewLevelsRanks.ForEach(upgrade => SetSlot(upgrade.Slot.Convert(), upgrade.NewLevel, upgrade.NewRank)));
        FinishUpgrade(enhanced, gain, reply.SoftCurrencyCost, reply.DustCost);
        return true;
    });

    public void FinishAnimationLock() => ToggleAnimationLock(false);

    /// <summary>Also when the animation fails; but not once the session has ended.</summary>
    public async Task FinishAnimationLockAfter(Func<CancellationToken, Task> animation)
    {
        var token = Token;
        awaitingScreen = null;
        try
        {
            await animation(token);
        }
        finally
        {
            if (!token.IsCancellationRequested)
                FinishAnimationLock();
        }
    }

    private void ToggleAnimationLock(bool locked)
    {
        AnimationLock.ToggleLock(this, locked);
        blocker.ToggleLock(this, locked);
    }

    private async Task Animated(Func<Task<bool>> operation)
    {
        if (AnimationLock.Locked)
            return;
        ToggleAnimationLock(true);
        var succeeded = false;
        try
        {
            awaitingScreen = operation;
            succeeded = await operation();
            if (succeeded)
                FinishIfNobodyAnimates(operation).Forget();
        }
        finally
        {
            if (!succeeded)
                FinishAnimationLock();
        }
    }

    // The page that would animate may have been left, or not have arrived yet, and then input would stay blocked for good.
    private async Task FinishIfNobodyAnimates(object operation)
    {
        await Wait.Seconds(SecondsToBeginAnimation, Token);
        if (awaitingScreen == operation)
            FinishAnimationLock();
    }

    // The rewards service hears the same reply, and takes the gear and gives the dust.
    private Task Smelt(IMessage request) => Animated(async () =>
    {
        if (await Request<BufferedRewardReply>(request) is not { } reply)
            return false;
        ScheduleRedDotUpdate();
        return Json.TryDeserializeObject<RewardData>(reply.JsonReward, out _);
    });

    private void Equip(EquipmentInventoryItem item)
    {
        Character.GetSlotState(item.GetModelEntry(Model).SlotType).Equip(item);
        ForgetCounts();
    }

    private void SetSlot(EquipmentSlotType type, int level, int rank)
    {
        var slot = Character.GetSlotState(type);
        (slot.Level, slot.Rank) = (level, rank);
    }

    private void FinishUpgrade(EquipmentSlotType[] slots, long powerGain, long softCurrency, long dust)
    {
        inventoryService.RemoveItem(Model.Settings.SoftCurrencyItem.ToInventoryItem(softCurrency));
        inventoryService.RemoveItem(Model.Settings.DustItem.ToInventoryItem(dust));
        MessageHub.PublishMessage(new Message.State.EquipmentSlotsUpgraded(powerGain, slots));
        ScheduleRedDotUpdate();
    }

    private long PowerGainOf(Action change)
    {
        var before = Character.Power(Model);
        change();
        return Character.Power(Model) - before;
    }
}
