/*
 * Shows what the effects of simultaneous attacks cost to draw. A practice voyage supplies the
 * boats and the boss, and Report starts all the attacks, lets them run to a busy moment and draws
 * that moment with the effects' renderers on and off. The host does not step while drawing is
 * timed, so both variants show the same world. Each report leaves the scene ready for the next.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Effects;
using Tidecall.Proto;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>A boss fight in which everybody strikes at once, drawn with its effects and without.</summary>
public sealed class EffectsBenchmark : IBenchmark
{
    public string Name => "effects";

    public void Run()
    {
        using var window = new BenchWindow();
        using var host = new TestHost();
        using var painter = window.Serve();

        var voyage = PracticeVoyage.Current.WithRealModels().Launch(host);
        var actions = PracticeActions.Current.Launch(host);
        host.Run(1);
        var foes = voyage.BeginFight(host, BattleType.Boss);
        // Removes the particles that came with the foes, leaving the effects to the attacks.
        foes.GetAllBelow<ParticleSystem>().ForEach(sparks => sparks.Destroy());
        host.Run(3);

        SceneObject[] crew = [.. voyage.Fleet.ListAllBoats.Select(boat => boat.Object)];
        var boss = foes.Children[^1];
        Report("Four blows", Monsters.Grumblepuff.Body.RegularAttack);
        Report("Four blows and a spring tide", BossSkills.SpringTide);

        void Report(string what, SkillSpec ofBoss)
        {
            // The same seed for both reports, so that their random choices start alike.
            Rng.Seed(1);
            // Zip stops at the shorter list, so there is one blow for each boat that has a hero to
            // go with it.
            foreach (var (boat, hero) in crew.Zip(HeroClasses.All))
                Start(hero.Body.RegularAttack, boat, boss);
            Start(ofBoss, boss, crew);
            host.Run(0.9f);

            // This list is filled for its particle count; the painter is not given it.
            var list = new WorldDrawList();
            list.Fill(RenderWorld.Current, Camera.Main!, 9 / 16f);
            var renderers = actions.Pools.GetAllBelow<Renderer>();
            var costs = Measure.SideBySide(12, () => Draw(renderers, shown: true), () => Draw(renderers, shown: false));
            Console.WriteLine($"{what}, {list.Effects.Count} particles: {costs[0]}; without effects {costs[1]}");
            // The last drawing may have hidden the renderers. They belong to the pools, which the
            // next report draws on again, so they must not stay off. The three seconds that follow
            // let the attacks run on before new ones start.
            renderers.ForEach(renderer => renderer.Enabled = true);
            host.Run(3);
        }

        // The action is not awaited; it goes on while the host runs. Single throws unless exactly
        // one graph bears the skill's name.
        void Start(SkillSpec skill, SceneObject caster, params SceneObject[] targets) =>
            actions.Play(VisualActions.All.Single(graph => graph.Name == skill.VisualAction), caster, targets).Forget();

        void Draw(List<Renderer> effects, bool shown)
        {
            foreach (var effect in effects)
                effect.Enabled = shown;
            window.Present(painter.Paint(new RenderQuality(1, HasBloom: false)));
        }
    }
}
