/*
 * Describes the kinds of monster and turns a team's letters into monsters. EnemyTeam weighs their
 * shares against each other to get real stats, then places their bodies in the battle. A monster
 * begins with a plain regular attack, which Attacks can replace with a scripted one.
 */
using Tidecall.Battle;
using static Tidecall.Battle.SlotType;

namespace Tidecall.Content.Combat;

/// <summary>Health and bite are shares: a monster's stats depend on the team it swims with.</summary>
public sealed record Monster(
    char Letter, string Name, SlotType Slot, double HealthShare, double BiteShare, int Armor, int AttackSpeed, int Evasion, double Radius)
{
    public string Key => Keys.Of(Name);

    /// <summary>Also the bundle and name of its model.</summary>
    public string Id => $"mob_{Key}";

    /// <summary>The name of its size class.</summary>
    public string Size => Radius > 1 ? "Medium" : "Small";

    public Body Body { get; private init; } = Body.Plain(Keys.Of(Name), Slot, Radius);

    /// <summary>How many whole blows one of its strikes is worth.</summary>
    public double BlowsPerStrike { get; init; } = 1;

    /// <summary>
    /// Returns a copy, so all else, such as BlowsPerStrike, carries over. Without an impact of its
    /// own, the attack lands at the slot's usual time.
    /// </summary>
    internal Monster Attacks(Action<Script, double> write, double? impact = null, decimal multiplier = 1) => this with
    {
        Body = Body with { RegularAttack = SkillSpec.RegularAttack(Key, impact ?? Body.ImpactOf(Slot), write, multiplier) },
    };
}

public static class Monsters
{
    public static readonly Monster Grumblepuff = new('G', "Grumblepuff", Melee, 1, 1, 8, 1500, 8, 1);

    /// <summary>
    /// EnemyTeam varies each kind by its position here, so inserting or moving an entry changes the
    /// stats that existing takes give. Glumlure hits two foes at 0.6 each, hence its 1.2 blows per
    /// strike, which its team's bite is shared out by.
    /// </summary>
    public static IReadOnlyList<Monster> All { get; } =
    [
        Grumblepuff,
        new('S', "Pinchard", Melee, 0.9, 0.85, 34, 1500, 6, 1),
        new('W', "Noodle Eel", Ranged, 0.75, 1.2, 6, 1700, 10, 1.2),
        new Monster('I', "Inkbonnet", Ranged, 0.95, 1, 8, 1700, 10, 1.2).Attacks((attack, impact) =>
            attack.Show(impact).Blow().Chance(0.25m, lucky => lucky.Boon(Statuses.Inked, StatType.Attack, -0.2, 3))),
        new Monster('L', "Glumlure", Ranged, 0.9, 1.1, 8, 1700, 8, 1.2) { BlowsPerStrike = 1.2 }.Attacks((attack, impact) =>
            attack.On(Targets.RandomFoes(2), impact, each => each.Blow()), impact: 0.5, multiplier: 0.6m),
        new('M', "Slapjack", Melee, 0.7, 0.7, 8, 900, 14, 1),
        new('Y', "Brolly Ray", Melee, 0.75, 1, 6, 1300, 40, 1),
        new('C', "Bonkfish", Melee, 1, 1.9, 8, 2400, 10, 1.2),
        new Monster('B', "Brrnacle", Ranged, 1, 0.95, 26, 1800, 5, 1.2).Attacks((attack, impact) =>
            attack.Show(impact).Blow().Chance(0.25m, lucky => lucky.Boon(Statuses.Chilled, StatType.AttackSpeed, 0.25, 3))),
        new('R', "Lordster", Melee, 1.5, 0.9, 30, 1700, 4, 1.4),
    ];

    /// <summary>
    /// Keeps order and repeats: "SG" gives Pinchard, then Grumblepuff.
    /// </summary>
    public static Monster[] Spell(string letters) => [.. letters.Select(Of)];

    /// <summary>
    /// Only a single match will do; an unknown letter and one used twice both throw.
    /// </summary>
    private static Monster Of(char letter) => All.Where(monster => monster.Letter == letter).ToArray() switch
    {
        [var monster] => monster,
        var namesakes => throw new KeyNotFoundException($"A team names the letter {letter}, which {namesakes.Length} monsters have."),
    };
}
