/*
 * Plays the server's part in battles: outcome, times and reward are fixed when a battle is made.
 * The handler of GetCurrentBattleRequest returns the stored battle while it lasts; after that
 * TakeBattleType chooses the next kind and Decide makes it. Requests for quick battles and boss
 * fights start nothing themselves, but leave flags on Voyage and counts on Character for
 * TakeBattleType to use up. Rewards are made by the inventory handler and stay pending until they
 * are redeemed there.
 */
using Google.Protobuf;
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Decides each battle by the toss of a coin, at the moment the client asks for it.</summary>
public sealed class MockBattleHandler(MockInventoryHandler inventory, MockEquipItemFactory equipItemFactory) : MockRequestHandler,
    IMockRequestHandler<GetCurrentBattleRequest>, IMockRequestHandler<QuickBattleRequest>, IMockRequestHandler<ChallengeBossRequest>,
    IMockRequestHandler<SetStageRequest>, IMockRequestHandler<GetEncounteredEnemiesRequest>
{
    /// <summary>
    /// Ordinary fights last 12 to 18 seconds, so a next request 20 seconds after the start comes
    /// when the fight is over. If it came sooner, the client would get the same battle again.
    /// </summary>
    private const float AverageFightTime = 15, FightTimeRandomDelta = 3, TimeToRequestNextBattle = 20;
    private const string NoReward = "null";

    public IMessage Handle(GetCurrentBattleRequest request)
    {
        if (Voyage.LastBattle is not { } last || Now >= TimeUtils.UtcTimeMs(last.EndTime))
            Voyage.LastBattle = Decide(TakeBattleType());

        // A battle that is offered again pays no second time.
        var battle = Voyage.LastBattle.Clone();
        // The texts for no reward are ruled out before parsing. The change is made to the clone,
        // so the stored battle keeps its reward.
        if (battle.Reward is not ("" or NoReward) && !IsPending(Json.DeserializeObject<RewardData>(battle.Reward)))
            battle.Reward = NoReward;
        return battle;
    }

    /// <summary>Refuses while one is due already, as after a restart, when the client has forgotten that it ordered one.</summary>
    public IMessage? Handle(QuickBattleRequest request)
    {
        if (Voyage.QuickBattleScheduled)
            return null;

        var settings = Model.Settings;
        // The reset has to come before the price is looked up, or the first ride of a new day
        // would cost as much as the last ones of the day before.
        if (NeedReset(new TimeEvent(settings.QuickBattleResetTime, TimeSpan.FromDays(1), payload: null), Character.LastQuickBattleTime))
            Character.QuickBattlesCount = 0;

#pragma warning disable CS0612 // Deprecated in the protocol, but still honoured.
        var isFreeTrial = request.ConversionTest;
#pragma warning restore CS0612
        if (isFreeTrial)
        {
            Character.ConversionTestFreeQuickBattleUsed = true;
        }
        else
        {
            var prices = settings.QuickBattlePriceHardCurrencyDailyCosts;
            // Beyond the end of the list the last price holds: with three prices, the counts 0, 1,
            // 2 and 3 pay the first, second, third and third.
            inventory.Charge(settings.HardCurrencyItem.Id, prices[Math.Clamp(Character.QuickBattlesCount, 0, prices.Length - 1)]);
            Character.LastQuickBattleTime = Now;
            Character.QuickBattlesCount++;
        }

        // A negative count is lifted to 0 first, so that it does not eat into the new challenges:
        // -1 and 3 more make 3.
        if (request.AutoChallengeBoss)
            Character.AutoBossChallengesCount = Math.Max(0, Character.AutoBossChallengesCount) + settings.QuickBattleAutoBossChallenges;
        (Voyage.QuickBattleScheduled, Voyage.SkipsRide, Voyage.SmeltsWeakGear) = (true, request.SkipAnimation, request.AutoCleanInventory);
        return new QuickBattleReply();
    }

    public IMessage Handle(ChallengeBossRequest request)
    {
        // A repeated request, while a boss fight is due already, takes no further challenge from
        // the count.
        if (!Voyage.BossFightScheduled)
            Character.AutoBossChallengesCount = Math.Max(0, Character.AutoBossChallengesCount - 1);
        Voyage.BossFightScheduled = true;
        return new ChallengeBossReply();
    }

    public IMessage Handle(SetStageRequest request)
    {
        Voyage.TeamState.StageId = request.StageId;
        return new SetStageReply();
    }

    public IMessage Handle(GetEncounteredEnemiesRequest request)
    {
        // An enemy counts as a boss if some stage has it as its boss; the others that were met are
        // reported as mobs.
        var bosses = Model.StagesSorted.Select(stage => stage.BossTemplate.Boss?.Id).ToHashSet();
        return new GetEncounteredEnemiesReply
        {
            EncounteredBossesIds = { Server.MetEnemies.Where(bosses.Contains) },
            EncounteredMobsIds = { Server.MetEnemies.Where(id => !bosses.Contains(id)) },
        };
    }

    private static GetCurrentBattleReply.Types.EntityData Sailor(string id, bool isDoomed) =>
        new() { Id = id, Stats = { MockCrew.Stats(isDoomed).ToDictionary(stat => $"{stat.Key}", stat => stat.Value) } };

    private bool IsPending(RewardData reward) => Character.Backpack.Rewards.Exists(pending => pending.Id == reward.Id);

    /// <summary>
    /// Uses up one order for each call, in the sequence quick battle, requested boss, automatic
    /// boss, mobs. If a quick battle and a boss are both due, the boss waits for the next call.
    /// </summary>
    private BattleType TakeBattleType()
    {
        if (Voyage.QuickBattleScheduled)
        {
            Voyage.QuickBattleScheduled = false;
            return BattleType.Quick;
        }

        if (Voyage.BossFightScheduled)
        {
            Voyage.BossFightScheduled = false;
            return BattleType.Boss;
        }

        if (Character.AutoBossChallengesCount <= 0)
            return BattleType.Mobs;
        Character.AutoBossChallengesCount--;
        return BattleType.BossAuto;
    }

    /// <summary>
    /// Does more than compute: it records the enemies as met, leaves the reward pending, moves the
    /// team to the next stage and may end the boss series. It must therefore run once for each
    /// battle, which the stored LastBattle ensures.
    /// </summary>
    private GetCurrentBattleReply Decide(BattleType type)
    {
        var (isBoss, isQuick) = (type.IsBossBattle(), type == BattleType.Quick);

        // A quick battle always brings its treasure; if it counted as lost, the client would call its bosses off.
        var won = isQuick || Rng.Value < 0.5f;
        // SkipsRide keeps its value after the quick battle is over, hence the test of the type
        // beside it.
        var isOverAtOnce = isQuick && Voyage.SkipsRide;
        var start = isOverAtOnce ? Now : Now.AddSeconds(Rng.Range(4, 10));
        var duration = isOverAtOnce ? TimeSpan.Zero
            : isQuick ? Model.Settings.QuickBattleDuration
            : TimeUtils.FromSeconds(AverageFightTime + Rng.Range(-FightTimeRandomDelta, FightTimeRandomDelta));

        var stage = Model.Get<StageEntry>(Voyage.TeamState.StageId);
        // Just a won boss fight leads on. Where no stage has the following number, the team stays
        // at the current one.
        var next = isBoss && won ? Model.StagesSorted.FirstOrDefault(other => other.StageNumber == stage.StageNumber + 1) ?? stage : stage;
        var enemies = isBoss ? stage.BossTemplate : stage.MobsTemplate;
        Server.Meet(enemies);
        var reward = won ? Reward(type, stage) : null;
        // This is the same object that lies pending in the backpack, so the time holds there too.
        // It has to be set before the reward is serialized for the reply.
        reward?.AvailableAt = TimeUtils.FromUtcTimeMs(start + duration);
        Voyage.TeamState.StageId = next.Id;

        // The loss of a boss fight ends the series, but the client hears of it only when the fight is over.
        var bossesLeft = Math.Max(0, Character.AutoBossChallengesCount);
        if (isBoss && !won)
            Character.AutoBossChallengesCount = 0;

        // StageId names the stage that is fought on, not the one the team has moved to by now.
        // OvertakenRate is the share of stages below it: number 5 among 20 gives (5 - 1) / 20 =
        // 0.2.
        return new GetCurrentBattleReply
        {
            Id = MockIds.New(),
            Type = type,
            WithBoss = isBoss,
            Won = won,
            StartTime = TimeUtils.FromUtcTimeMs(start),
            EndTime = TimeUtils.FromUtcTimeMs(start + duration),
            NextBattleRequestTime = TimeUtils.FromUtcTimeMs(start.AddSeconds(isOverAtOnce ? 0 : TimeToRequestNextBattle)),
            AutoChallenges = bossesLeft,
            MobsTemplateId = enemies.Id,
            StageId = stage.Id,
            NextStageId = next.Id,
            ExperiencePerMinute = (long)(stage.ExpWin * Model.Settings.MapProgressionIncomeMultiplier),
            SoftCurrencyPerMinute = (long)(stage.SoftCurrencyWin * Model.Settings.MapProgressionIncomeMultiplier),
            Reward = Json.SerializeObject(reward),
            RngSeed = MockCrew.Seed,
            OvertakenRate = (stage.StageNumber - 1f) / Model.StagesSorted.Count,
            Initiator = Character.Id,
            TeamEntities = { Voyage.TeamState.Characters.Select(member => Sailor(member.Id, isDoomed: !won)) },
        };
    }

    private RewardData Reward(BattleType type, StageEntry stage)
    {
        var settings = Model.Settings;
        var quickWins = (long)(settings.QuickBattleRewardsDuration.TotalMinutes / settings.MapProgressionIncomeMultiplier);
        var (source, coins, experience) = type switch
        {
            BattleType.Quick => (RewardSource.QuickBattle, quickWins * stage.SoftCurrencyWin, quickWins * stage.ExpWin),
            BattleType.Mobs => (RewardSource.MobsBattle, stage.SoftCurrencyWin, stage.ExpWin),
            _ => (RewardSource.BossBattle, stage.SoftCurrencyBossWin, stage.ExpBossWin),
        };
        StackableInventoryItem[] goods = [new(settings.SoftCurrencyItem.Id, coins), new(settings.ExperienceItem.Id, experience)];
        // Stacks without quantity are dropped, while one piece of gear is added to every reward.
        BaseInventoryItem[] finds = [.. goods.Where(stack => stack.Quantity > 0), equipItemFactory.CreateDrop()];
        return type == BattleType.Quick && Voyage.SmeltsWeakGear
            ? inventory.GenerateSmeltedReward(source, finds)
            : inventory.GenerateReward(source, finds);
    }
}
