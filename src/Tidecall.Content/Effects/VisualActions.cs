/*
 * Turns skills and statuses into graphs, publishes them and checks their names. The graphs are
 * written once, when All is initialised. Build puts each in a bundle, and Finish looks through the
 * bundled assets for the fighters, so the entities must have been added by then.
 */
using Tidecall.Content.App;
using Tidecall.Content.Combat;
using Tidecall.Content.Sound;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Bundles;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>A visual action for every attack, skill and status, each in a bundle of its own name.</summary>
public sealed class VisualActions : IContentModule, IContentFinisher
{
    /// <summary>
    /// A skill or status without a look throws in here, so the error comes wrapped in a
    /// TypeInitializationException at the first use of this class.
    /// </summary>
    public static IReadOnlyList<BattleActionGraph> All { get; } = [.. Skills.All.Select(Of), .. Statuses.All.Select(Of)];

    public void Build(ContentWriter content)
    {
        content.Scene(AppScenes.Names.Boating, new SceneObject("Visual actions") { new BattleActionAssetManager() });
        foreach (var graph in All)
            content.Bundled(BundleGroups.BattleActions, graph.Name, graph.Name, new BattleActionBundleData { Graph = graph });
    }

    public void Finish(ContentWriter content)
    {
        // Rides are left out, so a graph may name a part that a ride lacks.
        List<SceneObject> fighters =
        [
            .. content.BundledAssets.Values.OfType<EntityBundleData>().Where(data => data is not RideEntityBundleData)
                .Select(data => data.EntityTemplate),
        ];
        foreach (var graph in All.Concat(LifeGraphs.All))
            GraphCheck.VerifyNames(graph, fighters, Tracks.InBank.Contains);
    }

    private static BattleActionGraph Of(SkillSpec skill)
    {
        // A regular attack is looked up by what follows the prefix: "attack_x" finds "x". Other
        // skills try the heroes' looks before the bosses', so a hero's look wins if both have the
        // key.
        var look = (skill.IsRegularAttack
            ? AttackLooks.All.GetValueOrDefault(skill.Key["attack_".Length..])
            : HeroSkillLooks.All.GetValueOrDefault(skill.Key) ?? BossSkillLooks.All.GetValueOrDefault(skill.Key))
            ?? throw new KeyNotFoundException($"The skill {skill.Key} has no look.");
        // GraphCheck lets only this kind of graph mark a hit, so skills need it where statuses do
        // with a plain one.
        return ActionScript.Write(
            new BattleActionAttackGraph { Name = skill.VisualAction }, script => look(script.Unless(Target.IsGone), (float)skill.Impact));
    }

    private static BattleActionGraph Of(StatusSpec status) => ActionScript.Write(status.VisualAction, script =>
    {
        // A new status needs an arm here, or All fails. The offset for "inked" goes 0.4 down and
        // 0.6 along negative z, the way in which Who.Front leaves the body.
        var (aura, place) = status.Key switch
        {
            "dizzy" => (Auras.Stars, Target.Overhead),
            "rain" => (Auras.Rain, Target.Overhead),
            "headwind" => (Auras.Gusts, Target.Middle),
            "inked" => (Auras.Drips, Target.Overhead + new Vector3(0, -0.4f, -0.6f)),
            "chilled" => (Auras.Chill, Target.Overhead),
            "cold_snap" => (Auras.Rime, Target.Middle),
            "shell_up" => (Auras.Shell, Target.Middle),
            "room_for_four" => (Auras.Shelter, Target.Middle),
            "glow_coat" => (Auras.Coat, Target.Middle),
            "encore" => (Auras.Notes, Target.Middle),
            "bright_idea" => (Auras.Idea, Target.Overhead),
            _ => throw new KeyNotFoundException($"The status {status.Key} has no look."),
        };
        script.Unless(Target.IsGone);
        if (status == Statuses.Dizzy)
            script.Sound("dizzy");
        script.Hold(aura, Target, place, script.Given(StatusSpec.Duration, byDefault: 2));
    });
}
