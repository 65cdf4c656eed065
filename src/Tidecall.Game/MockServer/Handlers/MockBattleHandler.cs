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
    private const float AverageFightTime = 15, FightTimeRandomDelta = 3, TimeToRequestNextBattle = 20;
    private const int Seed = 42, CrewHealth = 340;
    private const string NoReward = "null";

    // No battle is decided so far ahead. One that lies there was decided before the clock was set back.
    private static readonly TimeSpan TooFarAhead = TimeSpan.FromMinutes(5);

    public IMessage Handle(GetCurrentBattleRequest request)
    {
        if (Server.LastBattle is not { } last || !IsUnderWay(last))
            Server.LastBattle = Decide(TakeBattleType());

        // A battle that is offered again pays no second time, and no other hero than the one it was decided for.
        var battle = Server.LastBattle.Clone();
        if (battle.Reward is not ("" or NoReward) && !IsPending(Json.DeserializeObject<RewardData>(battle.Reward)))
            battle.Reward = NoReward;
        return battle;
    }

    public IMessage Handle(QuickBattleRequest request)
    {
        if (Server.QuickBattleScheduled)
            return new QuickBattleReply();

        var settings = Model.Settings;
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
            inventory.Charge(settings.HardCurrencyItem.Id, prices[Math.Clamp(Character.QuickBattlesCount, 0, prices.Length - 1)]);
            Character.LastQuickBattleTime = Now;
            Character.QuickBattlesCount++;
        }

        Character.AutoBossChallengesCount += settings.QuickBattleAutoBossChallenges;
        Server.QuickBattleScheduled = true;
        return new QuickBattleReply();
    }

    public IMessage Handle(ChallengeBossRequest request)
    {
        if (!Server.BossFightScheduled)
            Character.AutoBossChallengesCount--;
        Server.BossFightScheduled = true;
        return new ChallengeBossReply();
    }

    public IMessage Handle(SetStageRequest request)
    {
        Server.TeamState.StageId = request.StageId;
        return new SetStageReply();
    }

    public IMessage Handle(GetEncounteredEnemiesRequest request) => new GetEncounteredEnemiesReply();

    // The client plays the battle out with these stats, so a crew that is to lose must be weak enough to lose there too.
    private static GetCurrentBattleReply.Types.EntityData Sailor(string id, bool isDoomed) => new()
    {
        Id = id,
        Stats =
        {
            [nameof(StatType.Health)] = isDoomed ? CrewHealth / 10 : CrewHealth,
            [nameof(StatType.Attack)] = 38,
            [nameof(StatType.Armor)] = 0,
            [nameof(StatType.AttackSpeed)] = 1200,
            [nameof(StatType.Hit)] = 21,
            [nameof(StatType.Evasion)] = 10,
            [nameof(StatType.Critical)] = 33,
            [nameof(StatType.Tenacity)] = 5,
            [nameof(StatType.Block)] = 16,
            [nameof(StatType.Impale)] = 2,
        },
    };

    private bool IsUnderWay(GetCurrentBattleReply battle) =>
        Now < TimeUtils.UtcTimeMs(battle.EndTime) && Now + TooFarAhead > TimeUtils.UtcTimeMs(battle.StartTime);

    private bool IsPending(RewardData reward) => Character.Backpack.Rewards.Exists(pending => pending.Id == reward.Id);

    private BattleType TakeBattleType()
    {
        if (Server.QuickBattleScheduled)
        {
            Server.QuickBattleScheduled = false;
            return BattleType.Quick;
        }

        var type = Server.BossFightScheduled ? BattleType.Boss : BattleType.Mobs;
        Server.BossFightScheduled = false;
        return type;
    }

    private GetCurrentBattleReply Decide(BattleType type)
    {
        var (isBoss, isQuick, won) = (type.IsBossBattle(), type == BattleType.Quick, Rng.Value < 0.5f);
        var start = Now.AddSeconds(Rng.Range(4, 10));
        var duration = isQuick
            ? Model.Settings.QuickBattleDuration
            : TimeUtils.FromSeconds(AverageFightTime + Rng.Range(-FightTimeRandomDelta, FightTimeRandomDelta));

        var stage = Model.Get<StageEntry>(Server.TeamState.StageId);
        var next = isBoss && won ? Model.StagesSorted.FirstOrDefault(other => other.StageNumber == stage.StageNumber + 1) ?? stage : stage;
        var reward = won || isQuick ? Reward(type, stage) : null;
        if (isBoss && !won)
            Character.AutoBossChallengesCount = 0;
        Server.TeamState.StageId = next.Id;

        return new GetCurrentBattleReply
        {
            Id = MockIds.New(),
            Type = type,
            WithBoss = isBoss,
            Won = won,
            StartTime = TimeUtils.FromUtcTimeMs(start),
            EndTime = TimeUtils.FromUtcTimeMs(start + duration),
            NextBattleRequestTime = TimeUtils.FromUtcTimeMs(start.AddSeconds(TimeToRequestNextBattle)),
            MobsTemplateId = (isBoss ? stage.BossTemplate : stage.MobsTemplate).Id,
            StageId = stage.Id,
            NextStageId = next.Id,
            ExperiencePerMinute = (long)(stage.ExpWin * Model.Settings.MapProgressionIncomeMultiplier),
            SoftCurrencyPerMinute = (long)(stage.SoftCurrencyWin * Model.Settings.MapProgressionIncomeMultiplier),
            Reward = Json.SerializeObject(reward),
            RngSeed = Seed,
            OvertakenRate = (stage.StageNumber - 1f) / Model.StagesSorted.Count,
            Initiator = Character.Id,
            TeamEntities = { Server.TeamState.Characters.Select(member => Sailor(member.Id, isDoomed: !won && !isQuick)) },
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
        return inventory.GenerateReward(source, [.. goods.Where(stack => stack.Quantity > 0), equipItemFactory.CreateDrop()]);
    }
}
