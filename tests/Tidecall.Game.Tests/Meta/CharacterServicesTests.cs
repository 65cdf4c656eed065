/*
 * Tests the client's character, gear, skill, statistics and mechanics services against a server
 * whose replies each test scripts. A test first changes Stored or sets answers, because loading
 * already uses them, then calls Play and acts through the services or pushes rewards. It then lets
 * frames pass and checks the hero, the messages sent and the requests the server received. Held
 * requests let a test look at the state between a local change and the server's verdict, and
 * ExpectProblems names the trouble that a case is meant to log.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class CharacterServicesTests : ScriptedRig
{
    /// <summary>
    /// Looked up on each use, so it belongs to the session running at that moment.
    /// </summary>
    private EquipmentService Gear => Get<EquipmentService>();

    [Fact]
    public void AnImpossibleLevelCountsAsTheFirst()
    {
        Stored.Level = -2_000_000_000;
        Play();
        Assert.Equal(1, Hero.Level);
    }

    [Fact]
    public void WhatANewerServerAddsIsLeftOutAndTheHeroSails()
    {
        // An unknown type, a known type with an unknown model id, and a null. The trailing comma
        // lets them stand before existing entries, so the list they go into must not be empty.
        const string Novelties = """{"type":"Pet","modelId":"item_otter"},{"type":"stackable","modelId":"item_shells"},null,""";
        // Here the cost list gets no trailing comma, so this works only while the reward has no
        // costs of its own.
        var reward = ToJson(Reward("r", RewardSource.Afk, Stack(Coins, 1)))
            .Replace("""itemsToAdd":[""", $"""itemsToAdd":[{Novelties}""")
            .Replace("""costActions":[""", """costActions":[null,{"type":"Dance"}""");
        // These replacements depend on the exact text the serializer writes; if its form changes
        // they silently do nothing. The ride slot has to be replaced before the last step, which
        // rewrites each remaining null itemId and would spoil the match.
        Server.Answer<GetCharacterRequest>(new GetCharacterReply
        {
            Data = ToJson(Stored)
                .Replace("""items":[""", $"""items":[{Novelties}""")
                .Replace("""bufferedRewards":[""", $"""bufferedRewards":[null,{reward}""")
                .Replace("""skillSlots":[""", """skillSlots":[{"itemId":"x"}""")
                .Replace("""weapon":{""", """belt":{"itemId":"x"},"weapon":{""")
                .Replace("""ride":{"level":1,"rank":0,"itemId":null}""", """ride":null""")
                .Replace("""itemId":null""", """itemId":"x" """),
        });

        Play();
        // The same reward under another id, so that it counts as a second one.
        Push(new BufferedRewardReply { JsonReward = reward.Replace("\"r\"", "\"r2\"") });
        Rewards.ConsumeAllRewards();
        Settle();

        // The 100 coins the hero starts with, plus 1 from the stored reward and 1 from the pushed
        // one: the unknown parts do not cost the player the rest.
        Assert.Equal((102, 0), (Owned(Coins), Owned("item_shells")));
        // An id that matches no item makes the weapon slot read as empty, and the skill slot is
        // dropped.
        Assert.Equal((true, 0), (Hero.GetSlotState(EquipmentSlotType.Weapon).IsEmpty, Hero.SkillSlots.Count));
        // The novelties arrive in three places, the backpack, the stored reward and the pushed
        // one, yet two lines are expected, each naming both ids once.
        Assert.Equal(2, Host.Log.Count(line => line.Text.EndsWith("left out: item_otter, item_shells", StringComparison.Ordinal)));
    }

    [Fact]
    public void APlayerWithoutAnIdIsAFailedLoad()
    {
        // The reply has no player id, so it parses to null and loading reports failure instead of
        // going on with an empty player.
        Server.Answer<GetPlayerRequest>(new GetPlayerReply());
        StartSession();
        Assert.False(Await(LoadPlayer()));
        ExpectProblems("no id");
    }

    [Fact]
    public void OneWrongAnswerHidesNoHeroAndNoLevelIsBelowTheFirst()
    {
        var player = new GetPlayerReply { PlayerId = "p1", CharacterSlots = new() };
        var hero = new GetPlayerReply.Types.CharacterSummary { Id = "ann", ClassType = ClassType.Tank1, Level = int.MinValue };
        // A request is recorded before it is answered, so the count is 1 during the first. That
        // answer lists no heroes and later ones do, so the hero is found only if the client asks
        // again. The copy leaves the first reply unchanged.
        Server.Answer<GetPlayerRequest>(_ => Server.Received<GetPlayerRequest>().Count == 1
            ? player
            : new GetPlayerReply(player) { CharacterSummaries = { hero } });
        StartSession();
        Assert.True(Await(LoadPlayer()));
        Assert.Equal(("ann", 1), Get<IPlayerService>().State.CharacterSummaries.Select(known => (known.Id, known.Level)).Single());
    }

    /// <summary>
    /// The expected problem also selects the step that fails: setting the character, parsing it, or
    /// reading the client's stored values.
    /// </summary>
    [Theory]
    [InlineData("Could not set active character")]
    [InlineData("Could not parse active character")]
    [InlineData("client storage information")]
    public void AFailedSelectionSaysWhyAndMakesNothingReady(string problem)
    {
        if (problem.Contains("set"))
            Refuse<SetActiveCharacterRequest>();
        else if (problem.Contains("parse"))
            Server.Answer<GetCharacterRequest>(new GetCharacterReply { Data = "{\"level\":" });
        else
            Refuse<GetAllClientValuesRequest>();

        Assert.Null(Await(BeginSelection()));
        Assert.False(Rewards.IsReady);
        ExpectProblems(problem);
    }

    [Fact]
    public void DamagedStatisticsBeginAnewAndABurstOfChangesIsWrittenOnce()
    {
        var damaged = new GetAllClientValuesReply.Types.ClientValue { Key = "Stats", Value = "{]" };
        Server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply { Values = { damaged } });
        Play();
        ExpectProblems("statistics");
        // Lets the write caused by the login go out first, so that the count taken next covers it.
        Skip(6);
        var writes = Server.Received<PutClientValueRequest>().Count;

        // The last one ends twice, since its crew has changed.
        foreach (var (start, boss, won) in new[] { (1, false, true), (2, true, true), (3, true, false), (3, true, false) })
        {
            // The start time tells battles apart. The third and fourth share day 3 and count once,
            // so the four messages make one minion fight and two boss fights, one won and one
            // lost.
            var battle = new BattleMetaData { StartDateTime = DateTime.UnixEpoch.AddDays(start), IsWithBoss = boss, IsWon = won };
            Publish(new Message.Battle.BattleEnded(new() { MetaData = battle, Data = new() }));
        }

        Skip(6);

        var written = Assert.Single(Server.Received<PutClientValueRequest>().Skip(writes));
        var stats = new JsonParserService().DeserializeObject<CharacterStats>(written.Value);
        // The unreadable statistics were replaced by new ones, so this login is the first.
        Assert.Equal((1, 1, 1), (stats.LoginsCount, stats.LoginsDays, stats.MinionsFightsFinishedCount));
        Assert.Equal((2, 1, 1), (stats.BossFightsFinishedCount, stats.BossVictoriesCount, stats.BossDefeatsCount));
    }

    [Fact]
    public void LevelsComeExactlyAtTheirThresholdAndTheLastOneIsTheTop()
    {
        Play();
        var (characters, announcements) = (Get<CharacterService>(), Listen<Message.State.InventoryChanged>());
        var last = characters.LastLevel;
        // One point short of the last threshold leaves the hero one level below the top. Both
        // stacks go in together and cause one announcement.
        Give(Stack(Experience, characters.GetExpNeededForLevel(last) - 1), Stack(Coins, 1));
        Assert.Equal(last - 1, Hero.Level);
        Assert.Single(announcements);

        Give(Stack(Experience, 1));
        Assert.Equal(last, Hero.Level);
        var stats = CharacterHelper.GetAllStats(Hero, Model);
        Assert.Equal(Model.GetAll<CharacterLevelStatsEntry>().Where(row => row.ClassType == Hero.ClassTypeRaw).Max(row => row.Level), last);
        Assert.All(stats, stat => Assert.True(stat.Value > 0));
        // Far more experience than the table covers changes neither the level nor the stats.
        Give(Stack(Experience, long.MaxValue / 2));
        Assert.Equal((last, last), (Hero.Level, characters.GetLevelByExp(characters.Experience)));
        // With no further level to reach, progress reads as full and there is no estimated time.
        Assert.Equal(1, characters.GetCurrentLevelExperienceProgress());
        Assert.Equal(stats, CharacterHelper.GetAllStats(Hero, Model));
        Assert.Null(characters.GetEstimatedLevelUpTime(Get<MainStageService>().LatestProductivityInfo));
    }

    /// <summary>
    /// Low levels are raised to 1 on loading, but a level above the table is kept, and gaining
    /// experience must neither lower it nor overflow it.
    /// </summary>
    [Fact]
    public void ALevelBeyondTheTableRisesNoMore()
    {
        Stored.Level = int.MaxValue;
        Play();
        Give(Stack(Experience, 1));
        Assert.Equal(int.MaxValue, Hero.Level);
    }

    [Fact]
    public void SkillsTakeOneSlotEachKeepTheirBestLevelAndCanBeReordered()
    {
        // Held so that the new order can be seen while the server has not yet answered.
        Server.Hold<EquipSkillsRequest>();
        Play();
        var (changes, announcements) = (Listen<Message.State.SkillsChanged>(), Listen<Message.State.InventoryChanged>());
        // a1 and a4 are the same skill, so they share one slot and the higher level stays.
        Grant(Skill(0, "a1", 1), Skill(1, "b2", 2), Skill(0, "a4", 4));
        // At an equal level the copy already owned stays and the new one is dropped.
        Grant(Skill(1, "b2-again", 2));
        Assert.Equal(["a4", "b2"], Hero.SkillSlots.Select(slot => slot.ItemId));
        Assert.Equal(["b2", "a4"], Get<InventoryService>().GetAll().OfType<SkillInventoryItem>().Select(skill => skill.UniqueId));
        Assert.Equal((2, 2), (changes.Count, announcements.Count));

        // The new order applies at once and input stays blocked until the server replies.
        var reorder = Get<SkillsService>().RearrangeSkills(Hero.SkillSlots.Select(slot => slot.Skill!).Reverse());
        Settle();
        Assert.True(IsInputBlocked);
        Assert.Equal(["b2", "a4"], Hero.SkillSlots.Select(slot => slot.ItemId));
        Assert.Equal(["b2", "a4"], Assert.Single(Server.Received<EquipSkillsRequest>()).SkillIds);
        // Both arrive while the reorder is still pending: a new skill, and a better copy of one
        // being moved.
        Grant(Skill(2, "c1", 1), Skill(0, "a5", 5));
        Server.Reply<EquipSkillsRequest>(new ServerError());
        Await(reorder);
        // The refusal brings back the old order but not the old contents: a5 stands where a4 was,
        // and c1 stays at the end.
        Assert.Equal(["a5", "b2", "c1"], Hero.SkillSlots.Select(slot => slot.ItemId));
        Assert.False(IsInputBlocked);

        static SkillInventoryItem Skill(int index, string id, int level) => new(Model.GetAll<SkillItemEntry>()[index].Id, id, level);

        // Goes the way a real reward does, pushed by the server and then consumed. The reward id
        // uses the number of changes so far, so it stays distinct as long as each grant adds one.
        void Grant(params BaseInventoryItem[] skills)
        {
            var reward = new RewardData { Id = $"r{changes.Count}", RewardActions = [new AddItemsAction([.. skills])] };
            Push(new BufferedRewardReply { JsonReward = ToJson(reward) });
            Rewards.ConsumeAllRewards();
            Host.Frames(3);
        }
    }

    [Fact]
    public void AnEquipHoldsTheAnimationLockUntilTheScreenLetsGoAndPutsOutTheRedDot()
    {
        Server.Answer<EquipItemRequest>(new EquipItemReply());
        Server.Answer<UpgradeItemSlotRequest>(new UpgradeItemSlotReply { NewLevel = 2, SoftCurrencyCost = 30 });
        Play();
        var (changes, view) = (Listen<Message.State.EquipmentsChanged>(), new RedDotView { Container = new SceneObject() });
        // The Unknown category must not disturb the dot.
        var dot = new RedDotReceiver { Categories = [RedDotCategory.EquipGear_Weapon, RedDotCategory.Unknown], RedDotView = view };
        Host.Add(new SceneObject { dot.Inject(Get<IResolver>()) });
        Host.Frames();
        Assert.False(dot.IsDisplayed);
        Give(Weapon("worse", 10), Weapon("better", 20));
        Assert.True(dot.IsDisplayed);

        Await(Gear.EquipItem(Weapon("better", 20), useLocks: true));
        Await(Gear.EquipItem(Weapon("worse", 10), useLocks: true));
        Assert.True(Await(Gear.UpgradeEquipmentSlot(EquipmentSlotType.Weapon)));
        Host.Frames(2);
        // Two equips and an upgrade before the next frames are gathered into one message with the
        // overall gain in power.
        Assert.True(Assert.Single(changes).PowerDifference > 0);
        // 100 coins less the 30 the server charged. Input is still blocked although the tasks have
        // ended, because the lock waits for the screen.
        Assert.Equal((70, false, true), (Owned(Coins), dot.IsDisplayed, IsInputBlocked));
        // One call is enough, although two equips asked for the lock.
        Gear.FinishAnimationLock();
        Assert.False(IsInputBlocked);
    }

    [Theory]
    [InlineData(true, "second")]
    [InlineData(false, null)]
    public void ARefusedEquipTakesNothingOffThatWasPutOnSince(bool acceptsSecond, string? wornInTheEnd)
    {
        Play();
        var (first, second) = (Weapon("first", 10), Weapon("second", 20));
        Give(first, second);
        Server.Hold<EquipItemRequest>();
        // Both are started without waiting, so the second is put on before the first has its
        // answer.
        Task[] equips = [Gear.EquipItem(first, useLocks: false), Gear.EquipItem(second, useLocks: false)];
        Until(() => Server.Received<EquipItemRequest>().Count == 2);

        var refusal = new ServerError { ErrorCode = ServerError.Types.Code.TeamNoLongerAvailable };
        Server.Reply<EquipItemRequest>(refusal);
        Await(equips[0]);
        // Undoing the first equip must look at what is worn now: the slot already holds the second
        // item, so it stays.
        Assert.Equal(second, Hero.GetEquipment(EquipmentSlotType.Weapon));
        Server.Reply<EquipItemRequest>(acceptsSecond ? new EquipItemReply() : refusal);
        Await(equips[1]);
        // If the second is refused too, the slot ends empty; going back to the first would put on
        // an item the server had refused.
        Assert.Equal(wornInTheEnd, Hero.GetSlotState(EquipmentSlotType.Weapon).ItemId);
    }

    [Fact]
    public void RefusedOrUnreadableGearOperationsLeaveNoLockAndChangeNothing()
    {
        Server.Answer<AutoSmeltRequest>(new BufferedRewardReply { JsonReward = "{" });
        Play();
        Give(Weapon("only", 10));
        // Kept as functions so that each operation starts only after the one before has ended and
        // been checked for locks.
        Func<Task>[] operations =
        [
            () => Gear.EquipItem(Weapon("only", 10), useLocks: true), Gear.AutoEquipItems, () => Gear.SmeltItem(Weapon("only", 10)),
            Gear.AutoSmeltItems, () => Gear.UpgradeEquipmentSlot(EquipmentSlotType.Weapon), Gear.AutoUpgradeEquipmentSlots,
        ];
        foreach (var operation in operations)
        {
            Await(operation());
            Assert.False(IsInputBlocked || Gear.AnimationLock.Locked);
        }

        Assert.Equal((null, 100), (Hero.GetSlotState(EquipmentSlotType.Weapon).ItemId, Owned(Coins)));
        ExpectProblems("reward cannot be read");
    }

    [Fact]
    public void MechanicsOpenWithTheirConditionsAndYieldToABlockingTutorial()
    {
        // Play comes first, since the conditions are judged against a loaded hero and stage.
        Play();
        Assert.False(Mechanics.Skills.Value || Mechanics.ChallengeBoss.Value);
        Get<MainStageService>().MoveToStage(2, NumberingType.Positive);
        Give(Weapon("one", 1), Weapon("two", 1));
        Assert.Equal((true, true, false), (Mechanics["Skills"].Value, Mechanics.ChallengeBoss.Value, Mechanics.Inventory.Value));

        var results = new List<bool>();
        // The callback reports the present state when it starts, hence the first false, and again
        // when the condition comes to hold.
        using var tutorial = Mechanics.ParseAvailabilityCondition(new() { TutorialStepFinished = new("intro") })
            .SetOnChangedCallback((_, holds) => results.Add(holds)).Start();
        // The state is changed before the message goes out, so whoever reacts to the message finds
        // the checkpoint there.
        Hero.CompletedTutorialCheckpoints.Add("intro");
        Publish(new Message.Tutorial.CheckpointSaved("intro"));
        Assert.Equal([false, true], results);

        // The tutorial counts as blocking only inside this scope; when it ends, the back button is
        // available again.
        using (Mechanics.BlockingTutorial.ScopedSetValue(true, 1))
            Assert.True(Get<BackButtonBlocker>().Locked && Get<NotificationsBlocker>().Locked);
        Assert.True(Mechanics.BackButton.Value);
        Settle();
        // Several mechanics changed, but the goals were requested once.
        Assert.Single(Server.Received<GetGoalsRequest>());
    }

    /// <summary>
    /// Each weapon uses the same first matching row, so only id and strength differ. The attack
    /// value is also the gear score, so a higher number is better by both measures. Tests build the
    /// same weapon again where they need it, so it is known by its values and not by the instance.
    /// </summary>
    private static EquipmentInventoryItem Weapon(string id, int attack)
    {
        var row = Model.GetAll<EquipmentStatEntry>()
            .First(row => row.EquipmentItem is { SlotType: EquipmentSlotType.Weapon, ClassType: ClassType.Tank1 });
        return new(id, row.EquipmentItem.Id, row.Id, attack, 0, 0, 1, gearScore: attack);
    }
}
