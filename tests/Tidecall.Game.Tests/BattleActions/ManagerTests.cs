/*
 * Tests how BattleActionManager decides which graph may play on a fighter, and what remains once
 * runs end, are replaced or are cancelled. The fixture supplies the host clock, the fighters and
 * the Seen list that Mark steps write to. Small scripted graphs cover priorities and parameters. A
 * random stress run and a simulated boss fight then use the game's real visual graphs and look for
 * leftovers in the pools, waits and graph holders.
 */
using Tidecall.Battle;
using Tidecall.Content.Combat;
using Tidecall.Content.Effects;
using Tidecall.Content.Models;
using Tidecall.Game.BattleActions;

namespace Tidecall.Game.Tests.BattleActions;

public sealed class ManagerTests : ActionFixture
{
    private BattleActionManager Manager => Actions.Manager;

    [Fact]
    public void An_exclusive_run_replaces_one_of_its_own_priority_and_yields_to_a_higher()
    {
        var first = Start("first", priority: 0);
        Start("second", priority: 0);
        // A replaced run ends as a successful task, so whoever awaits it sees no cancellation.
        Assert.True(first.IsCompletedSuccessfully);
        Assert.Contains(Host.Log, line => line.Text.Contains("second with priority 0 cancelled and replace graph first"));

        // The highest priority replaces "second" during its one-second wait, and the later start
        // at priority 0 completes at once without playing. After 1.1 s "death" alone has reached
        // its mark, and the fighter is free again.
        Start("death", int.MaxValue);
        Assert.True(Start("refused", priority: 0).IsCompleted);
        Host.Run(1.1f);
        Assert.Equal(["death"], Seen);
        Assert.True(Manager.CanPlayGraph(Caster, 0));

        Task Start(string name, int priority) =>
            Manager.StartGraph(
                ActionScript.Write(name, script => script.Wait(1).Then(Mark(name))), new() { Source = Caster }, priority: priority);
    }

    [Fact]
    public void A_run_that_ends_before_its_first_step_leaves_no_entry()
    {
        // An empty graph finishes inside StartGraph. An entry kept for it would block the fighter
        // at priority 9.
        Assert.True(Manager.StartGraph(new BattleActionGraph(), new() { Source = Caster }, priority: 9).IsCompletedSuccessfully);
        Assert.Null(Manager.CancelGraphForSceneObject(Caster));
    }

    [Fact]
    public void Handed_in_parameters_win_over_defaults_and_an_unknown_one_is_logged()
    {
        var graph = ActionScript.Write("graph", script => script.Then(Mark(0), ("Input", script.Given("size", byDefault: 3))));
        Manager.StartGraph(graph, new(), [new(1, "colour"), new(5f, "size")]);
        // The second run passes no parameters and sees the default 3, so the 5 of the first run
        // does not stick to the shared graph.
        Manager.StartGraph(graph, new());
        Assert.Equal([5f, 3f], Seen);
        Assert.Contains("Parameter colour could not be found in graph graph", Assert.Single(Host.Problems).Text);
    }

    [Fact]
    public void A_thousand_runs_that_are_replaced_and_cancelled_at_random_leave_nothing_behind()
    {
        // The fixed seed repeats the same choices of graphs, fighters and limits, which makes a
        // failure reproducible.
        var dice = new Random(7);
        var template = Figures.Of(Monsters.Grumblepuff).EntityTemplate;
        SceneObject[] fighters = [.. Enumerable.Range(0, 6).Select(_ => template.Copy())];
        BattleActionGraph[] graphs =
            [.. VisualActions.All, LifeGraphs.EnemyDeathEffect, LifeGraphs.EnemySpawnEffect, LifeGraphs.QuickBattleReward];
        var (runs, waits) = (new List<Task>(), Host.PendingWaits);
        for (var run = 0; run < 1000; run++)
        {
            var graph = graphs[dice.Next(graphs.Length)];
            var context =
                new SceneActionContext { Source = fighters[dice.Next(6)], Targets = [.. dice.GetItems(fighters, dice.Next(1, 4))] };

            // A status holds its look until it ends or the next battle frees everything.
            var mayBeCut = !graph.Name.Contains("status");
            // Time limits of up to two seconds cancel some runs midway and let others finish
            // first.
            var token = mayBeCut ? Wait.Limit(TimeSpan.FromSeconds(dice.NextDouble() * 2)).Token : default;
            runs.Add(
                Manager.StartGraph(graph, context, priority: mayBeCut && run % 2 == 0 ? dice.Next(3) : null, cancellationToken: token));
            // Frees everything after runs 400 and 800, while other runs may still be under way.
            if (run % 400 == 399)
                Manager.FreeAllBattleAssets();
            Host.Frames(dice.Next(4));
        }

        Host.Run(4);
        Assert.Empty(Problems);
        Assert.All(runs, run => Assert.True(run.IsCompletedSuccessfully));
        Assert.Empty(Actions.Spawned);
        // Compared with the count taken before the loop, because the host may already have had
        // waits of its own.
        Assert.Equal(waits, Host.PendingWaits);
        Assert.All(fighters, fighter => Assert.Null(Manager.CancelGraphForSceneObject(fighter)));
    }

    [Fact]
    public void In_a_simulated_boss_fight_each_blow_is_shown_when_its_damage_is_dealt()
    {
        var crew = HeroClasses.All.Select(hero => hero.Body.ToEntity(hero.Name, hero.Archetype, hero.BaseStats, [])).Take(4);
        var data = Skills.Battle(crew, Stages.All[9].BossTeam, seed: 42);
        var template = Figures.Of(Monsters.Grumblepuff).EntityTemplate;
        foreach (var entity in data.PlayerTeamData.Entities.Concat(data.EnemyTeamData.Entities))
            Actions.Entities[entity.ID] = template.Copy();

        var (battle, damage, blows) = (Actions.Di.Resolve<IBattleManager>(), new DamageTimes(), new List<float>());
        battle.SubscribeMessageListener<IDamageEvent>(damage);
        battle.StartBattle(data, unpause: true);
        var shown = new List<SceneObject>();
        Host.Stepped += () =>
        {
            // The effect instances named "... hit" that were absent in the previous step count as
            // new blows and get the current time. AddRange reads the query before shown is
            // replaced, so the comparison uses the old list.
            var hits = Actions.Spawned.FindAll(instance => instance.Name.EndsWith(" hit"));
            blows.AddRange(hits.Except(shown).Select(_ => Clock.Time));
            shown = hits;
        };
        Host.RunUntil(() => battle.Outcome is not null, seconds: 60);
        Host.Frames(5);

        Assert.Empty(Problems);
        Assert.True(damage.Count > 20);
        // Checks one direction: every damage event needs a blow within 0.07 s of it, while a blow
        // without damage would pass.
        Assert.All(damage, time => Assert.InRange(blows.Min(blow => MathF.Abs(blow - time)), 0, 0.07f));

        Manager.FreeAllBattleAssets();
        Assert.Empty(Actions.Pools.Children);
        Assert.Empty(Actions.Graphs.Holders);
    }

    private sealed class DamageTimes : List<float>, IMessageReceiver<IDamageEvent>
    {
        public MessageAction OnMessageReceived(IDamageEvent message, bool consumed)
        {
            Add(Clock.Time);
            // Only listens: the message is reported as ignored after its time is noted.
            return MessageAction.Ignored;
        }
    }
}
