/*
 * Changes what characters own, by rewards, equipping, smelting and slot upgrades. Gains take two
 * steps: GenerateReward leaves a reward pending, and ProcessReward applies it and then raises the
 * character's level. HandleRewardResponse takes the second step at once, or leaves it to a later
 * RedeemRewardRequest. Prices go straight through Charge. Both ways end in ChangeBackpack, which
 * replaces the list of items.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Answers the requests about items, and makes and applies rewards for the other handlers too.</summary>
public sealed class MockInventoryHandler(MockItemsFactoryService itemsFactory, MockEquipItemFactory equipItemFactory) : MockRequestHandler,
    IMockRequestHandler<AddTestItemRequest>, IMockRequestHandler<GenerateTestItemsRequest>, IMockRequestHandler<RedeemRewardRequest>,
    IMockRequestHandler<EquipItemRequest>, IMockRequestHandler<AutoEquipItemsRequest>,
    IMockRequestHandler<SmeltRequest>, IMockRequestHandler<AutoSmeltRequest>,
    IMockRequestHandler<UpgradeItemSlotRequest>, IMockRequestHandler<AutoUpgradeItemSlotsRequest>
{
    private const int TestItemLevelSpread = 4;

    private string Coins => Model.Settings.SoftCurrencyItem.Id;
    private string Dust => Model.Settings.DustItem.Id;
    /// <summary>
    /// Looked up anew at each use, because ChangeBackpack puts another list in place of the old
    /// one.
    /// </summary>
    private IEnumerable<EquipmentInventoryItem> Gear => Character.Backpack.Items.OfType<EquipmentInventoryItem>();

    /// <summary>Leaves a reward pending on the hero, or else on the active one.</summary>
    public RewardData GenerateReward(
        RewardSource source,
        IEnumerable<BaseInventoryItem> toAdd,
        IEnumerable<BaseInventoryItem>? toRemove = null,
        CharacterState? hero = null)
    {
        // The spreads copy both sequences now, so a lazy query is not run again later over a
        // changed backpack.
        var reward = new RewardData
        {
            Id = MockIds.New(),
            RewardContext = new RewardData.Context(source, MockIds.New()),
            RewardActions = [new AddItemsAction([.. toAdd])],
            CostActions = toRemove is null ? [] : [new RemoveItemsAction([.. toRemove])],
        };
        (hero ?? Character).Backpack.Rewards.Add(reward);
        return reward;
    }

    /// <summary>A reward whose weak finds are melted down already. What the hero owns stays as it is.</summary>
    public RewardData GenerateSmeltedReward(RewardSource source, IReadOnlyList<BaseInventoryItem> finds)
    {
        // Finds are measured against the hero's best item in the slot, not against one another: of
        // two finds that both beat it, both are kept.
        var weak = finds.OfType<EquipmentInventoryItem>().Where(IsWeak).ToList();
        return GenerateReward(source, weak.Count == 0 ? finds : [.. finds.Except(weak), DustOf(weak)]);

        // An equal find counts as weak too, as it brings no gain.
        bool IsWeak(EquipmentInventoryItem find) =>
            find.Compare(CharacterHelper.GetBestItemInSlot(Character, Model, find.GetModelEntry(Model).SlotType)) <= 0;
    }

    /// <summary>Applies a pending reward. Returns its JSON from before that: the client skips what is marked as consumed.</summary>
    public string ProcessReward(RewardData reward)
    {
        var json = Json.SerializeObject(reward);
        // Taken off the pending ones first, so that a second redeem request for the same id finds
        // nothing to apply.
        Character.Backpack.Rewards.Remove(reward);
        ChangeBackpack(reward.Consume);
        // Has to follow the change of the backpack, because experience is an item in there.
        UpdateCharacterLevel();
        return json;
    }

    /// <summary>A buffered reward stays pending until the client redeems it.</summary>
    public BufferedRewardReply HandleRewardResponse(RewardData reward, bool usingBuffer = false) =>
        new() { JsonReward = usingBuffer ? Json.SerializeObject(reward) : ProcessReward(reward), UsingBuffer = usingBuffer };

    /// <summary>Takes goods from the active character, as far as it has them.</summary>
    public void Charge(string modelId, long price) => ChangeBackpack(items => items.RemoveItem(new StackableInventoryItem(modelId, price)));

    public IMessage Handle(AddTestItemRequest request) =>
        HandleRewardResponse(
            GenerateReward(RewardSource.Cheat, itemsFactory.Create(request.FakeModelId, request.Quantity)), request.UsingBuffer);

    public IMessage Handle(GenerateTestItemsRequest request)
    {
        // Holds when the request names no levels: a character of level 10 gets gear from level 6
        // up, one of level 3 from level 1.
        var lowestLevel = Math.Max(1, Character.Level - TestItemLevelSpread);
        // An empty list of levels, slots or rarities does not narrow the choice, but gear of
        // another class stays out in any case.
        var options = Model.GetAll<EquipmentStatEntry>().Where(row =>
            row.EquipmentItem.ClassType == Character.ClassTypeRaw
            && (request.Levels.Count == 0 ? row.Level >= lowestLevel : request.Levels.Contains(row.Level))
            && (request.Slots.Count == 0 || request.Slots.Contains(row.EquipmentItem.SlotType.Convert()))
            && (request.Rarities.Count == 0 || request.Rarities.Contains(row.Rarity.Convert())));
        return HandleRewardResponse(GenerateReward(RewardSource.Smelt, equipItemFactory.Create([.. options], request.Count)));
    }

    public IMessage Handle(RedeemRewardRequest request)
    {
        // An id that is unknown or redeemed already is no error: the reply is the same, and
        // nothing changes.
        if (Character.Backpack.Rewards.Find(reward => reward.Id == request.RewardId) is { } pending)
            ProcessReward(pending);
        return new RedeemRewardReply();
    }

    public IMessage Handle(EquipItemRequest request)
    {
        if (Gear.FirstOrDefault(item => item.UniqueId == request.ItemId) is not { } item)
            return InvalidArgument($"Item with id {request.ItemId} not present in the inventory!");
        if (Model.GetOrDefault<EquipmentStatEntry>(item.TemplateId) is not { } template)
            return InvalidArgument($"Item with model id {item.ModelId} not present in the model!");

        Character.GetSlotState(template.EquipmentItem.SlotType).Equip(item);
        return new EquipItemReply();
    }

    public IMessage Handle(AutoEquipItemsRequest request)
    {
        // The list is fixed before the loop equips anything. A lazy query would run a second time
        // for the reply, when the slots have changed.
        var better = CharacterHelper.GetBestItems(Character, Model).Except(Character.GetEquipments()).ToList();
        foreach (var item in better)
            Character.GetSlotState(item.GetModelEntry(Model).SlotType).Equip(item);
        return new AutoEquipItemsReply { ItemIds = { better.Select(item => item.UniqueId) } };
    }

    public IMessage Handle(SmeltRequest request) => Smelt([.. Gear.Where(item => request.EquipmentIds.Contains(item.UniqueId))]);

    public IMessage Handle(AutoSmeltRequest request) => Smelt([.. CharacterHelper.GetSmeltableItems(Character, Model)]);

    /// <summary>One step, which neither the character's level nor its means limit.</summary>
    public IMessage Handle(UpgradeItemSlotRequest request)
    {
        var slot = Character.GetSlotState(request.Slot.Convert());
        if (CharacterHelper.GetUpgradeCosts(slot, Model) is not { } costs)
            return InvalidArgument($"The slot {request.Slot} is fully upgraded");

        var reply = new UpgradeItemSlotReply();
        // If the costs name the slot's present rank, the step is a level, paid in coins. Otherwise
        // it is a rank, paid in dust, and the level stays: a slot at level 10 and rank 1 with
        // costs for rank 2 ends at level 10 and rank 2.
        if (slot.Rank == costs.Rank)
            (slot.Level, reply.SoftCurrencyCost) = (slot.Level + 1, costs.LevelCost);
        else
            (slot.Rank, reply.DustCost) = (costs.Rank, costs.RankCost);

        (reply.NewLevel, reply.NewRank) = (slot.Level, slot.Rank);
        // One of the two costs was set above; the other is still 0.
        Charge(Coins, reply.SoftCurrencyCost);
        Charge(Dust, reply.DustCost);
        return reply;
    }

    public IMessage Handle(AutoUpgradeItemSlotsRequest request)
    {
        // The helper's result serves both as the plan to carry out and as the answer to the
        // client. It names the levels and ranks to reach, not steps to add.
        var reply = CharacterHelper.GetUpgradesWithinReach(Character, Model);
        foreach (var upgrade in reply.NewLevelsRanks)
        {
            var slot = Character.GetSlotState(upgrade.Slot.Convert());
            (slot.Level, slot.Rank) = (upgrade.NewLevel, upgrade.NewRank);
        }

        Charge(Coins, reply.SoftCurrencyCost);
        Charge(Dust, reply.DustCost);
        return reply;
    }

    /// <summary>
    /// The smelted items are the reward's cost and the dust is its gain, so a single ProcessReward
    /// applies both.
    /// </summary>
    private BufferedRewardReply Smelt(List<EquipmentInventoryItem> items) =>
        HandleRewardResponse(GenerateReward(RewardSource.Smelt, [DustOf(items)], items));

    private StackableInventoryItem DustOf(List<EquipmentInventoryItem> items) =>
        new(Dust, items.Sum(item => item.GetTemplateEntry(Model).Dust));

    private void ChangeBackpack(Action<IInventorySystem> change)
    {
        // The change works on an inventory built from the items, and its result takes effect when
        // the list is assigned back. If the change throws, that assignment is not reached.
        var inventory = InventorySystem.Holding(Character.Backpack.Items);
        change(inventory);
        Character.Backpack.Items = [.. inventory.GetAll()];
    }

    /// <summary>Raises it only: levels may have become dearer since it was reached.</summary>
    private void UpdateCharacterLevel()
    {
        var experience = Character.GetItemQuantity(Model.Settings.ExperienceItem.Id);
        var levels = Model.CharacterLevelsSorted;
        // An entry's threshold opens the level of the entry after it, and the whole experience
        // owned is compared, not a remainder. With thresholds of 100 and 300, an experience of 150
        // passes the first and stops at the second, which gives the second entry's level. The last
        // entry's threshold is not tested, as no level follows it.
        for (var i = 0; i + 1 < levels.Count && experience >= levels[i].NeededExpForNextLevel; i++)
            Character.Level = Math.Max(Character.Level, levels[i + 1].Level);
    }
}
