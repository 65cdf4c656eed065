using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>One battle of the server, as the whole client passes it around.</summary>
public sealed class StartBattleInfo
{
    public required BattleMetaData MetaData { get; init; }

    /// <summary>The simulation's input.</summary>
    public required BattleData Data { get; init; }

    public StateUpdateByBattle StateUpdate { get; init; }

    public StateUpdateAfterBattle StateUpdateAfterBattle { get; init; } = new(null, "");

    public DateTime NextBattleRequestTime { get; init; }

    public bool IsQuickBattle => MetaData.BattleType == BattleType.Quick;

    public bool IsBossBattle => MetaData.IsWithBoss;

    /// <summary>
    /// A fight that goes on after its crew has changed comes under another id. The waves of a quick battle share theirs, and begin one
    /// after the other.
    /// </summary>
    public bool IsSameFightAs(StartBattleInfo? other) => IsQuickBattle
        ? MetaData.BattleId == other?.MetaData.BattleId
        : MetaData.StartDateTime == other?.MetaData.StartDateTime;
}

/// <summary>What the server says of a battle. Times are UTC.</summary>
public sealed record BattleMetaData
{
    public string BattleId { get; init; } = "";

    public string MobsTemplateId { get; init; } = "";

    /// <summary>By entity id.</summary>
    public IReadOnlyDictionary<string, MobEntry> MobsModels { get; init; } = new Dictionary<string, MobEntry>();

    public DateTime StartDateTime { get; init; }

    public DateTime EndDateTime { get; init; }

    public bool IsWon { get; init; }

    public bool IsWithBoss { get; init; }

    public bool HasBossIntro { get; init; }

    public BattleType BattleType { get; init; }

    public string StageId { get; init; } = "";

    /// <summary>By skill key; regular attacks have none.</summary>
    public IReadOnlyDictionary<string, string?> SkillNames { get; init; } = new Dictionary<string, string?>();

    public IReadOnlyList<string>? FullTelemetry { get; init; }

    public int TelemetryHash { get; init; }

    public bool IsCheatBattle { get; init; }

    public TimeSpan BattleDuration => EndDateTime - StartDateTime;
}

/// <summary>The income rates that came with a battle.</summary>
public readonly record struct StateUpdateByBattle(float OvertakenPlayersFraction, long ExperiencePerMinute, long SoftCurrencyPerMinute);

/// <summary>What applies when a battle ends.</summary>
public sealed class StateUpdateAfterBattle(RewardData? reward, string stageIdAfterBattle)
{
    public RewardData? Reward { get; private set; } = reward;

    public string StageIdAfterBattle => stageIdAfterBattle;

    public void ResetReward() => Reward = null;
}
