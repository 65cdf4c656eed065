namespace Tidecall.Content.Combat;

public sealed record StageSpec(int Number, string Place, EnemyTeam Team, EnemyTeam BossTeam)
{
    public Boss Boss => BossTeam.Boss!;
    public int MonsterLevel => StatBlock.Round(1 + 1.6 * (Number - 1));
}

public static class Stages
{
    private static readonly (string Place, string Team)[] Places =
    [
        ("First Puddle", "GGG"), ("Penny Shallows", "GGW"), ("Button Bank", "GSW"), ("Snack Rock", "SSW"), ("Two Jetties", "GGWW"),
        ("Teacup Bay", "SGI"), ("Ribbon Channel", "SSIW"), ("Left-Sock Lagoon", "GSII"), ("Sheep Leap", "GSIW"), ("The Empty Base", "SGGI"),

        ("Hammock Reef", "MMI"), ("Coconut Corner", "MMG"), ("Sunburn Sound", "MSL"), ("Grim Strait", "GSL"), ("Parasol Row", "YYL"),
        ("Siesta Shoal", "MYI"), ("Parrot Quarrel", "SYLL"), ("Glowing Gulf", "GMYL"), ("Last Ice Cream", "SSLI"),
        ("The Warm Dark", "MYSLL"),

        ("Cold Porch", "CCB"), ("Mitten Sound", "CMB"), ("Snore Glacier", "RMB"), ("Frozen Ferry", "CCBL"), ("Candle Pass", "RCB"),
        ("Chattering Teeth", "RYYB"), ("Slipper Floe", "RCLB"), ("Cocoa Crack", "CCYLB"), ("Night-Light Fjord", "RRLB"),
        ("The Bedchamber", "RCYLB"),
    ];

    public static IReadOnlyList<StageSpec> All { get; } = [.. Places.Select((row, i) => Stage(i + 1, row.Place, row.Team))];

    private static StageSpec Stage(int number, string place, string team)
    {
        var boss = Bosses.All.Last(boss => boss.FirstStage <= number);
        return new StageSpec(
            number, place, Takes.Give(new EnemyTeam(Monsters.Spell(team))), Takes.Give(new EnemyTeam(Monsters.Spell(boss.Helpers), boss)));
    }
}
