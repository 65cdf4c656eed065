/*
 * Maps the key of a figure to the look of its regular attack, a function that writes the
 * animation, missiles, hits and sounds into a script. Melee, Ranged and Boss make such functions
 * from a few assets, and Hero wraps one of them together with a skill's look. The functions only
 * run when a script is written; impact is the time in seconds at which the blow should land.
 */
using Tidecall.Content.Models;
using Tidecall.Game.BattleActions;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>Everybody's regular attack, by the key of the figure.</summary>
internal static class AttackLooks
{
    /// <summary>
    /// Passed to OnceIn as the rarity of the flourish; a larger number makes it rarer.
    /// </summary>
    private const int StrikesForAFlourish = 3;

    /// <summary>
    /// The index initialiser replaces a repeated key without an error, and looking up a figure that
    /// is missing throws. The "glumlure" entry is written out because it throws at each target and
    /// lands on each, which the helpers for a single target do not do.
    /// </summary>
    public static IReadOnlyDictionary<string, Look> All { get; } = new Dictionary<string, Look>
    {
        ["shellguard"] = Hero(Melee(Hits.Hammer, "hit-wood"), HeroSkillLooks.KnockKnock),
        ["harpooner"] = Hero(Ranged(Missiles.Harpoon, Hits.Harpoon, "hit-wood"), HeroSkillLooks.SeaNeedle),
        ["stormcaller"] = Hero(Ranged(Missiles.Spark, Hits.Spark, "hit-magic"), HeroSkillLooks.ForkedSpark),
        ["tidesinger"] = Hero(Ranged(Missiles.Song, Hits.Song, "hit-magic"), HeroSkillLooks.WrongNote),
        ["lanternkeeper"] = Hero(Melee(Hits.Lantern, "hit-wood"), HeroSkillLooks.WholeSwarm),

        ["grumblepuff"] = Melee(Hits.Bump),
        ["pinchard"] = Melee(Hits.Pinch),
        ["noodle_eel"] = Ranged(Missiles.Spit, Hits.Water),
        ["inkbonnet"] = Ranged(Missiles.InkBlob, Hits.Splat),
        ["glumlure"] = (script, impact) => script
            .Play(Caster, Move.Attack).ThrowAtEach(Missiles.Lure, impact, Missiles.QuickFlight).LandOnEach(Hits.Lure).Sound("hit-magic"),
        ["slapjack"] = Melee(Hits.Slap),
        ["brolly_ray"] = Melee(Hits.Slap),
        ["bonkfish"] = Melee(Hits.Bonk, "hit-wood"),
        ["brrnacle"] = Ranged(Missiles.Icicle, Hits.Icicle, "frost"),
        ["lordster"] = Melee(Hits.Pinch),

        ["sergeant_pinchard"] = Boss(Missiles.Billow, Hits.Pinch),
        ["madam_beacon"] = Boss(Missiles.Beam, Hits.Bonk),
        ["count_glumlure"] = Boss(Missiles.Gleam, Hits.Lure),
        ["old_grimtide"] = Boss(Missiles.Gleam, Hits.Water),
        ["major_bonkfish"] = Boss(Missiles.Billow, Hits.Bonk),
        ["lord_brrington"] = Boss(Missiles.Snowball, Hits.Icicle),
    };

    /// <summary>Now and then a hero shows the look of a skill, so that the class has its character without any.</summary>
    private static Look Hero(Look plain, Look flourish) =>
        (script, impact) => script.OnceIn(StrikesForAFlourish, rare => flourish(rare, impact), usual => plain(usual, impact));

    /// <summary>
    /// Until(impact) stands between the move and the hit, so the hit, the ripples and the sound
    /// come at the impact and not at the start of the swing.
    /// </summary>
    private static Look Melee(BattleActionAsset hit, string sound = "hit-monster") =>
        (script, impact) =>
            script.Play(Caster, Move.Attack).Until(impact).Land(hit, Target).Show(Waters.Ripples, Target.Water).Thud(sound);

    /// <summary>
    /// Shoot is given the impact time and both assets, so there is no Until here as in Melee: the
    /// missile has to leave before the impact to arrive on time.
    /// </summary>
    private static Look Ranged(BattleActionAsset missile, BattleActionAsset hit, string sound = "hit-monster") =>
        (script, impact) => script.Play(Caster, Move.Attack).Shoot(missile, hit, impact).Thud(sound);

    /// <summary>
    /// Differs from Ranged by the quick flight, the splash and the shake, which make the blow look
    /// heavier. The sound is fixed, so a boss that needs another one needs a parameter here, as
    /// Melee and Ranged have.
    /// </summary>
    private static Look Boss(BattleActionAsset missile, BattleActionAsset hit) => (script, impact) => script
        .Play(Caster, Move.Attack).Shoot(missile, hit, impact, Missiles.QuickFlight)
        .Show(Waters.Splash, Target.Water).Shake(0.12f).Thud("hit-monster");
}
