/*
 * Tests when battles are asked for, started, ended and paid, with a scripted server and a clock
 * that the tests move. Most tests set the server's reply, start the game through Sail, replace the
 * reply for the next request and then move time on with Skip. What follows is read from the
 * battle, quick battle, stage and reward services, from messages on the hub and from the requests
 * that the server has received. The order matters: a reply has to be in place before the time at
 * which it is fetched. The last tests check how battle data, skill values and income are
 * calculated.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class BattleScheduleTests : ScriptedRig
{
    /// <summary>
    /// Looked up at each use, so that a test which calls Play again does not hold on to a service
    /// from the earlier run.
    /// </summary>
    private BattleService Battles => Get<BattleService>();

    private QuickBattleService Quick => Get<QuickBattleService>();

    [Fact]
    public void ABattleEndsAtItsTimeWithItsRewardAndStageBeforeTheNextIsAskedFor()
    {
        var battle = Battle("b1", reward: Reward("r1", RewardSource.MobsBattle, Stack(Coins, 5)));
        // The server's team is at stage 2 from the start, but the client has to stay at stage 1
        // until the battle ends.
        Team.StageId = battle.NextStageId = StageId(2);
        Sail(battle);
        var heard = new List<string>();
        Battles.RegisterOnNextMainBattleResponseReceivedListener(info => heard.Add(info.MetaData.BattleId));
        Assert.Equal(1, Get<MainStageService>().CurrentStage.StageNumber);
        Assert.True(Get<EnemyService>().IsEnemyDiscovered(Model.GetStage(1).MobsTemplate.Mobs[0]));

        Server.Answer<GetCurrentBattleRequest>(Battle("b2", startsIn: 12));
        Skip(9);
        Assert.Empty(Rewards.Rewards);
        // A change of region holds the next battle back: at the end of b1 the reward and the stage
        // are there, while b2 is announced only after the change has finished.
        Publish(new Message.World.RegionChangeStarted());
        Skip(3);
        Assert.True(Rewards.HasReward("r1"));
        Assert.Equal((2, 1), (Get<MainStageService>().CurrentStage.StageNumber, heard.Count));
        Publish(new Message.World.RegionChangeFinished());
        Settle();
        Assert.Equal(["b1", "b2"], heard);
        Assert.DoesNotContain(Host.Log, line => line.Text.Contains("still in process"));
    }

    [Fact]
    public void ABattleReplacedBeforeItsEndStillPaysEvenIfAReceiverFails()
    {
        var battle = Battle("b1", reward: Reward("r1", RewardSource.MobsBattle, Stack(Coins, 5)));
        (battle.NextBattleRequestTime, battle.NextStageId) = (0, "nowhere");
        Sail(battle);
        var receiver = new MessageReceiver<Message.Battle.BattleEndTime>();
        // The failing receiver has a priority of 100, and its exception must not keep the reward
        // from being paid.
        receiver.OnMessage += _ => throw new InvalidOperationException("a receiver's fault");
        Get<IMessageHub>().Subscribe(receiver, priority: 100);
        Skip(2.1);
        Assert.Empty(Rewards.Rewards);

        var next = Battle("b2");
        // An unreadable reward is logged, and the battle that carries it still becomes the current
        // one.
        next.Reward = "{";
        Server.Answer<GetCurrentBattleRequest>(next);
        Skip(2.1);
        Assert.Equal(("r1", "b2"), (Assert.Single(Rewards.Rewards).Id, Battles.CurrentBattle?.MetaData.BattleId));
        ExpectProblems("cannot be read", "a receiver's fault");
    }

    [Fact]
    public void RefusalsAndUnusableBattlesAreNotAskedForWithoutPauseAndLockNothing()
    {
        Sail(Battle("b1"));
        Battles.RequestFightBoss();
        Await(Quick.RequestQuickBattle(false, false, false));
        ExpectProblems("Quick battle start failed");
        // Neither attempt may leave a schedule or a blocked input behind, or the player would wait
        // for a battle that does not come.
        Assert.False(Battles.ScheduledBossFight || Quick.ScheduledQuickBattle || IsInputBlocked);

        Refuse<GetCurrentBattleRequest>();
        Skip(12);
        // The reply names nobody from the team, so no battle can be made of it.
        var stranger = new GetCurrentBattleReply.Types.EntityData { Id = "nobody" };
        Server.Answer<GetCurrentBattleRequest>(new GetCurrentBattleReply { TeamEntities = { stranger } });
        Skip(1);
        // The first request came from Sail and the second was refused. The third follows after a
        // pause, and its useless answer must not set off a fourth within the next second.
        Assert.Equal(2, Server.Received<GetCurrentBattleRequest>().Count);
        Skip(1.1);
        Skip(1);
        Assert.Equal(3, Server.Received<GetCurrentBattleRequest>().Count);
    }

    /// <summary>
    /// The number in the id decides: 31 falls back to 30, and an id without a number to stage 1.
    /// </summary>
    [Theory]
    [InlineData("stage_31", 30)]
    [InlineData("harbour", 1)]
    public void ATeamAtAnUnknownStageGoesToTheNearestBelow(string stage, int expected)
    {
        Refuse<GetCurrentBattleRequest>();
        Team.StageId = stage;
        Play();
        Assert.Equal(expected, Get<MainStageService>().CurrentStage.StageNumber);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheNextBattleIsAskedForAtOnceWhenTheServersClockWasSetBack(bool isNextKnown)
    {
        var battle = Battle("b1");
        // A request time of 0 makes the service ask early, so that in this case the next battle is
        // already known when the clock jumps.
        battle.NextBattleRequestTime = isNextKnown ? 0 : battle.NextBattleRequestTime;
        Sail(battle);
        Server.Answer<GetCurrentBattleRequest>(Battle("next", startsIn: 14));
        Skip(2.1);
        Assert.Equal(isNextKnown, Battles.IsAsking);
        // The start is counted from the clock before the jump. Once the clock has gone back by
        // 86,400 seconds, it lies one second ahead.
        Server.Answer<GetCurrentBattleRequest>(Battle("b2", startsIn: 1 - 86_400));
        Skip(-86_400);
        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
    }

    [Theory]
    [InlineData(86_400_000)]
    [InlineData(long.MaxValue / 2)]
    public void ARequestTimeFarBehindItsBattleEndsNoSeries(long milliseconds)
    {
        var battle = Battle("b1");
        // Half of the largest long leaves room for the addition, so the sum is far in the future
        // but does not overflow.
        battle.NextBattleRequestTime += milliseconds;
        Sail(battle);
        Server.Answer<GetCurrentBattleRequest>(Battle("b2", startsIn: 13));
        Skip(10);
        Assert.Equal("b1", Battles.CurrentBattle?.MetaData.BattleId);
        // At 12 seconds b1 is over and b2 has been fetched, although the request time is at least
        // a day away.
        Skip(2);
        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
    }

    [Fact]
    public void TheRestThatTheServerWishesForIsHonoured()
    {
        var battle = Battle("b1");
        // Ten minutes are a delay to be kept, unlike the day in the test above. After 590 seconds
        // there is still just the first request; by 620 there is a second.
        battle.NextBattleRequestTime += 600_000;
        Sail(battle);
        Skip(300);
        Skip(290);
        Assert.Single(Server.Received<GetCurrentBattleRequest>());
        Skip(30);
        Assert.Equal(2, Server.Received<GetCurrentBattleRequest>().Count);
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(600, false)]
    public void ABossAndAQuickBattleThatPassedDuringASleepAreNotWaitedForForever(double sleep, bool areAwaited)
    {
        Server.Answer<ChallengeBossRequest>(new ChallengeBossReply());
        Server.Answer<QuickBattleRequest>(new QuickBattleReply { LastQuickBattleTime = In(0) });
        Sail(Battle("b1"));
        Battles.RequestFightBoss();
        Await(Quick.RequestQuickBattle(false, false, false));

        Server.Answer<GetCurrentBattleRequest>(Battle("b2", startsIn: sleep + 1));
        Skip(sleep);

        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
        // After 12 seconds both are still awaited. After 600 the service gives them up, since the
        // battles may have passed during the sleep.
        Assert.Equal((areAwaited, areAwaited), (Battles.ScheduledBossFight, Quick.ScheduledQuickBattle));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AQuickBattleThatIsPaidForIsAwaitedAlsoAfterARestartUntilItComes(bool isAnswerLost)
    {
        // Plays the server's store: the values put so far without those whose keys were removed.
        // This is how a restarted game learns of the quick battle it has paid for.
        Server.Answer<GetAllClientValuesRequest>(_ => new GetAllClientValuesReply
        {
            Values =
            {
                Server.Received<PutClientValueRequest>().ExceptBy(
                        Server.Received<RemoveClientValueRequest>().Select(request => request.Key), request => request.Key)
                    .Select(request => new GetAllClientValuesReply.Types.ClientValue { Key = request.Key, Value = request.Value }),
            },
        });
        Server.Answer<RemoveClientValueRequest>(new RemoveClientValueReply());
        // A null stands for an answer that never arrives. The payment may have gone through all
        // the same, so the wait has to survive that too.
        Server.Answer<QuickBattleRequest>(_ => isAnswerLost ? null : new QuickBattleReply());
        Sail(Battle("b1"));
        Quick.RequestQuickBattle(false, false, false).Forget();
        Settle();

        var ride = Battle("q", startsIn: 5);
        ride.Type = BattleType.Quick;
        // Starts the game anew. The schedule can now come only from what the server has stored.
        Play();
        Assert.True(Quick.ScheduledQuickBattle && !Mechanics.QuickBattle.Value);
        // The quick battle's arrival ends the wait, and another start must not bring it back from
        // the store.
        Sail(ride);
        Play();
        Assert.False(Quick.ScheduledQuickBattle);
    }

    [Fact]
    public void AQuickBattleThatIsPaidForDuringTheOneBeforeIsAwaitedBeyondItsEnd()
    {
        Server.Answer<QuickBattleRequest>(new QuickBattleReply());
        Server.Answer<RemoveClientValueRequest>(new RemoveClientValueReply());
        // This ride has been under way for five seconds when the next one is paid for, so its own
        // end must not count as the awaited battle.
        var ride = Battle("q1", startsIn: -5);
        ride.Type = BattleType.Quick;
        Sail(ride);
        Await(Quick.RequestQuickBattle(false, false, false));

        ride = Battle("q2", startsIn: 7);
        ride.Type = BattleType.Quick;
        Server.Answer<GetCurrentBattleRequest>(ride);
        Skip(5.1);
        Assert.True(Quick.ScheduledQuickBattle);
        Skip(3);
        Assert.Equal("q2", Battles.CurrentBattle?.MetaData.BattleId);
        // The wait is over once q2, the ride that was paid for, has had its turn.
        Skip(10);
        Assert.False(Quick.ScheduledQuickBattle);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AQuickBattlesCostIsTakenOnceThroughRepeatsWavesAndARestart(bool isBuffered)
    {
        var reward = Reward("r", RewardSource.QuickBattle, Stack(Dust, 5), costs: Stack(Coins, 30));
        var battle = Battle("q", reward: reward);
        (battle.Type, battle.NextBattleRequestTime) = (BattleType.Quick, 0);
        // The same reward then reaches the client twice, with the battle and from the backpack,
        // but its cost may be taken once.
        if (isBuffered)
            Stored.Backpack.Rewards.Add(reward);
        Sail(battle);
        Quick.ToggleLocks(true);
        // The cost of 30 is taken at the start, whereas the 5 dust wait for the end.
        Assert.Equal(70, Owned(Coins));
        Assert.Empty(Rewards.Rewards);

        Skip(3);
        Battles.RequestSpawnQuickBattleWave(Clock.UtcNow);
        // A further wave replaces the current battle's object, which must not charge the cost
        // again.
        Assert.NotSame(Battles.LastQuickBattleInfo, Battles.CurrentBattle);
        // Leaves the next request open, so the ride has to end and pay without a successor.
        Server.Hold<GetCurrentBattleRequest>();
        Skip(9);
        Rewards.ConsumeAllRewards();
        Settle();
        Assert.Equal((70, 5, false), (Owned(Coins), Owned(Dust), Quick.ScheduledQuickBattle));
    }

    [Fact]
    public void TheQuickBattlePriceClimbsAndFallsBackEveryDay()
    {
        (Stored.QuickBattlesCount, Stored.LastQuickBattleTime) = (4, Clock.UtcNow.AddDays(-1));
        // The four quick battles stored above date from the day before and do not raise today's
        // price, which starts at 0.
        Server.Answer<QuickBattleRequest>(new QuickBattleReply { LastQuickBattleTime = In(0) });
        Play();
        for (var i = 0; i < 3; i++)
        {
            // Two requests at the same moment must lead to one purchase: three rounds send three
            // requests, not six.
            Await(Task.WhenAll(Quick.RequestQuickBattle(true, false, false), Quick.RequestQuickBattle(true, false, false)));
            // Releases the locks of this round so that the next one can buy again.
            Quick.ToggleLocks(false);
        }

        Assert.Equal([0, 10, 20], Server.Received<QuickBattleRequest>().Select(request => request.HardCurrencyCost));
        // The purchases cost 0 + 10 + 20 = 30 pearls, and the next would cost 40.
        Assert.Equal((20, 9, 40), (Owned(Pearls), Hero.AutoBossChallengesCount, Quick.GetQuickBattlePrice().Quantity));
        Skip(12 * 3600);
        Assert.Equal(0, Quick.GetQuickBattlePrice().Quantity);
    }

    [Theory]
    [InlineData("bob")]
    [InlineData("cat")]
    [InlineData(null)]
    public void ABattleBesideAMateWhomNobodyKnowsYetWaitsForTheTeamAndWhoCameForHimFightsInHisPlace(string? newcomer)
    {
        Sail(Battle("b1"));
        var battle = Battle("b2", startsIn: 20);
        battle.TeamEntities.Add(new GetCurrentBattleReply.Types.EntityData { Id = "bob" });
        Server.Answer<GetCurrentBattleRequest>(battle);
        // The newcomer joins the server's team after the battle has been scripted, so the client
        // has to fetch the team to learn of him.
        if (newcomer is not null)
            Team.Characters.Add(Mate(newcomer));
        Skip(13);
        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
        // If nobody has come, ann fights alone. If cat has come where the battle names bob, cat
        // takes the place.
        Assert.Equal(newcomer is null ? ["ann"] : ["ann", newcomer], Battles.CurrentBattle!.Data.PlayerTeamData.Entities.Select(entity => entity.ID));
    }

    [Fact]
    public void ABattleWhoseMateIsNewsIsAskedForAgainWhenHisNewsHaveDroppedIt()
    {
        Sail(Battle("b1"));
        var listener = new MessageReceiver<Message.State.TeamStatusChanged>();
        // Resetting on the team's news throws away the battle that caused them, so it has to be
        // requested a second time.
        listener.OnMessage += _ => Battles.Reset();
        Get<IMessageHub>().Subscribe(listener);
        var battle = Battle("b2", startsIn: 20);
        battle.TeamEntities.Add(new GetCurrentBattleReply.Types.EntityData { Id = "bob" });
        Server.Answer<GetCurrentBattleRequest>(battle);
        Team.Characters.Add(Mate("bob"));
        Skip(13);
        // The sea still counts as occupied in the gap between the dropped answer and the repeated
        // one.
        Assert.True(Battles.IsBattleAtSea);
        Skip(3);
        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
    }

    [Fact]
    public void ABattleThatIsSentAgainAfterItsEndEndsOnce()
    {
        var (ends, listener) = (0, new MessageReceiver<Message.Battle.BattleEndTime>());
        listener.OnMessage += _ => ends++;
        Sail(Battle("b1"));
        Get<IMessageHub>().Subscribe(listener);
        // The server goes on sending b1 for 40 seconds. The request count proves that it was
        // received again, and the end is still reported once.
        for (var seconds = 0; seconds < 40; seconds += 4)
            Skip(4);
        Assert.True(Server.Received<GetCurrentBattleRequest>().Count > 2);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void AFightThatIsFoughtAnewSinceTheClockWasSetBackEndsAnew()
    {
        var (ends, listener) = (new List<string>(), new MessageReceiver<Message.Battle.BattleEndTime>());
        listener.OnMessage += message => ends.Add(message.BattleInfo.MetaData.BattleId);
        var battle = Battle("b1");
        Sail(battle);
        Get<IMessageHub>().Subscribe(listener);
        Skip(12);

        // The server holds this same object, so the change shows in its next reply: a battle at
        // the old times under a new id.
        battle.Id = "b2";
        // Counted from the start of the fight, the clock goes from 12 to -8, then to 0 and to 12
        // again, where the fight ends a second time.
        Skip(-20);
        Skip(8);
        Skip(12);
        Assert.Equal(["b1", "b2"], ends);
    }

    [Fact]
    public void AFightThatIsCutShortHasTheSeaUntilTheServerSaysWhetherItGoesOn()
    {
        Sail(Battle("b1"));
        Skip(2);
        // Cuts the fight short and forgets it. As the server refuses to say what follows, no
        // battle is current, yet the sea must not be treated as free.
        Battles.FinishCurrentFightInstantly();
        Battles.Reset();
        Refuse<GetCurrentBattleRequest>();
        Battles.EnsureReady().Forget();
        Skip(3);
        Assert.Equal(2, Server.Received<GetCurrentBattleRequest>().Count);
        Assert.True(Battles is { CurrentBattle: null, IsBattleAtSea: true });

        Server.Answer<GetCurrentBattleRequest>(Battle("b2"));
        Skip(4);
        Assert.Equal("b2", Battles.CurrentBattle?.MetaData.BattleId);
    }

    [Fact]
    public void ABattleWhoseAnswerIsDroppedKeepsTheSeaAndWhatCameWithItIsFetched()
    {
        Sail(Battle("b1"));
        // The request at the end of b1 stays open, and Reset then drops its answer. A reward that
        // the server has granted meanwhile would be missed unless the rewards were fetched again.
        Server.Hold<GetCurrentBattleRequest>();
        Skip(12);
        Stored.Backpack.Rewards.Add(Reward("lost", RewardSource.BossBattle, Stack(Coins, 5)));
        Battles.Reset();
        Settle();
        Assert.Equal((null, true, true), (Battles.CurrentBattle, Battles.IsBattleAtSea, Rewards.HasReward("lost")));
    }

    [Fact]
    public void ABossBattleIsBuiltWithItsIdsSkillsAndStats()
    {
        Play();
        var (stage, skill) = (Model.StagesSorted[^1], Model.GetAll<SkillItemEntry>()[0]);
        var reply = Battle("b");
        (reply.StageId, reply.MobsTemplateId, reply.TelemetryFullData) = (stage.Id, stage.BossTemplate.Id, "a\nb\n");
        // The unknown skill is left out of the hero's list without spoiling the known one after
        // it.
        foreach (var id in new[] { "skill of a newer version", skill.Id })
            reply.TeamEntities[0].EquippedSkills.Add(new GetCurrentBattleReply.Types.EntityData.Types.EquippedSkill { ModelId = id, Level = 3 });

        var battle = Battles.CreateBattleData(reply, Model);

        var (hero, enemies) = (battle.Data.PlayerTeamData.Entities.Single(), battle.Data.EnemyTeamData.Entities);
        // The boss comes first as Boss1; the template's mobs follow, numbered from 1.
        Assert.Equal(["Boss1", .. stage.BossTemplate.Mobs.Select((_, i) => $"Enemy{i + 1}")], enemies.Select(enemy => enemy.ID));
        Assert.Equal([$"{skill.SkillDefinition.Id}__L3"], hero.SkillsIds);
        Assert.NotEmpty(enemies[0].SkillsIds!);
        Assert.All(enemies[0].SkillsIds!, id => Assert.EndsWith($"__S{stage.StageNumber}", id));
        // Each id that a fighter refers to, its regular attack included, needs an entry in the
        // battle's skill data.
        Assert.All(
            enemies.Append(hero).SelectMany(entity => entity.SkillsIds!.Append(entity.RegularAttackSkillId)),
            id => Assert.Contains(id, battle.Data.SkillsData));
        var bossRow = Model.MobsStatsByStageNumber[stage.StageNumber].First(row => row.EnemyStatsType == EnemyStatsType.Boss);
        Assert.Equal(new StatPair(StatType.Health, bossRow.Health), enemies[0].StatData.Stats[0]);
        // The telemetry is split at line breaks, and the final break leaves an empty last element.
        Assert.Equal(["a", "b", ""], battle.MetaData.FullTelemetry);

        (reply.WithBoss, reply.MobsTemplateId) = (true, "a team of a newer version");
        // With the boss flag set, an unknown template falls back to a team with the same ids as
        // the stage's own boss team.
        var others = Battles.CreateBattleData(reply, Model).Data.EnemyTeamData.Entities;
        Assert.Equal(enemies.Select(enemy => enemy.ID), others.Select(enemy => enemy.ID));
    }

    [Fact]
    public void ASkillIsDescribedByItsOwnValuesWithThoseOfItsLevelOverThem()
    {
        foreach (var row in Model.GetAll<SkillProgressionEntry>())
        {
            var skill = new Meta.SkillInventoryItem(row.SkillItem.Id, "id", row.Level);
            var values = DataConstructorHelper.GetPlayerSkillDescriptionParams(Model, skill);
            // Compares pairs of key and value, so a level's value must have replaced the general
            // one. The next line compares names alone.
            Assert.Empty(row.OverwrittenParamsDictionary.Except(values));
            Assert.Empty((row.SkillItem.SkillDefinition.Definition.ExposedParameters?.Keys.ToList() ?? []).Except(values.Keys));
        }
    }

    [Fact]
    public void IncomeIsExtrapolatedFromTheServersRatesAndRegionsAnnounceThemselves()
    {
        var (first, other) = (Model.GetStage(1), Model.GetStage(12));
        var battle = Battle("b");
        (battle.ExperiencePerMinute, battle.SoftCurrencyPerMinute) = (first.ExpWin * 4, 1000);
        Sail(battle);
        var (stages, moves) = (Get<MainStageService>(), new List<string>());
        // Experience of four wins a minute at stage 1 sets the pace. The other stage then yields
        // four times its own experience, and the 1000 coins change by four times the difference in
        // coins per win.
        Assert.Equal(
            [1000 + 4 * (other.SoftCurrencyWin - first.SoftCurrencyWin), 4 * other.ExpWin],
            stages.GetProductivityInfo(other).Productivity.Values);
        // Progress runs from 0 in a region not yet reached to 1 in one that lies behind.
        Assert.Equal((0, 1), (stages.GetStageProgressInRegion(first, other.Region), stages.GetStageProgressInRegion(other, first.Region)));

        stages.OnStageChanged += () => moves.Add("stage");
        stages.OnRegionChanged += () => moves.Add("region");
        // The game is at stage 1 already, so this move is silent; the next one reports the stage
        // before the region.
        stages.MoveToStage(1, NumberingType.NonNegative);
        stages.MoveToStage(other);
        Assert.Equal(["stage", "region"], moves);
    }

    /// <summary>
    /// The reply is set before Play, as the first request may come during the start. Tests that do
    /// without a sailing world call Play alone and do not publish the message.
    /// </summary>
    private void Sail(GetCurrentBattleReply battle)
    {
        Server.Answer<GetCurrentBattleRequest>(battle);
        Play();
        Publish(new Message.World.EnvironmentInitialized());
    }
}
