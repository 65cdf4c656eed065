/*
 * Performs each hero skill, status, monster attack and boss skill, and checks that hits appear at
 * the skill's moment of impact. Perform does the timing for a single caster; hero skills are then
 * repeated by all four boats at once, where Settle alone judges the outcome. Foes are removed
 * along the way to make room for monsters and then bosses, so the three parts depend on their
 * order.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Effects;
using Tidecall.Game.BattleActions;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Testbed;

/// <summary>Every attack, skill and status, alone and then from four boats at once.</summary>
public sealed class SkillsScene : ArenaScene
{
    /// <summary>
    /// Seconds either side of the impact: no hit may exist this long before it, and one must exist
    /// this long after it.
    /// </summary>
    private const float Tolerance = 0.06f;

    /// <summary>
    /// Keys of skills that must leave no hit instance. The order counts: all but the last two are
    /// aimed at the crew, while those two go to the foes and still show no hit.
    /// </summary>
    private static readonly string[] Harmless =
    [
        "shell_up", "room_for_four", "second_breakfast", "warm_note", "shanty_for_four", "encore", "glow_coat", "bright_idea",
        "second_helping", "tantrum", "private_cloud", "headwind",
    ];

    /// <summary>
    /// Keys of skills that get the whole target list; others get its first entry.
    /// </summary>
    private static readonly string[] OnSeveral =
    [
        "room_for_four", "there_and_back", "foghorn", "forked_spark", "headwind", "thunderclap", "shanty_for_four", "encore", "bright_idea",
        "lights_out", "attack_glumlure", "spring_tide", "boss_foghorn", "cold_snap",
    ];

    protected override void Play()
    {
        LineUp(BattleType.Mobs);
        SceneObject[] foes =
            [Put(Monsters.All[0], NearPlace), Put(Monsters.All[2], new(3.8f, 0, 5)), Put(Monsters.All[3], new(-1.9f, 0, 9.5f))];
        foreach (var hero in HeroClasses.All)
        {
            // Picks the boat by its place in Crew; the class not named here falls to index 1.
            var caster =
                Crew[hero == HeroClasses.Harpooner ? 0 : hero == HeroClasses.Stormcaller ? 2 : hero == HeroClasses.Tidesinger ? 3 : 1];
            foreach (var skill in hero.Skills.Prepend(hero.Body.RegularAttack))
            {
                // The range drops the last two keys, so "headwind" is aimed at the foes although
                // it is harmless.
                var targets = Harmless[..^2].Contains(skill.Key) ? Crew : foes;
                Perform(skill, caster, targets);
                Settle([.. Crew.Select(boat => Actions.Play(GraphOf(skill.VisualAction), boat, Some(skill, targets)))]);
            }
        }

        foreach (var status in Statuses.All)
        {
            Step(status.Key);
            Task[] runs = [.. Crew[..2].Concat(foes[..2]).Select(carrier => Actions.Play(GraphOf(status.VisualAction), Crew[0], carrier))];
            Host.Run(1);
            Picture(status.Id);
            // Two boats and two foes carry the status, so four instances must be out after one
            // second. Fewer would mean that a carrier went without.
            Check("each carrier has a look of its own", Actions.Spawned.Count == runs.Length);
            Settle(runs);
        }

        // Frees NearPlace, where the melee monsters are about to stand.
        foes[0].Destroy();
        foreach (var monster in Monsters.All)
            PerformAs(Put(monster, monster.Slot == Battle.SlotType.Melee ? NearPlace : new(1.9f, 0, 9.5f)), monster.Body.RegularAttack);

        Film(CameraManager.Cameras.BossFighting);
        // This foe stands at the same depth as BossPlace, 1.9 to its side, so it goes before the
        // bosses come.
        foes[2].Destroy();
        foreach (var boss in Bosses.All.DistinctBy(boss => boss.Name))
            PerformAs(Put(boss), boss.Body.RegularAttack);
        // A skill that no boss has would make First throw.
        foreach (var skill in BossSkills.All)
            PerformAs(Put(Bosses.All.First(boss => boss.Skills.Contains(skill))), skill);
    }

    /// <summary>
    /// Throws if the name is missing or given twice, so a misspelt visual action stops the scene at
    /// once.
    /// </summary>
    private static BattleActionGraph GraphOf(string name) => VisualActions.All.Single(graph => graph.Name == name);

    private static SceneObject[] Some(SkillSpec skill, SceneObject[] targets) => OnSeveral.Contains(skill.Key) ? targets : targets[..1];

    private void PerformAs(SceneObject foe, SkillSpec skill)
    {
        // Puts index 1 in front, so a skill with one target strikes that boat rather than the
        // first.
        Perform(skill, foe, [Crew[1], Crew[0], .. Crew[2..]]);
        foe.Destroy();
    }

    private void Perform(SkillSpec skill, SceneObject caster, SceneObject[] targets)
    {
        Step(skill.Key);
        var run = Actions.Play(GraphOf(skill.VisualAction), caster, Some(skill, targets));
        var (start, impact) = (Clock.Time, (float)skill.Impact);
        // Relies on instance names: the effect of a blow has to end in " hit" to be noticed.
        bool IsHit() => Actions.Spawned.Exists(instance => instance.Name.EndsWith(" hit"));

        // With an impact at 0.5 s, the first picture comes at about 0.37, the checks at 0.44 and
        // 0.56, and the second picture at about 0.60.
        Host.Run(impact - 0.13f);
        Picture($"{skill.Key}-1");
        Host.RunUntil(() => Clock.Time - start >= impact - Tolerance);
        Check("no blow lands early", !IsHit());
        Host.RunUntil(() => Clock.Time - start >= impact + Tolerance);
        // The two sides must differ: a harmful skill needs a hit, a harmless one must have none.
        Check("the blow lands with its damage", IsHit() != Harmless.Contains(skill.Key));
        Host.Run(0.04f);
        Picture($"{skill.Key}-2");
        Settle(run);
    }
}
