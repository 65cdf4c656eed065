/*
 * Builds the graphs that play when sailors, monsters and bosses appear, fall, cheer or leave, and
 * two more for rewards. Each is written once, when the class is first used, and kept in a
 * property; All gathers them. Static initializers run from top to bottom, so Overboard has to
 * stand above the graphs that read it. Bosses and monsters share LaughAndDive for a lost battle,
 * and both boss entrances share Rise.
 */
using Tidecall.Content.Models;
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>How fighters come and go. The battle client starts these itself, with the fighter as the caster.</summary>
public static class LifeGraphs
{
    // A dunked sailor comes up again beside the ride, where the hat floats.
    private static readonly Value Overboard = Caster.Middle * new Vector3(1, 0, 1);

    /// <summary>
    /// Both times count from the start of the script, so the Bubbles come 0.57 after the Splash,
    /// not 1.15 after it.
    /// </summary>
    public static BattleActionGraph PlayerDeathEffect { get; } = ActionScript.Write("sailor_down", script => script
        .Play(Caster, Move.Dunk).Show(Flourishes.Beaten, Caster.Front)
        .Until(0.58f).Show(Waters.Splash, Overboard).Sound("sailor-down")
        .Until(1.15f).Show(Waters.Bubbles, Overboard));

    /// <summary>
    /// The random wait spreads the sailors out, but Until names a moment on the script's clock. A
    /// sailor who starts at 0.35 therefore has 0.7 left for the Return move before Surfing begins
    /// at 1.05.
    /// </summary>
    public static BattleActionGraph PlayerSpawnEffect { get; } = ActionScript.Write("sailor_up", script => script
        .Wait(Value.Between(0, 0.35f)).Visible(Caster, true).Show(Waters.Fountain, Overboard).Play(Caster, Move.Return).Sound("sailor-up")
        .Until(1.05f).Play(Caster, Move.Surfing));

    // No two begin at the same time.
    public static BattleActionGraph PlayerCheerEffect { get; } = ActionScript.Write("sailor_cheers", script => script
        .Wait(Value.Between(0, 0.25f)).Play(Caster, Move.Victory));

    /// <summary>
    /// The wait is a Value and not a plain number, because this one graph serves all monsters and a
    /// fixed delay would have them laugh in step.
    /// </summary>
    public static BattleActionGraph EnemyGloatEffect { get; } = ActionScript.Write("monster_gloats", script => script
        .Wait(Value.Between(0, 0.25f)).Play(Caster, Move.Laugh));

    /// <summary>
    /// Hidden first, so that only bubbles show where the monster will rise. The later steps use
    /// Wait, so they shift with the random delay: after a wait of 0.3 it appears at 0.3 and
    /// splashes at 0.42.
    /// </summary>
    public static BattleActionGraph EnemySpawnEffect { get; } = ActionScript.Write("monster_up", script => script
        .Visible(Caster, false).ShowAround(Waters.Bubbles, Caster)
        .Wait(Value.Between(0.15f, 0.4f)).Visible(Caster, true).Play(Caster, Move.Spawn).Sound("monster-up")
        .Wait(0.12f).ShowAround(Waters.Splash, Caster));

    /// <summary>
    /// The monster is hidden last, at 1.1, so that the Death move can be seen and the Splash at
    /// 0.84 covers its going.
    /// </summary>
    public static BattleActionGraph EnemyDeathEffect { get; } = ActionScript.Write("monster_down", script => script
        .Play(Caster, Move.Death).Show(Flourishes.Beaten, Caster.Front)
        .Until(0.6f).Show(Flourishes.Hiccup, Caster.Front).Sound("monster-down")
        .Until(0.84f).ShowAround(Waters.Splash, Caster)
        .Until(1.1f).Visible(Caster, false));

    /// <summary>
    /// Plays no move: the monster vanishes at once, and the bubbles mark the place.
    /// </summary>
    public static BattleActionGraph BattleWinEnemyUnspawn { get; } =
        ActionScript.Write("monster_gone", script => script.Visible(Caster, false).ShowAround(Waters.Bubbles, Caster));

    /// <summary>
    /// With the two waits of 0.45 in LaughAndDive, a monster is gone 1.6 to 2 seconds after the
    /// start.
    /// </summary>
    public static BattleActionGraph BattleLoseEnemyUnspawn { get; } =
        ActionScript.Write("monster_laughs", script => LaughAndDive(script, Value.Between(0.7f, 1.1f), Waters.Splash));

    /// <summary>
    /// The lambda drops the script that Rise returns; the steps are already in it.
    /// </summary>
    public static BattleActionGraph BossSpawnEffect { get; } = ActionScript.Write("boss_up", script => Rise(script));

