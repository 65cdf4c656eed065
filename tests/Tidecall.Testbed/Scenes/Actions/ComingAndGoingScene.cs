/*
 * Plays the graphs for appearing, dying and leaving on three monsters, two boats and a boss, and
 * checks after each whether the figures are still drawn. The same fighters are used again from
 * graph to graph, so the order matters: a graph that hides them is followed by a spawn before the
 * next one that needs them in sight. Watch does the work for each graph.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>Monsters, sailors and a boss appear, are beaten and leave.</summary>
public sealed class ComingAndGoingScene : ArenaScene
{
    protected override void Play()
    {
        LineUp(BattleType.Mobs);
        SceneObject[] foes = [Put(Monsters.All[0], NearPlace), Put(Monsters.All[2], new(5, 0, 3)), Put(Monsters.All[3], new(-4, 0, 7))];
        Watch(LifeGraphs.EnemySpawnEffect, foes, isSeenAfter: true, 0.2f, 0.6f);
        Watch(LifeGraphs.QuickBattleReward, foes, isSeenAfter: true, 0.4f);
        Watch(LifeGraphs.EnemyDeathEffect, foes, isSeenAfter: false, 0.15f, 0.75f, 1.05f);
        Watch(LifeGraphs.BattleWinEnemyUnspawn, foes, isSeenAfter: false);
        // The foes were hidden by the two graphs before, so they are brought back for the lost
        // battle below.
        Watch(LifeGraphs.EnemySpawnEffect, foes, isSeenAfter: true);
        Watch(LifeGraphs.PlayerDeathEffect, Crew[..2], isSeenAfter: true, 0.8f, 1.5f);
        Watch(LifeGraphs.BattleLoseEnemyUnspawn, foes, isSeenAfter: false, 1.55f);
        Watch(LifeGraphs.PlayerSpawnEffect, Crew[..2], isSeenAfter: true, 0.45f);

        Step("the coin magnet");
        // This effect has no source; the boat is its target.
        var magnet = Actions.Play(LifeGraphs.CoinMagnetEffect, null, Crew[0]);
        Host.Run(0.4f);
        Picture("coin_magnet");
        Settle(magnet);

        Film(CameraManager.Cameras.BossFighting);
        SceneObject[] boss = [Put(Bosses.All[1])];
        Watch(LifeGraphs.BossSpawnEffect, boss, isSeenAfter: true, 0.8f, 1.8f);
        Watch(LifeGraphs.BossDeathEffect, boss, isSeenAfter: false, 0.2f, 1.5f);
        Watch(LifeGraphs.BattleWinBossUnspawn, boss, isSeenAfter: false, 0.7f);
        Watch(LifeGraphs.BossSpawnEffect, boss, isSeenAfter: true);
        Watch(LifeGraphs.BattleLoseBossUnspawn, boss, isSeenAfter: false);
    }

    /// <summary>
    /// Moments are seconds from the start of the graph and must ascend, since the clock can't go
    /// back. With none, no picture is taken and just the end state is checked.
    /// </summary>
    private void Watch(BattleActionGraph graph, SceneObject[] fighters, bool isSeenAfter, params float[] moments)
    {
        Step(graph.Name);
        var start = Clock.Time;
        Task[] runs = [.. fighters.Select(fighter => Actions.Play(graph, fighter, Crew[0]))];
        foreach (var (index, moment) in moments.Index())
        {
            // Measured from the common start, not from the last picture: 0.2 and 0.6 give pictures
            // 1 and 2, the second 0.4 s after the first.
            Host.RunUntil(() => Clock.Time - start >= moment);
            Picture($"{graph.Name}-{index + 1}");
        }

        Settle(runs);
        Check($"they are {(isSeenAfter ? "seen" : "gone")}",
            fighters.All(fighter => fighter.GetBelow<FigureRenderer>()!.Enabled == isSeenAfter));
    }
}
