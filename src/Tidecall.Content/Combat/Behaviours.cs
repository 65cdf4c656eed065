namespace Tidecall.Content.Combat;

public sealed record Behaviour(string Id, string Json);

public static class Behaviours
{
    // Both sides must chase to the same distance, or one flees from the other for ever.
    public static readonly Behaviour Chase = new("move_chase", Script.Text("BoidsMove", new { chaseDistance = 3.5, attackRange = 4 }));
    public static readonly Behaviour Stay = new("move_stay", Script.Text("StaticMove"));
    public static readonly Behaviour Closest = new("focus_closest", Script.Text("FocusOnClosest"));

    public static IReadOnlyList<Behaviour> All { get; } = [Chase, Stay, Closest];
}

/// <summary>Narrow and staggered, for an upright picture: the cameras come close, and nobody stands right behind another.</summary>
public static class Formations
{
    public static string Player { get; } = Script.Text(
        "PlayerLayouter", new { spreadX = 3.5, spreadY = 2.4, distance = -4, centralSpreadX = 3, rangeCentralSpreadY = -3 });

    public static string WithBoss { get; } = Grid(["", "", "Boss1", "", ""], ["Enemy1", "", "", "", "Enemy2"]);

    public static string Of(int monsters) => monsters switch
    {
        3 => Grid(["", "", "Enemy3", "", ""], ["Enemy1", "", "", "", "Enemy2"]),
        4 => Grid(["", "Enemy3", "", "Enemy4", ""], ["Enemy1", "", "", "", "Enemy2"]),
        5 => Grid(["", "Enemy4", "", "Enemy5", ""], ["Enemy1", "", "Enemy3", "", "Enemy2"]),
        _ => throw new ArgumentOutOfRangeException(nameof(monsters), monsters, "A team has three to five monsters."),
    };

    private static string Grid(params string[][] gridDefinition) =>
        Script.Text("GridLayouter", new { gridDefinition, spreadX = 1.9, spreadY = 4.5, centralOffsetY = 0, distance = 7.25 });
}