    /// <summary>
    /// The camera blend is added first and not waited for, so the boss rises while the camera
    /// moves. The title comes after the last step of Rise, at 1.5.
    /// </summary>
    public static BattleActionGraph BossIntroEffect { get; } = ActionScript.Write("boss_intro", script =>
        Rise(script.Then(new CameraBlendNode { ToCamera = CameraManager.Cameras.BossFirstApproach, WaitForFinish = false }))
            .Then(new ShowBossIntroTitleUI()).Sound("boss-title"));

    /// <summary>
    /// Three stages at fixed times: the blow, the boiling water at 0.85 and the Surge at 2.1. The
    /// boss is hidden half a second into the Surge, behind the water.
    /// </summary>
    public static BattleActionGraph BossDeathEffect { get; } = ActionScript.Write("boss_down", script => script
        .Play(Caster, Move.Death).Show(Flourishes.Triumph, Caster.Front).Sound("hit-critical").Shake(0.35f, 0.6f)
        .Until(0.85f).ShowAround(Waters.Boil, Caster).Sound("monster-down")
        .Until(2.1f).ShowAround(Waters.Surge, Caster).Sound("wave")
        .Until(2.6f).Visible(Caster, false));

    /// <summary>
    /// Hides the boss at once, as monster_gone does, but leaves an Afterglow in place of bubbles.
    /// </summary>
    public static BattleActionGraph BattleWinBossUnspawn { get; } =
        ActionScript.Write("boss_gone", script => script.Visible(Caster, false).ShowAround(Flourishes.Afterglow, Caster));

    /// <summary>
    /// Here the laugh has a fixed length, wrapped in a Value because LaughAndDive also takes random
    /// ones. The boss is gone after 1.2 + 0.45 + 0.45 = 2.1 seconds.
    /// </summary>
    public static BattleActionGraph BattleLoseBossUnspawn { get; } =
        ActionScript.Write("boss_laughs", script => LaughAndDive(script, Value.Number(1.2f), Waters.Surge));

    /// <summary>Has no caster: the player's boat is its target.</summary>
    public static BattleActionGraph CoinMagnetEffect { get; } =
        ActionScript.Write("coin_magnet", script => script.Show(Flourishes.Magnet, Target.Water + new Vector3(0, 0.8f, 0)));

    /// <summary>The caster is the enemy that flies off, the target the player's boat.</summary>
    public static BattleActionGraph QuickBattleReward { get; } = ActionScript.Write("quick_battle_reward", script => script
        .Show(Waters.Splash, Caster.Water).Show(Hits.Bonk, Caster.Water + new Vector3(0, 1.5f, 0)).Sound("hit-monster")
        .Throw(Missiles.Reward, Caster.Water + new Vector3(0, 1.5f, 0), Target.Water + new Vector3(0, 2, 0), Missiles.RewardFlight)
        .Show(Flourishes.Twinkle, Target.Water + new Vector3(0, 2, -1)));

    /// <summary>
    /// Must stay below the graphs: further up, it would read properties that are not set yet. A new
    /// graph has to be added here by hand.
    /// </summary>
    public static IReadOnlyList<BattleActionGraph> All { get; } =
    [
        PlayerDeathEffect, PlayerSpawnEffect, PlayerCheerEffect, EnemyGloatEffect, EnemySpawnEffect, EnemyDeathEffect,
        BattleWinEnemyUnspawn, BattleLoseEnemyUnspawn,
        BossSpawnEffect, BossIntroEffect, BossDeathEffect, BattleWinBossUnspawn, BattleLoseBossUnspawn, CoinMagnetEffect, QuickBattleReward,
    ];

    /// <summary>
    /// Until(1.5f) counts from the start of the script, so nothing that takes time may be added
    /// before this. Returns the script so that boss_intro can go on from there.
    /// </summary>
    private static ActionScript Rise(ActionScript script) => script
        .Visible(Caster, true).Play(Caster, Move.Spawn).ShowAround(Waters.Boil, Caster).Sound("wave").Shake(0.1f, 1.4f)
        .Until(1.5f).ShowAround(Waters.Surge, Caster).Shake(0.3f, 0.5f);

    /// <summary>
    /// Steps are spaced with Wait, not Until, because the length of the laugh may be random and the
    /// rest has to move with it.
    /// </summary>
    private static void LaughAndDive(ActionScript script, Value seconds, BattleActionAsset splash) => script
        .Play(Caster, Move.Laugh)
        .Wait(seconds).Play(Caster, Move.Dive)
        .Wait(0.45f).ShowAround(splash, Caster).Sound("monster-down")
        .Wait(0.45f).Visible(Caster, false);
}
