using Tidecall.Game.Audio;
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Battles;

/// <summary>What every fighter shows unless its own handler says otherwise.</summary>
public sealed class DamageFeedbackSettings : Asset
{
    /// <summary>From the entity, in metres.</summary>
    public Vector3 HealthBarOffset { get; init; } = new(0, 1.5f, 0);

    public BattleActionGraph? PlayerDeathEffect { get; init; }
    public BattleActionGraph? PlayerSpawnEffect { get; init; }

    /// <summary>What the survivors of a fight do until its end time. They go on with it until they sail or dive.</summary>
    public BattleActionGraph? PlayerCheerEffect { get; init; }
    public BattleActionGraph? EnemyGloatEffect { get; init; }

    public BattleActionGraph? EnemyDeathEffect { get; init; }
    public BattleActionGraph? EnemySpawnEffect { get; init; }
    public BattleActionGraph? BattleWinEnemyUnspawn { get; init; }
    public BattleActionGraph? BattleLoseEnemyUnspawn { get; init; }
    public BattleActionGraph? BossDeathEffect { get; init; }
    public BattleActionGraph? BossSpawnEffect { get; init; }
    public BattleActionGraph? BattleWinBossUnspawn { get; init; }
    public BattleActionGraph? BattleLoseBossUnspawn { get; init; }
    public BattleActionGraph? BossIntroEffect { get; init; }
    public BattleActionGraph? CoinMagnetEffect { get; init; }

    /// <summary>A blow's graph doesn't learn how it ends, so these are played here.</summary>
    public AudioTrack? BlockedSound { get; init; }
    public AudioTrack? EvadedSound { get; init; }

    /// <summary>The least time between two damage texts over one entity. Blows in between share the next one.</summary>
    public long MinDelayBetweenFeedbacksMS { get; init; } = 500;

    /// <summary>From the entity's health bar, in the units of the canvas.</summary>
    public Vector3 DamageTextOffset { get; init; } = new(0, 1.5f, 0);

    /// <summary>From one damage text over an enemy to the next, if that comes while the first is still in sight.</summary>
    public Vector3 SecondTextOffset { get; init; }

    /// <inheritdoc cref="DamageTextOffset"/>
    public Vector3 SkillTextOffset { get; init; } = new(0, 3, 0);

    public BattleActionGraph? GetDeathEffect(bool isPlayer, bool isBoss) =>
        isPlayer ? PlayerDeathEffect : isBoss ? BossDeathEffect : EnemyDeathEffect;

    public BattleActionGraph? GetSpawnEffect(bool isPlayer, bool isBoss) =>
        isPlayer ? PlayerSpawnEffect : isBoss ? BossSpawnEffect : EnemySpawnEffect;

    public BattleActionGraph? GetUnspawnWinEffect(bool isPlayer, bool isBoss) =>
        isPlayer ? null : isBoss ? BattleWinBossUnspawn : BattleWinEnemyUnspawn;

    public BattleActionGraph? GetUnspawnLoseEffect(bool isPlayer, bool isBoss) =>
        isPlayer ? null : isBoss ? BattleLoseBossUnspawn : BattleLoseEnemyUnspawn;
}
