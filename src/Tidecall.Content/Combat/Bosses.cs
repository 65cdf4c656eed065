using Tidecall.Battle;
using static Tidecall.Content.Combat.BossSkills;

namespace Tidecall.Content.Combat;

/// <summary>One appearance of a boss, from its first stage until the next one takes over.</summary>
public sealed record Boss(
    int FirstStage, string Name, string Look, int AttackSpeed, double Radius, IReadOnlyList<SkillSpec> Skills, string Helpers)
{
    public string Key => Look.Length == 0 ? Keys.Of(Name) : $"{Keys.Of(Name)}_{Look}";

    /// <summary>Also the bundle and name of its model.</summary>
    public string Id => $"mob_{Key}";

    /// <summary>The name of its size class.</summary>
    public string Size => "Huge";

    /// <summary>Whoever fights hand to hand keeps so much farther off that the boss's face stays free.</summary>
    private const double Berth = 2.2;

    /// <summary>All looks of a boss share one regular attack.</summary>
    public Body Body { get; } = Body.Plain(Keys.Of(Name), SlotType.Boss, Radius + Berth);
}

public static class Bosses
{
    public static IReadOnlyList<Boss> All { get; } =
    [
        new(1, "Sergeant Pinchard", "", 1600, 1.8, [BigPinch], "GG"),
        new(4, "Madam Beacon", "", 1700, 2.6, [SpringTide], "SS"),
        new(7, "Madam Beacon", "washing", 1700, 2.6, [SpringTide, BigPinch], "SG"),
        new(10, "Madam Beacon", "lit", 1800, 2.6, [BigPinch, SpringTide, Foghorn], "GG"),
        new(11, "Count Glumlure", "", 1700, 2, [Foghorn], "MM"),
        new(14, "Old Grimtide", "", 1800, 2.8, [Foghorn, SpringTide, BigPinch], "SG"),
        new(17, "Old Grimtide", "aglow", 1800, 2.8, [SecondHelping, SpringTide], "SM"),
        new(20, "Old Grimtide", "crowned", 1800, 2.8, [SpringTide, Foghorn, Tantrum], "SS"),
        new(21, "Major Bonkfish", "", 2200, 2, [BigPinch], "MM"),
        new(24, "Lord Brrington", "", 1800, 2.8, [ColdSnap, Foghorn], "CM"),
        new(27, "Lord Brrington", "quilt", 1800, 2.8, [ColdSnap, SecondHelping], "YY"),
        new(30, "Lord Brrington", "flame", 1800, 2.8, [ColdSnap, SpringTide, Tantrum], "RC"),
    ];
}
