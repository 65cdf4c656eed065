/*
 * Holds the choreography of the crew's skills, looked up by key. Looks that need only one key are
 * mostly written inside the dictionary, while those shared by two keys, or open to other classes,
 * are methods below it. Each gets a script and an impact time and adds its steps in order, so the
 * order of the calls is the order of the show. Whatever has to travel starts before the impact by
 * the length of its flight or stunt, and hits, sounds and shakes follow at the impact.
 */
using Tidecall.Content.Models;
using static Tidecall.Content.Effects.Who;

namespace Tidecall.Content.Effects;

/// <summary>
/// Some positions are multiplied by a vector of ones and zeros to drop an axis. In headwind (0, 1,
/// 1) removes the sideways part, so the Gale is centred on x = 0 wherever the caster stands; in
/// thunderclap (1, 0, 1) puts the Thunder at height zero below each foe. In there_and_back the Wait
/// inside Each holds the next hit back by one leg of the boomerang's path. The firefly_swarm entry
/// passes QuickFlight because the Firefly's arc is made for that time.
/// </summary>
internal static class HeroSkillLooks
{
    /// <summary>By the key of the skill.</summary>
    public static IReadOnlyDictionary<string, Look> All { get; } = new Dictionary<string, Look>
    {
        ["knock_knock"] = KnockKnock,
        ["shell_up"] = Guarding,
        ["room_for_four"] = Guarding,
        ["second_breakfast"] = (script, impact) => script
            .Play(Caster, Move.Cast).Until(impact - Stunts.Lead).Show(Stunts.Sandwich, Caster.Overhead)
            .Until(impact).Show(Flourishes.Healing, Caster.Middle).Sound("heal"),

        ["sea_needle"] = SeaNeedle,
        ["there_and_back"] = (script, impact) => script
            .Cast(Flourishes.RedCharge, Move.Attack)
            .Until(impact - Stunts.Leg).Show(Stunts.Boomerang, Caster.Muzzle, out var boomerang).AimAtAll(boomerang).Sound("needle")
            .Until(impact).Each(foe => script.Land(Hits.Harpoon, foe).Sound("hit-wood").Wait(Stunts.Leg)),
        ["long_leap"] = (script, impact) => script
            .Cast(Flourishes.GoldCharge)
            .Until(impact - Stunts.LongLead).Show(Stunts.Leap, Caster.Middle, out var leap).Aim(leap, Caster.Muzzle, Target.Front)
            .Until(impact).Land(Hits.Heavy, Target, Target.Front).Show(Waters.Geyser, Target.Water).Sound("hit-critical").Shake(0.22f),
        ["foghorn"] = Foghorn,

        ["forked_spark"] = ForkedSpark,
        ["private_cloud"] = (script, impact) => script
            .Cast(Flourishes.VioletCharge).Until(impact - Missiles.Flight)
            .Throw(Missiles.Wisp, Caster.Muzzle, Target.Overhead, Missiles.Flight).Sound("storm"),
        ["headwind"] = (script, impact) => script
            .Cast(Flourishes.VioletCharge).Until(impact - 0.25f).Show(Flourishes.Gale, Caster.Middle * new Vector3(0, 1, 1)).Sound("wave")
            .Until(impact).Each(foe => script.Play(foe, Move.Hit)),
        ["thunderclap"] = (script, impact) => script
            .Cast(Flourishes.VioletCharge).Until(impact - Stunts.Lead)
            .Each(foe => script.Show(Stunts.Thunder, foe.Front * new Vector3(1, 0, 1)))
            .Until(impact).LandOnEach(Hits.Thunder).Sound("storm").Shake(0.25f),

        ["warm_note"] = Healing,
        ["shanty_for_four"] = Healing,
        ["wrong_note"] = WrongNote,
        ["encore"] = (script, impact) => script
            .Cast(Flourishes.AquaCharge).Until(impact).Sound("power-up")
            .Each(friend => script.Show(Flourishes.Singing, friend.Front).Show(Waters.Ripples, friend.Water)),

        ["glow_coat"] = (script, impact) => script
            .Cast(Flourishes.GoldCharge).Until(impact - Stunts.Lead)
            .Show(Stunts.Ribbon, Caster.Middle, out var ribbon).Aim(ribbon, Caster.Spine, Target.Spine, follows: true)
            .Until(impact).Sound("guard"),
        ["firefly_swarm"] = (script, impact) => script
            .Play(Caster, Move.Cast).Shoot(Missiles.Firefly, Hits.Lantern, impact, Missiles.QuickFlight).Sound("hit-magic"),
        ["bright_idea"] = (script, impact) => script
            .Cast(Flourishes.GoldCharge).Until(impact).Each(friend => script.Show(Flourishes.Twinkle, friend.Overhead)).Sound("power-up"),
        ["lights_out"] = (script, impact) => script
            .Cast(Flourishes.VioletCharge).Until(impact - Stunts.Lead)
            .Each(foe =>
                script.Show(Stunts.Lid, Caster.Muzzle, out var lid).Aim(lid, Caster.Spine, foe.Spine, follows: true, Value.Number(3)))
            .Until(impact).LandOnEach(Hits.Splat).Sound("hit-magic"),
    };

