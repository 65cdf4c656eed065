/*
 * Lists the skills of each hero class, which HeroClasses hands to the class of the same name. Each
 * entry joins its figures and text to a lambda that receives a script and the moment of impact,
 * and appends moves to that script. Skills for the present focus or the hero begin with Show,
 * while those that pick targets go through On, which makes each target the focus in turn. Moves
 * such as Blow, Heal and Guard then act on that focus unless told otherwise.
 */
using Tidecall.Battle;
using static Tidecall.Content.Combat.Script;
using static Tidecall.Content.Combat.Targets;

namespace Tidecall.Content.Combat;

/// <summary>
/// Multiplier and bonus reach both script and text by name, but durations are plain numbers in
/// each. Whoever changes the 5 s of Shell Up must change the call and the text together.
/// </summary>
public static class HeroSkills
{
    /// <summary>
    /// Guard and Heal act on the focus by default, so the skills for the hero alone pass Self to
    /// them as well as to Show. Guard's multiplier is the part kept out: 0.3 lets 0.7 of the damage
    /// through.
    /// </summary>
    public static readonly SkillSpec[] Shellguard =
    [
        new("Knock Knock", 2, 1.8m, 0.5, "Knocks for {Multiplier:%%} damage. Nobody answers for {Bonus} s.",
            (skill, impact) => skill.Show(impact).Blow().Dizzy()) { Bonus = 1.5m },
        new("Shell Up", 2, 0.5m, 0.4, "Tucks in: {Multiplier:%%} less damage for 5 s.",
            (skill, impact) => skill.Show(impact, Self).Guard(Statuses.ShellUp, 5, Self)),
        new("Room for Four", 3, 0.3m, 0.4, "Everyone behind the shield! {Multiplier:%%} less damage for 4 s.",
            (skill, impact) => skill.On(WholeCrew, impact, each => each.Guard(Statuses.RoomForFour, 4))),
        new("Second Breakfast", 3, 2.2m, 0.4, "Finds a sandwich and heals {Multiplier:%%} of attack.",
            (skill, impact) => skill.Show(impact, Self).Heal(Self)),
    ];

    /// <summary>
    /// The delay after each blow of There and Back spaces the three hits 0.15 s apart.
    /// </summary>
    public static readonly SkillSpec[] Harpooner =
    [
        new("Sea Needle", 2, 2.2m, 0.6, "One straight throw for {Multiplier:%%} damage.",
            (skill, impact) => skill.Show(impact).Blow()),
        new("There and Back", 3, 1.2m, 0.5, "Through three foes and home again, {Multiplier:%%} each.",
            (skill, impact) => skill.On(NearestFoes(3), impact, each => each.Blow().Delay(0.15))),
        new("Long Leap", 3, 2.9m, 0.8, "Jumps at the biggest one for {Multiplier:%%} damage.",
            (skill, impact) => skill.On(BiggestFoe, impact, foe => foe.Blow())),
        new("Foghorn", 4, 1.2m, 0.5, "Very loud. Two foes take {Multiplier:%%} and reel for {Bonus} s.",
            (skill, impact) => skill.On(RandomFoes(2), impact, each => each.Blow().Dizzy())) { Bonus = 2 },
    ];

    /// <summary>
    /// Private Cloud's multiplier counts for each drop, so 0.6 over four seconds adds up to 2.4
    /// times attack.
    /// </summary>
    public static readonly SkillSpec[] Stormcaller =
    [
        new("Forked Spark", 2, 1.1m, 0.35, "Lightning that can't decide: {Multiplier:%%} to three foes.",
            (skill, impact) => skill.On(NearestFoes(3), impact, each => each.Blow())),
        new("Private Cloud", 2, 0.6m, 0.4, "Rains on one foe only: {Multiplier:%%} a second for 4 s. Armour won't help.",
            (skill, impact) => skill.Show(impact).Rain(4)),
        new("Headwind", 3, 0.25m, 0.4, "Foes hit {Multiplier:%%} weaker for 6 s.",
            (skill, impact) => skill.On(AllFoes, impact, each => each.Lower(Statuses.Headwind, StatType.Attack, 6))),
        new("Thunderclap", 4, 1.5m, 0.6, "Applause for everyone: {Multiplier:%%} damage.",
            (skill, impact) => skill.On(AllFoes, impact, each => each.Blow())),
    ];

    /// <summary>
    /// Encore lowers attack speed because the stat is the time between strikes: a multiplier of 0.2
    /// turns 1400 into 1120. Heals go by the singer's attack, not the patient's.
    /// </summary>
    public static readonly SkillSpec[] Tidesinger =
    [
        new("Warm Note", 2, 1.3m, 0.4, "Heals whoever needs it most for {Multiplier:%%} of attack.",
            (skill, impact) => skill.On(WeakestFriend, impact, friend => friend.Heal())),
        new("Shanty for Four", 3, 0.6m, 0.4, "Everybody sings, everybody heals {Multiplier:%%} of attack.",
            (skill, impact) => skill.On(WholeCrew, impact, each => each.Heal())),
        new("Wrong Note", 3, 1.8m, 0.5, "Hurts for {Multiplier:%%}. The foe needs {Bonus} s to recover.",
            (skill, impact) => skill.Show(impact).Blow().Dizzy()) { Bonus = 1.5m },
        new("Encore", 4, 0.2m, 0.4, "Faster! The crew strikes {Multiplier:%%} sooner for 6 s.",
            (skill, impact) => skill.On(WholeCrew, impact, each => each.Lower(Statuses.Encore, StatType.AttackSpeed, 6))),
    ];

    /// <summary>
    /// Each firefly picks a foe of its own, so several may choose the same one. The check for life
    /// lets a firefly whose foe has already fallen do nothing, while the others still fly.
    /// </summary>
    public static readonly SkillSpec[] Lanternkeeper =
    [
        new("Glow Coat", 2, 0.45m, 0.4, "Wraps the weakest in light: {Multiplier:%%} less damage for 6 s.",
            (skill, impact) => skill.On(WeakestFriend, impact, friend => friend.Guard(Statuses.GlowCoat, 6))),
        new("Firefly Swarm", 3, 0.9m, 0.25, "Four fireflies, {Multiplier:%%} each. They choose.",
            (skill, impact) => skill.For(4, firefly => firefly
                .Run(RandomFoes(1).Selector(Focus))
                .IfAlive(Focus, foe => foe.Show(impact, isExclusive: false).Blow()))),
        new("Bright Idea", 3, 0.6m, 0.4, "Everyone sees the weak spot: {Multiplier:%%} more critical for 6 s.",
            (skill, impact) => skill.On(WholeCrew, impact, each => each.Boon(Statuses.BrightIdea, StatType.Critical, Multiplier, 6))),
        new("Lights Out", 4, 1.4m, 0.5, "Two foes take {Multiplier:%%} and look for the switch for {Bonus} s.",
            (skill, impact) => skill.On(RandomFoes(2), impact, each => each.Blow().Dizzy())) { Bonus = 2 },
    ];
}
