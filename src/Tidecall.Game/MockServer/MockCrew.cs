using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>The crew of fixed strength that sails every battle of the mock server.</summary>
public static class MockCrew
{
    public const int Seed = 42;

    /// <summary>Sorts before every teammate, so that a battle looks the same for all heroes of a class.</summary>
    public const string HeroIdPrefix = "LocalCharacter_";

    public static IReadOnlyList<(string Id, string Name, Gender Gender, ClassType Class)> Teammates { get; } =
    [
        ("tank1", "Black Window", Gender.Female, ClassType.Tank1),
        ("dps1", "Yodel", Gender.Male, ClassType.Dps1),
        ("support1", "Mermaiden", Gender.Male, ClassType.Support1),
    ];

    /// <summary>The client plays the battle out with these stats, so a crew that is to lose must be weak enough to lose there too.</summary>
    public static Dictionary<StatType, int> Stats(bool isDoomed) => new()
    {
        [StatType.Health] = isDoomed ? 100 : 340,
        [StatType.Attack] = isDoomed ? 8 : 38,
        [StatType.Armor] = 0,
        [StatType.AttackSpeed] = 1200,
        [StatType.Hit] = 21,
        [StatType.Evasion] = 10,
        [StatType.Critical] = 33,
        [StatType.Tenacity] = 5,
        [StatType.Block] = 16,
        [StatType.Impale] = 2,
    };
}
