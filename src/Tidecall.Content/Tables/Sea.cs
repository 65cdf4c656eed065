using Tidecall.Content.Combat;
using Tidecall.Content.Scenery;
using Tidecall.Content.World;

namespace Tidecall.Content.Tables;

/// <summary>A region: its stages, one map and one environment.</summary>
public sealed record Sea(int Number, string Name, string Text)
{
    public static IReadOnlyList<Sea> All { get; } =
    [
        new(1, "Lullaby Bay", "Home waters. Somebody has taken the lighthouse.")
        {
            Teams = ["GGG", "GGW", "GSW", "SSW", "GGWW", "SGI", "SSIW", "GSII", "GSIW", "SGGI"],
            GearLevels = (1, 13),
            Look = SeaLook.LullabyBay,
            Scenery = SeaScenery.Bay,
            Weather = "ambient-lullaby",
            Tunes = null,
            Sight = new(510, 900),
        },
        new(2, "Parasol Atolls", "Sun, sand and something that glows.")
        {
            Teams = ["MMI", "MMG", "MSL", "GSL", "YYL", "MYI", "SYLL", "GMYL", "SSLI", "MYSLL"],
            GearLevels = (16, 28),
            Look = SeaLook.ParasolAtolls,
            Scenery = SeaScenery.Atolls,
            Weather = "ambient-parasol",
            Tunes = ["calypso", "siesta"],
            Sight = new(290, 1200),
        },
        new(3, "Lantern Floes", "Bring socks. Bring a lamp.")
        {
            Teams = ["CCB", "CMB", "RMB", "CCBL", "RCB", "RYYB", "RCLB", "CCYLB", "RRLB", "RCYLB"],
            GearLevels = (31, 49),
            Look = SeaLook.LanternFloes,
            Scenery = SeaScenery.Floes,
            Weather = "ambient-lantern",
            Tunes = ["music-box", "aurora"],
            Sight = new(790, 950),
        },
    ];

    /// <summary>The monsters of each stage, by their letters.</summary>
    public required IReadOnlyList<string> Teams { get; init; }

    /// <summary>From where to where there is gear of this sea.</summary>
    public required (int First, int Last) GearLevels { get; init; }

    public required SeaLook Look { get; init; }

    public required Func<Sea, SeaScenery.Coast> Scenery { get; init; }

    /// <summary>The track that is always heard.</summary>
    public required string Weather { get; init; }

    /// <summary>What is played under sail; null for the tunes that the game plays anyway.</summary>
    public required string[]? Tunes { get; init; }

    /// <summary>The middle of what a window shows of its map.</summary>
    public required Vector2 Sight { get; init; }

    /// <summary>Also the bundle and name of its map.</summary>
    public string Id => $"region_{Keys.Of(Name)}";

    /// <summary>Also the bundle and name of its scenery.</summary>
    public string EnvironmentId => $"environment_{Keys.Of(Name)}";

    /// <summary>The picture that its map is drawn on.</summary>
    public string Map => $"map-{Keys.Of(Name).Replace('_', '-')}";

    /// <summary>The number of its last stage.</summary>
    public int LastStage => All.Take(Number).Sum(sea => sea.Teams.Count);
}
