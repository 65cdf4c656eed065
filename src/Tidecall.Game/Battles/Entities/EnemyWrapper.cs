/*
 * Adds an enemy's entrance and exit to the mirrored entity. PrepareForCombat places it and picks
 * one of three entrances, and Spawned turns true once it has been revived or has begun its boss
 * intro.
 */
using Tidecall.Battle;

namespace Tidecall.Game.Battles;

public sealed class EnemyWrapper(EnemyController enemy, string entityID) : EntityWrapper(enemy.Object, entityID)
{
    public bool IsBoss { get; } = enemy.IsBoss;

    /// <summary>The boss rises alone, and the others wait until they are revived.</summary>
    public bool HasBossIntro { get; init; }

    public bool SkipIntro { get; init; }

    public int Level { get; init; }

    public bool Spawned { get; private set; }

    protected override HealthBarController.UIBarTypeEnum BarType =>
        IsBoss ? HealthBarController.UIBarTypeEnum.Boss : HealthBarController.UIBarTypeEnum.GenericEnemy;

    protected override BarOwner Owner => new(Figure.MobName, Figure.Avatar, Level, MaxHP);

    private EnemyController Figure { get; } = enemy;

    public override void PrepareForCombat(Vector2d position, float timeToCombat)
    {
        SceneNode.LocalPosition = ToScene(position);
        // Skipping the intro just switches the renderers on. In a fight with a boss intro the boss
        // plays it, while the others have their renderers switched off until a later Revive.
        if (SkipIntro || !HasBossIntro)
            Revive(silent: SkipIntro);
        else if (IsBoss)
            BossIntro();
        else
            Kill(silent: true);
    }

    public override void Revive(bool silent)
    {
        base.Revive(silent);
        Spawned = true;
    }

    public override void BossIntro()
    {
        base.BossIntro();
        Spawned = true;
    }

    public override void UnspawnOnPlayerLose(SceneObject target)
    {
        // An enemy that is already dead has nothing to play, so its renderers are switched off
        // instead.
        if (IsBoss || HP > 0)
            base.UnspawnOnPlayerLose(target);
        else
            Kill(silent: true);
    }
}
