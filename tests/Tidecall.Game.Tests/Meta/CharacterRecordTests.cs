/*
 * Checks the character record and the rules computed from it, with no session or server. The first
 * tests read and write JSON, including odd and null input; the others cover rewards, stats, gear
 * order, slot upgrades and the team summary. They share the built-in model and the hero field, and
 * Give puts gear into that hero's backpack, from where CharacterHelper picks it up. xUnit creates
 * the class anew for each test case, so changes to the hero do not leak from one to the next.
 */
using System.Text.Json;
using Tidecall.Battle;
using Tidecall.Content.Combat;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class CharacterRecordTests
{
    private readonly JsonParserService json = new();
    private readonly CharacterState hero = CharacterState.CreateNew("c1", "p1", "Ann", Gender.Female, ClassType.Dps1, Model);

    private static Model Model => BuiltInModel.Instance;

    [Fact]
    public void ReadsTheServersFormAndWritesItBack()
    {
        // The input mixes forms the reader has to accept: a capitalised key, a time given as a
        // string, slots keyed by name or by number, a type that is not the first property, and an
        // unknown member.
        var state = json.DeserializeObject<CharacterState>("""
            {"id":"c1","ClassType":1,"level":3,"unknown":[],"lastQuickBattleTime":"86400000",
             "equipmentSlots":{"weapon":{"level":2,"itemId":"e1"},"3":{"itemId":"lost"}},"skillSlots":[{"itemId":"s1"}],
             "backpack":{"items":[
               {"id":"e1","type":"EquipmentItem","modelId":"m","templateId":"t","primary":12,"gearScore":30},
               {"type":"SkillItem","id":"s1","level":2},{"type":"stackable","modelId":"coin","quantity":500}],
              "bufferedRewards":[{"id":"r","rewardContext":{"source":2,"sessionId":"s"},"consumedCost":true,
                "rewardActions":[{"type":"AddItemsAction","itemsToAdd":[{"type":"stackable","modelId":"coin","quantity":1}]}]}]}}
            """);
        // Deserialising knows nothing of the model, so it is handed over here before the reads
        // below.
        state.OnParsed(Model);

        // 86400000 milliseconds are one day, which puts the time at 2 January 1970.
        Assert.Equal(("class_shellguard", new DateTime(1970, 1, 2)), (state.ClassTypeId, state.LastQuickBattleTime));
        Assert.Equal(12, Assert.Single(state.GetEquipments()).PrimaryStatValue);
        Assert.Equal((2, 500), (state.SkillSlots[0].Skill!.Level, state.GetItemQuantity("coin")));
        // Key "3" is the ride slot. Its id matches nothing in the backpack and is still kept as it
        // came.
        Assert.Equal("lost", state.GetSlotState(EquipmentSlotType.Ride).ItemId);
        Assert.True(state.Backpack.Rewards is
            [{ ConsumedCost: true, RewardContext.SessionId: "s", RewardActions: [AddItemsAction { ItemsToAdd.Count: 1 }] }]);

        var written = json.SerializeObject(state);
        // Writing uses one fixed form whatever was read: slot names, camel case, a plain number
        // for the time, and a rank of 0 where none was given.
        Assert.Contains("""weapon":{"level":2,"rank":0,"itemId":"e1"}""", written);
        Assert.Contains("\"classType\":1,", written);
        Assert.Contains("\"lastQuickBattleTime\":86400000,", written);
        Assert.Equal(written, json.SerializeObject(json.DeserializeObject<CharacterState>(written)));
    }

    /// <summary>
    /// Assert.Throws accepts only this exact exception type, so a null time or a null document must
    /// not surface as some other error.
    /// </summary>
    [Theory]
    [InlineData("""{"lastQuickBattleTime":-1}""")]
    [InlineData("""{"lastQuickBattleTime":null}""")]
    [InlineData("null")]
    public void RefusesWhatIsNoCharacter(string text) => Assert.Throws<JsonException>(() => json.DeserializeObject<CharacterState>(text));

    /// <summary>
    /// Unlike the time above, these members may be null: the collections stay empty instead of
    /// becoming null, so callers can count them unchecked.
    /// </summary>
    [Theory]
    [InlineData("""{"skillSlots":null,"backpack":null,"name":null}""")]
    [InlineData("""{"equipmentSlots":null,"backpack":{"items":null,"bufferedRewards":null}}""")]
    public void NullLeavesWhatTheCharacterBeginsWith(string text)
    {
        var state = json.DeserializeObject<CharacterState>(text);
        Assert.Equal((0, 0, 0, ""), (state.SkillSlots.Count, state.Backpack.Items.Count, state.Backpack.Rewards.Count, state.Name));
    }

    [Fact]
    public void RewardsApplyOnceAndQuantitiesStopAtZeroAndAtTheLargestNumber()
    {
        var spear = Give("toothpick", 1, "common", score: 1);
        var inventory = InventorySystem.Holding([new StackableInventoryItem("coin", 4), spear]);
        // Costs and gains beyond the limits: 4 coins less 10 end at 0, not -6, and the shortage
        // does not hold back the gain; dust at long.MaxValue plus 3 stays there instead of
        // wrapping round.
        var reward = new RewardData
        {
            CostActions = [new RemoveItemsAction([new StackableInventoryItem("coin", 10), new StackableInventoryItem("never", 1)])],
            RewardActions =
            [
                new AddItemsAction([new StackableInventoryItem("dust", long.MaxValue), new StackableInventoryItem("dust", 3)]),
            ],
        };
        var rewards = new RewardSystem(inventory);

        rewards.AddRewards([reward, reward]);
        rewards.ConsumeAllRewards();

        Assert.Empty(rewards.Rewards);
        // The emptied coin stack stays in the list with 0, while "never", which was not owned,
        // gets no entry.
        Assert.Equal([spear, new StackableInventoryItem("coin", 0), new StackableInventoryItem("dust", long.MaxValue)], inventory.GetAll());
    }

    [Fact]
    public void StatsAddUpClassSlotsAndGear()
    {
        var weapon = hero.GetSlotState(EquipmentSlotType.Weapon);
        weapon.Equip(Give("toothpick", 1, "common", score: 1, primary: 7));
        (hero.Level, weapon.Level) = (2, 2);

        // The 7 is the item's primary value; the other two parts come from the class at level 2
        // and the slot at level 2.
        Assert.Equal(48 + 1 + 7, CharacterHelper.GetStat(StatType.Attack, hero, Model));
        Assert.Equal(2, CharacterHelper.GetPowerScore(new Dictionary<StatType, int> { [StatType.Health] = 14 }, Model.StatPowers));

        hero.Level = HeroClass.MaxLevel;
        var top = CharacterHelper.GetStat(StatType.Attack, hero, Model);
        // A level above MaxLevel counts as MaxLevel for stats, so 999 gives the same attack.
        hero.Level = 999;
        Assert.Equal(top, CharacterHelper.GetStat(StatType.Attack, hero, Model));
    }

    [Fact]
    public void OrdersGearAndSparesTheWornAndTheBest()
    {
        var worn = Give("toothpick", 1, "common", score: 1);
        var weaker = Give("toothpick", 1, "legendary", score: 9, primary: 1);
        var stronger = Give("toothpick", 1, "legendary", score: 9, primary: 2);
        var higher = Give("toothpick", 4, "common", score: 2);
        var ride = Give("reef_skiff", 4, "common", score: 1);
        var foreign = Give("door_knocker", 1, "common", score: 50);
        hero.GetSlotState(EquipmentSlotType.Weapon).Equip(worn);

        // The worn spear and the foreign item are missing. Across slots the level 4 gear leads,
        // even though its score is lower.
        Assert.Equal([ride, higher, stronger, weaker], CharacterHelper.GetEquippableItems(hero, Model));
        // Within one slot the score decides, 9 before 2, and the primary value parts the two that
        // tie at 9.
        Assert.Equal([stronger, weaker, higher], CharacterHelper.GetEquippableItemsInSlot(hero, Model, EquipmentSlotType.Weapon));
        Assert.Equal([foreign, ride], CharacterHelper.GetBestItems(hero, Model));
        // Worst first, so this is the order above reversed. The worn item and both best items are
        // spared, even the foreign one this hero cannot equip.
        Assert.Equal([weaker, stronger, higher], CharacterHelper.GetSmeltableItems(hero, Model));
        // One answer for each slot in the order of SlotHelper.Types. The middle two wear nothing
        // but pass, because the backpack has nothing this hero could put there.
        Assert.Equal([false, true, true, false],
            SlotHelper.Types.Select(slot => CharacterHelper.HasBestGearEquippedInSlot(hero, Model, slot)));
    }

    /// <summary>
    /// A slot may rise only while its level is below the hero's: 1 of 2 may, 2 of 2 may not. At 5
    /// of 9 the level allows it but the hero cannot pay.
    /// </summary>
    [Theory]
    [InlineData(1, 2, true, true)]
    [InlineData(2, 2, false, false)]
    [InlineData(5, 9, true, false)]
    public void ASlotIsEnhancedUpToTheHerosLevelAndMeans(int slotLevel, int heroLevel, bool possible, bool affordable)
    {
        var slot = hero.GetSlotState(EquipmentSlotType.Weapon);
        slot.Equip(Give("toothpick", 1, "common", score: 1));
        (slot.Level, slot.Rank, hero.Level) = (slotLevel, 1, heroLevel);

        Assert.Equal(possible, CharacterHelper.CanEnhanceSlot(hero, Model, EquipmentSlotType.Weapon, checkCost: false));
        Assert.Equal(affordable, CharacterHelper.CanEnhanceSlot(hero, Model, EquipmentSlotType.Weapon, checkCost: true));
        // The ride slot is empty, and an empty slot cannot be enhanced even when cost is ignored.
        Assert.False(CharacterHelper.CanEnhanceSlot(hero, Model, EquipmentSlotType.Ride, checkCost: false));
    }

    [Fact]
    public void ATeamTravelsWithThePlayerFirst()
    {
        var own = new TeamMemberSummary
        {
            Id = "me", ClassTypeId = hero.ClassTypeId, Level = 2, IsBot = true, LastOnlineTime = DateTime.UnixEpoch.AddMilliseconds(1234),
            Stats = { [StatType.Attack] = 5 },
            Equipments = [new(Give("toothpick", 1, "rare", score: 3), EquipmentSlotType.Weapon), new(null, EquipmentSlotType.Ride)],
        };
        // The player is second in the reply and is not the leader, so coming first in the parsed
        // team can only be due to the id passed to Parse.
        var reply = new GetTeamReply { Characters = { new Proto.CharacterSummary { Id = "a" }, own.Convert(Model) }, LeaderId = "a" };

        var team = reply.Parse(() => "me", Model);

        // Parse sets this mark on the player's own entry, so it is set by hand here before the two
        // are compared as JSON.
        own.IsPlayerCharacter = true;
        Assert.Equal(json.SerializeObject(own), json.SerializeObject(team.Characters[0]));
        Assert.Equal("a", team.Leader!.Id);
        Assert.True(team.Characters[0].ConvertToBrief(Model) is { Fake: true, Power: 10 });
        // A reply without a player id parses to null instead of an empty player.
        Assert.Null(new GetPlayerReply().Parse(Model));
        // Values outside the known ones fall back to Common and None instead of throwing.
        Assert.Equal((EquipmentRarity.Common, EquipmentSlotType.None), (((ItemRarity)9).Convert(), ItemSlot.Unspecified.Convert()));
    }

    /// <summary>
    /// The id comes from the backpack count, so ids stay distinct as long as nothing is removed.
    /// The template id is put together from the arguments, for example gear_toothpick_1_common, and
    /// has to name gear in the model wherever a rule looks it up.
    /// </summary>
    private EquipmentInventoryItem Give(string key, int level, string rarity, int score, int primary = 0)
    {
        var item = new EquipmentInventoryItem(
            $"e{hero.Backpack.Items.Count}", $"item_{key}", $"gear_{key}_{level}_{rarity}", primary, 0, 0, 0, score);
        hero.Backpack.Items.Add(item);
        return item;
    }
}
