/*
 * Works out a character's stats, power, best gear and slot upgrades from its state and the tables
 * of the model. Stats add up three sources: the bonuses of the slots, the row for class and level,
 * and the worn gear; the power score weighs those totals. The choices of gear start from the
 * backpack, which holds worn items too, and share one comparison for what is better. Upgrades are
 * only priced here: levels and currencies stay as they are, although asking for a slot may create
 * an empty one.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Where a character's numbers, and the one order of gear, are worked out. Beyond the end of a table its last row goes on.</summary>
public static class CharacterHelper
{
    private static readonly StatType[] Stats = Enum.GetValues<StatType>();
    private static readonly Comparer<EquipmentInventoryItem> GearOrder =
        Comparer<EquipmentInventoryItem>.Create(EquipmentInventoryItem.Compare);

    /// <summary>
    /// Adds the bonuses of the slots, the character's own value from the table and the values of
    /// the worn gear. A slot counts by its level even when it holds no item.
    /// </summary>
    public static int GetStat(StatType stat, CharacterState character, Model model)
    {
        var slots = character.EquipmentSlots.Sum(slot => (long)GetSlotBonusStatValue(character, model, slot.Key, slot.Value.Level, stat));
        var own = GetCharacterStatsEntry(character.ClassType(model), character.Level, model)?.GetStatValue(stat) ?? 0;
        return (int)(slots + own + character.GetEquipments().Sum(item => item.GetStatValue(model, stat)));
    }

    public static Dictionary<StatType, int> GetAllStats(CharacterState character, Model model) =>
        Stats.ToDictionary(stat => stat, stat => GetStat(stat, character, model));

    public static Dictionary<StatType, int> GetAllBaseStats(BaseStatsEntry entry) => Stats.ToDictionary(stat => stat, entry.GetStatValue);

    /// <summary>
    /// With rows at levels 1, 5 and 10, level 7 gets the row of 5, being 2 away against 3; level 3
    /// is as near to 1 as to 5 and gets whichever comes first.
    /// </summary>
    public static CharacterLevelStatsEntry? GetCharacterStatsEntry(CharacterClassEntry characterClass, int level, Model model) =>
        model.GetAll<CharacterLevelStatsEntry>().Where(row => row.ClassType == characterClass.Type).Nearest(level, row => row.Level);

    public static SlotStatsClassEntry? GetCharacterSlotStatsEntry(CharacterClassEntry characterClass, int level, Model model) =>
        model.GetAll<SlotStatsClassEntry>().Where(row => row.ClassType == characterClass.Type).Nearest(level, row => row.Level);

    /// <summary>The row of the level; in place of one that the table lacks, the first of the nearest. Null without any row.</summary>
    internal static T? Nearest<T>(this IEnumerable<T> rows, int level, Func<T, int> levelOf) where T : class =>
        rows.MinBy(row => Math.Abs((long)levelOf(row) - level));

    /// <summary>
    /// Each type of slot raises a single stat; one not named here, such as Accessory, raises
    /// Health.
    /// </summary>
    public static StatType GetSlotBonusStat(EquipmentSlotType slot) => slot switch
    {
        EquipmentSlotType.Weapon or EquipmentSlotType.Ride => StatType.Attack,
        EquipmentSlotType.Armor => StatType.Armor,
        _ => StatType.Health,
    };

    public static int GetSlotBonusValue(CharacterState character, Model model, EquipmentSlotType slot, int slotLevel) =>
        GetCharacterSlotStatsEntry(character.ClassType(model), slotLevel, model)?.GetBonus(slot) ?? 0;

    public static int GetSlotBonusStatValue(CharacterState character, Model model, EquipmentSlotType slot, int slotLevel, StatType stat) =>
        stat == GetSlotBonusStat(slot) ? GetSlotBonusValue(character, model, slot, slotLevel) : 0;

    public static long GetPowerScore(IReadOnlyDictionary<StatType, int> stats, StatPowersEntry weights) =>
        (long)stats.Sum(stat => weights.GetValue(stat.Key) * stat.Value);

    public static long GetPowerScore(CharacterState character, Model model) =>
        GetPowerScore(GetAllStats(character, model), model.StatPowers);

    /// <summary>
    /// For callers that know only the interface. CharacterState.Power comes back to the overload
    /// for CharacterState, not to this one; without that overload the two would call each other
    /// without end.
    /// </summary>
    public static long GetPowerScore(ITeamMemberBrief member, Model model) => member.Power(model);

    /// <summary>The gear of the character's class that it isn't wearing: by level, rarity and slot, then best first.</summary>
    public static IEnumerable<EquipmentInventoryItem> GetEquippableItems(CharacterState character, Model model) =>
        Wearable(character, model)
        .OrderByDescending(item => item.GetTemplateEntry(model).Level)
        .ThenByDescending(item => item.GetTemplateEntry(model).Rarity)
        .ThenByDescending(item => item.GetModelEntry(model).SlotType)
        .ThenByDescending(item => item, GearOrder);

    public static IEnumerable<EquipmentInventoryItem> GetEquippableItemsInSlot(
        CharacterState character, Model model, EquipmentSlotType slot) =>
        SortGears(Wearable(character, model).Where(item => item.GetModelEntry(model).SlotType == slot));

    /// <summary>Best first; equal items keep their order.</summary>
    public static IEnumerable<EquipmentInventoryItem> SortGears(IEnumerable<EquipmentInventoryItem> items) =>
        items.OrderDescending(GearOrder);

    /// <summary>
    /// One item for each slot type that the backpack has gear for; no group is empty, so First
    /// finds one. Worn items take part, as they stay in the backpack.
    /// </summary>
    public static IEnumerable<EquipmentInventoryItem> GetBestItems(CharacterState character, Model model) =>
        Gear(character).GroupBy(item => item.GetModelEntry(model).SlotType).Select(slot => SortGears(slot).First());

    public static EquipmentInventoryItem? GetBestItemInSlot(CharacterState character, Model model, EquipmentSlotType slot) =>
        SortGears(Gear(character).Where(item => item.GetModelEntry(model).SlotType == slot)).FirstOrDefault();

    /// <summary>
    /// Passes when the best item doesn't rank above the worn one, so an equal item in the backpack
    /// doesn't ask for a change.
    /// </summary>
    public static bool HasBestGearEquippedInSlot(CharacterState character, Model model, EquipmentSlotType slot) =>
        EquipmentInventoryItem.Compare(GetBestItemInSlot(character, model, slot), character.GetEquipment(slot)) <= 0;

    public static bool HasBestGearEquipped(CharacterState character, Model model) =>
        SlotHelper.Types.All(slot => HasBestGearEquippedInSlot(character, model, slot));

    /// <summary>Everything but what is worn and the best of each slot.</summary>
    public static IEnumerable<EquipmentInventoryItem> GetSmeltableItems(CharacterState character, Model model) =>
        Gear(character).Except(character.GetEquipments()).Except(GetBestItems(character, model));

    /// <summary>Of the slot's next step. Null at the last level that the table has, where the slot is fully upgraded.</summary>
    public static SlotUpgradeCostEntry? GetUpgradeCosts(EquipmentSlot slot, Model model) =>
        slot.Level < model.SlotUpgradeCosts.Count ? model.SlotUpgradeCosts.ElementAtOrDefault(slot.Level - 1) : null;

    public static bool CanEnhanceSlot(CharacterState character, Model model, EquipmentSlotType slotType, bool checkCost)
    {
        var slot = character.GetSlotState(slotType);
        if (slot.IsEmpty || slot.Level >= character.Level || GetUpgradeCosts(slot, model) is not { } costs)
            return false;
        if (!checkCost)
            return true;

        // The row names the rank that its level step needs. At that rank the next step is a level,
        // paid with soft currency; otherwise it is a rank, paid with dust.
        return slot.Rank == costs.Rank
            ? character.GetItemQuantity(model.Settings.SoftCurrencyItem.Id) >= costs.LevelCost
            : character.GetItemQuantity(model.Settings.DustItem.Id) >= costs.RankCost;
    }

    /// <summary>All slots, one after the other, as far as the character's level and means reach, and what that costs.</summary>
    public static AutoUpgradeItemSlotsReply GetUpgradesWithinReach(CharacterState character, Model model)
    {
        var bill = new AutoUpgradeItemSlotsReply();
        var coins = character.GetItemQuantity(model.Settings.SoftCurrencyItem.Id);
        var dust = character.GetItemQuantity(model.Settings.DustItem.Id);
        foreach (var (type, current) in character.EquipmentSlots)
        {
            // Steps are tried on a new slot object, so the character's own levels and ranks stay
            // untouched.
            var slot = new EquipmentSlot(current);
            // Costs are looked up anew after each step, since a new level moves on to the next
            // row: level 1 reads the first row, level 2 the second.
            while (slot.Level < character.Level && GetUpgradeCosts(slot, model) is { } costs)
            {
                // Compared with the running total of all slots, so earlier ones spend first. With
                // 100 coins and level steps of 40, 50 and 60, two are taken for 90, and the third,
                // which would make 150, ends this slot. A slot below the row's rank first buys
                // ranks with dust, in the branch below, and only then the level.
                if (slot.Rank == costs.Rank && coins >= bill.SoftCurrencyCost + costs.LevelCost)
                    (slot.Level, bill.SoftCurrencyCost) = (slot.Level + 1, bill.SoftCurrencyCost + costs.LevelCost);
                else if (slot.Rank < costs.Rank && dust >= bill.DustCost + costs.RankCost)
                    (slot.Rank, bill.DustCost) = (slot.Rank + 1, bill.DustCost + costs.RankCost);
                else
                    break;
            }

            // Slots that gain nothing are listed too, with the level and rank they have.
            bill.NewLevelsRanks.Add(
                new AutoUpgradeItemSlotsReply.Types.ItemSlotUpgrade { Slot = type.Convert(), NewLevel = slot.Level, NewRank = slot.Rank });
        }

        return bill;
    }

    /// <summary>
    /// Compares the reply with the character's present slots, so it must be asked before the
    /// upgrades are applied; afterwards nothing differs.
    /// </summary>
    public static EquipmentSlotType[] GetSlotsThatChange(CharacterState character, AutoUpgradeItemSlotsReply upgrades) =>
    [
        .. upgrades.NewLevelsRanks
            .Where(next => character.GetSlotState(next.Slot.Convert()) is var slot && (slot.Level, slot.Rank) != (next.NewLevel, next.NewRank))
            .Select(next => next.Slot.Convert()),
    ];

    /// <summary>
    /// Measured against the character's level, not the end of the cost table. True for a character
    /// without any slots.
    /// </summary>
    public static bool HasEquipmentSlotsMaxed(CharacterState character) =>
        character.EquipmentSlots.Values.All(slot => slot.Level >= character.Level);

    public static CharacterSummary GetCharacterSummary(CharacterState character) =>
        new(character.Id, character.Name, character.Gender, character.ClassTypeId, character.Level);

    /// <summary>
    /// A snapshot: stats and worn gear are taken now, and LastOnlineTime is the moment of the call
    /// whatever isOnline says.
    /// </summary>
    public static TeamMemberSummary WrapToTeamMemberSummary(
        CharacterState character, TeamState team, Model model, bool isBot, bool isOnline) =>
        new()
        {
            Id = character.Id,
            Name = character.Name,
            Gender = character.Gender,
            ClassTypeId = character.ClassTypeId,
            Level = character.Level,
            IsPlayerCharacter = !isBot,
            IsBot = isBot,
            IsOnline = isOnline,
            LastOnlineTime = Clock.UtcNow,
            Stats = GetAllStats(character, model),
            Equipments = [.. character.GetInventorySlots()],
            StageId = team.StageId,
        };

    private static IEnumerable<EquipmentInventoryItem> Gear(CharacterState character) =>
        character.Backpack.Items.OfType<EquipmentInventoryItem>();

    private static IEnumerable<EquipmentInventoryItem> Wearable(CharacterState character, Model model) =>
        Gear(character).Where(item => item.GetModelEntry(model).ClassType == character.ClassTypeRaw).Except(character.GetEquipments());
}