    /// <summary>
    /// The Hammer is shown one Stunts.Lead early, so that its swing is over when the Heavy hit
    /// appears at the impact.
    /// </summary>
    public static void KnockKnock(ActionScript script, float impact) => script
        .Cast(Flourishes.GreenCharge).Until(impact - Stunts.Lead).Show(Stunts.Hammer, Target.Front)
        .Until(impact).Land(Hits.Heavy, Target, Target.Front).Show(Waters.Geyser, Target.Water).Sound("hit-critical").Shake(0.14f);

    /// <summary>
    /// The sound belongs to the launch, so the script first moves to one Flight before the impact.
    /// Shoot is then given the impact itself, not the launch time.
    /// </summary>
    public static void SeaNeedle(ActionScript script, float impact) => script
        .Cast(Flourishes.RedCharge, Move.Attack).Until(impact - Missiles.Flight).Sound("needle")
        .Shoot(Missiles.Needle, Hits.Heavy, impact).Show(Waters.Splash, Target.Water).Shake(0.1f);

    /// <summary>
    /// Bolts have no flight: they appear at the impact, together with the hits. Each is a separate
    /// instance, aimed from the caster's spine to one foe's and told to follow, so that its ends
    /// stay on moving bodies.
    /// </summary>
    public static void ForkedSpark(ActionScript script, float impact) => script
        .Cast(Flourishes.VioletCharge).Until(impact)
        .Each(foe =>
            script.Show(Stunts.Bolt, Caster.Muzzle, out var bolt).Aim(bolt, Caster.Spine, foe.Spine, follows: true, Value.Number(0)))
        .LandOnEach(Hits.Thunder).Sound("storm").Shake(0.1f);

    /// <summary>
    /// Shoot gets the impact time, so no Until is needed here to place the launch.
    /// </summary>
    public static void WrongNote(ActionScript script, float impact) =>
        script.Cast(Flourishes.VioletCharge).Shoot(Missiles.SourNote, Hits.Sour, impact).Sound("dizzy");

    /// <summary>The four fireflies as one blow. The skill itself starts an action for each.</summary>
    public static void WholeSwarm(ActionScript script, float impact) =>
        script.Cast(Flourishes.GoldCharge).Shoot(Missiles.Swarm, Hits.Heavy, impact).Sound("hit-magic");

    /// <summary>
    /// Horn and Blare come one Flight before the impact, just as the Din rings set out, one for
    /// each target. Blare is also given the caster's bulk, which matters because a boss skill uses
    /// this method too.
    /// </summary>
    public static void Foghorn(ActionScript script, float impact) => script
        .Cast(Flourishes.GoldCharge).Until(impact - Missiles.Flight).Sound("horn").Show(Flourishes.Blare, Caster.Muzzle, Caster.Bulk)
        .ThrowAtEach(Missiles.Din, impact).LandOnEach(Hits.Din).Shake(0.14f, 0.6f);

    /// <summary>
    /// Nothing is thrown or landed, so the impact is marked by a sound alone. Serves both shell_up
    /// and room_for_four.
    /// </summary>
    private static void Guarding(ActionScript script, float impact) =>
        script.Cast(Flourishes.GreenCharge, Move.Guard).Until(impact).Sound("guard");

    /// <summary>
    /// Works for one friend or several, since the notes and the flourishes go through the script's
    /// targets; that is why warm_note and shanty_for_four can share it.
    /// </summary>
    private static void Healing(ActionScript script, float impact) => script
        .Cast(Flourishes.AquaCharge).ThrowAtEach(Missiles.WarmNote, impact)
        .Each(friend => script.Show(Flourishes.Healing, friend.Middle).Show(Flourishes.Singing, friend.Front)).Sound("heal");
}
