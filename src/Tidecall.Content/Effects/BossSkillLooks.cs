/*
 * Holds the choreography of boss skills, looked up by key. An entry is handed a script and the
 * time of impact; it returns nothing and works by adding steps to that script. Entries wind up
 * first, move on with Until, and show the outcome at the impact. Stunts are shown some time ahead
 * of it, so that their motion has run its course when the blow lands.
 */
using Tidecall.Content.Models;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>
/// Until takes a moment on the script's clock, not a duration: with the impact at 1, cold_snap
/// starts its Blizzard at 0.7 and lands Frost at 1. The boss_foghorn entry borrows the hero's
/// method, so an edit there changes both skills.
/// </summary>
internal static class BossSkillLooks
{
    /// <summary>By the key of the skill.</summary>
    public static IReadOnlyDictionary<string, Look> All { get; } = new Dictionary<string, Look>
    {
        ["big_pinch"] = (script, impact) => script
            .Cast(Flourishes.RedCharge).Until(impact - Stunts.LongLead)
            .ShowAround(Stunts.Claw, Target).Show(Waters.Splash, Target.Water).Sound("wave")
            .Until(impact).Land(Hits.Heavy, Target, Target.Front).Show(Waters.Geyser, Target.Water).Sound("hit-critical").Shake(0.3f),
        ["spring_tide"] = (script, impact) => script
            .Cast(Flourishes.AquaCharge).Until(impact - Stunts.LongLead)
            .Show(Stunts.Tide, Caster.Water).Show(Waters.Surge, Caster.Water).Sound("wave")
            .Until(impact).Each(sailor => script.Land(Hits.Water, sailor).Show(Waters.Splash, sailor.Water))
            .Sound("hit-monster").Shake(0.3f, 0.5f),
        ["boss_foghorn"] = HeroSkillLooks.Foghorn,
        ["cold_snap"] = (script, impact) => script
            .Cast(Flourishes.IceCharge).Until(impact - 0.3f).Show(Flourishes.Blizzard, Caster.Water + new Vector3(0, 2.5f, -2))
            .Until(impact).LandOnEach(Hits.Frost).Sound("frost"),
        ["second_helping"] = (script, impact) => script
            .Play(Caster, Move.Cast).Until(impact - Stunts.Lead)
            .Show(Stunts.Fish, Caster.Muzzle + new Vector3(0, -0.8f, -1.5f), Caster.Bulk)
            .Until(impact).Show(Flourishes.Healing, Caster.Front, Caster.Bulk).Sound("heal"),
        ["tantrum"] = (script, impact) => script
            .Cast(Flourishes.RedCharge).Until(impact)
            .Show(Flourishes.Steam, Caster.Overhead + new Vector3(0, -1, 0), Caster.Bulk).Show(Waters.Surge, Caster.Water)
            .Sound("horn").Shake(0.2f, 0.7f),
    };
}
