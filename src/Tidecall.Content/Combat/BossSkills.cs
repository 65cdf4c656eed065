/*
 * Pairs the name, figures and text of each boss skill with a lambda that writes its action
 * sequence from the moves. Bosses picks from these fields when it builds its table. The lambdas
 * name Multiplier and Bonus as parameters instead of repeating their numbers.
 */
using Tidecall.Battle;
using static Tidecall.Content.Combat.Script;
using static Tidecall.Content.Combat.Targets;

namespace Tidecall.Content.Combat;

/// <summary>Bosses always use the values of level 1.</summary>
public static class BossSkills
{
    public static readonly SkillSpec BigPinch = new("Big Pinch", 3, 2, 0.7, "One sailor takes {Multiplier:%%} damage.",
        (skill, impact) => skill.Show(impact).Blow());

    public static readonly SkillSpec SpringTide = new("Spring Tide", 4, 1, 0.8, "A wave hits the whole crew for {Multiplier:%%}.",
        (skill, impact) => skill.On(AllFoes, impact, each => each.Blow()));

    /// <summary>
    /// The harpooner has a skill of the same name, so this one sets its key itself.
    /// </summary>
    public static readonly SkillSpec Foghorn = new("Foghorn", 4, 0.6m, 0.6, "Two sailors reel for {Bonus} s.",
        (skill, impact) => skill.On(RandomFoes(2), impact, each => each.Blow().Dizzy())) { Key = "boss_foghorn", Bonus = 1.5m };

    /// <summary>
    /// Attack speed is the time between strikes, so raising it slows: 0.4 turns 1400 into 1960.
    /// </summary>
    public static readonly SkillSpec ColdSnap = new("Cold Snap", 3, 0.4m, 0.4, "The crew strikes {Multiplier:%%} slower for 5 s.",
        (skill, impact) => skill.On(AllFoes, impact, each => each.Boon(Statuses.ColdSnap, StatType.AttackSpeed, Multiplier, 5)));

    public static readonly SkillSpec SecondHelping = new("Second Helping", 4, 1.5m, 0.4, "Eats something and heals.",
        (skill, impact) => skill.Show(impact, Self).Heal(Self));

    /// <summary>
    /// No status ends this modifier. Reading the unmodified stat keeps each step at 0.2 of base
    /// attack.
    /// </summary>
    public static readonly SkillSpec Tantrum = new("Tantrum", 3, 0.2m, 0.4, "Gets angrier every time.",
        (skill, impact) => skill.Show(impact, Self)
            .GetStat(Self, StatType.Attack, Multiplier, "anger", applyModifiers: false)
            .Do("ApplyStatModifier", new { target = Self, stat = nameof(StatType.Attack), statBonus = "anger", modifierToken = "token" }));

    public static IReadOnlyList<SkillSpec> All { get; } = [BigPinch, SpringTide, Foghorn, ColdSnap, SecondHelping, Tantrum];
}
