/*
 * Plays a fighter's lifecycle graphs in order through one queue. Each public method picks the
 * model's own effect or one from the settings and hands it to Play, which starts RunQueue if no
 * run is active; otherwise the active run takes the entry when its turn comes. Death, spawn and
 * boss intro first cancel what is playing and waiting, while cheers and departures line up behind
 * it.
 */
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Battles;

// How a fighter comes and goes: one graph at a time, which ends the skill that the fighter was busy with.
public sealed partial class DamageFeedbackHandler
{
    private readonly Queue<GraphPlayEntry> graphQueue = [];
    private readonly LatestRun graphs = new();

    public BattleActionGraph? DeathEffectOverride { get; init; }
    public BattleActionGraph? SpawnEffectOverride { get; init; }
    public BattleActionGraph? BossIntroEffectOverride { get; init; }

    /// <summary>After a battle that this enemy won.</summary>
    public BattleActionGraph? UnspawnWinEffectOverride { get; init; }

    /// <summary>After a battle that this enemy lost.</summary>
    public BattleActionGraph? UnspawnLoseEffectOverride { get; init; }

    public bool IsPlayingLifecycleAnim => graphs.IsActive;

    private bool IsBoss => !IsPlayer && Object.GetAbove<EnemyController>() is { IsBoss: true };

    public void Kill() => Play(new(DeathEffectOverride ?? Settings.GetDeathEffect(IsPlayer, IsBoss)), stopsOthers: true);

    public void Revive() => Play(new(SpawnEffectOverride ?? Settings.GetSpawnEffect(IsPlayer, IsBoss), ShowsRoot: true), stopsOthers: true);

    public void BossIntro() => Play(new(BossIntroEffectOverride ?? Settings.BossIntroEffect, ShowsRoot: true), stopsOthers: true);

    public void Celebrate() => Play(new(IsPlayer ? Settings.PlayerCheerEffect : Settings.EnemyGloatEffect), stopsOthers: false);

    /// <summary>
    /// The override is named for the enemy's result and the settings' effect for the player's,
    /// which is why Win stands beside Lose here.
    /// </summary>
    public void UnspawnOnPlayerLose(SceneObject target) =>
        Play(new(UnspawnWinEffectOverride ?? Settings.GetUnspawnLoseEffect(IsPlayer, IsBoss), target), stopsOthers: false);

    public void UnspawnOnPlayerWin(SceneObject target) =>
        Play(new(UnspawnLoseEffectOverride ?? Settings.GetUnspawnWinEffect(IsPlayer, IsBoss), target), stopsOthers: false);

    protected override void OnDestroyed() => StopAllGraphs();

    private void Play(GraphPlayEntry entry, bool stopsOthers)
    {
        // The request is dropped before anything is stopped, so graphs already queued are left
        // alone.
        if (!Object.ActiveInHierarchy)
        {
            PlatformLog.Error("DamageFeedbackHandler is getting a play graph request despite being disabled!", this);
            return;
        }

        if (stopsOthers)
            StopAllGraphs();
        // Checked after the stop: a missing death effect still ends the graphs that were playing.
        if (entry.Graph is null)
            return;

        graphQueue.Enqueue(entry);
        if (!graphs.IsActive)
            RunQueue(graphs.Start(services.NewTokenSource())).Forget();
    }

    private async Task RunQueue(LatestRun.Run run)
    {
        var (root, token) = (Root, run.Token);
        try
        {
            while (!token.IsCancellationRequested && graphQueue.TryDequeue(out var entry))
            {
                var context = new SceneActionContext { Source = root, Target = entry.Target };
                // Ends the skill graph on the root before the next lifecycle graph starts there,
                // at the highest priority an int can hold.
                services.Actions.CancelGraphForSceneObject(root);
                await services.Actions.StartGraph(entry.Graph, context, priority: int.MaxValue, cancellationToken: token);
                // A graph may leave the root switched off; after a spawn or boss intro it has to
                // be on. A cancelled run must not do this, since a newer graph may already be in
                // charge.
                if (entry.ShowsRoot && !token.IsCancellationRequested && Object.Active)
                    root.Active = true;
            }
        }
        finally
        {
            // A run that was overtaken shares the queue with its successor and must not clear the
            // successor's entries. The latest run clears what a cancellation or an exception left
            // behind.
            if (run.IsLatest)
                graphQueue.Clear();
            run.Dispose();
        }
    }

    private void StopAllGraphs()
    {
        graphQueue.Clear();
        graphs.Cancel();
    }

    private readonly record struct GraphPlayEntry(BattleActionGraph? Graph, SceneObject? Target = null, bool ShowsRoot = false);
}
