/*
 * Numbers the teams of the seas in one run from 1 and pairs each with a boss team for the same
 * stage. Both teams pass through Takes.Give, which attaches their recorded take.
 */
using Tidecall.Content.Tables;

namespace Tidecall.Content.Combat;

public sealed record StageSpec(int Number, Sea Sea, EnemyTeam Team, EnemyTeam BossTeam)
{
    public Boss Boss => BossTeam.Boss!;

    /// <summary>About that of a hero who gets here.</summary>
    public double HeroLevel => 1 + 1.6 * (Number - 1);

    /// <summary>
    /// Stage 2 gives 1 + 1.6 = 2.6, so level 3; stage 3 gives 4.2, so level 4.
    /// </summary>
    public int MonsterLevel => StatBlock.Round(HeroLevel);
}

public static class Stages
{
    public static IReadOnlyList<StageSpec> All { get; } =
        [.. Sea.All.SelectMany(sea => sea.Teams, (sea, team) => (sea, team)).Select((row, i) => Stage(i + 1, row.sea, row.team))];

    private static StageSpec Stage(int number, Sea sea, string team)
    {
        // Relies on Bosses.All being in ascending order of FirstStage, and throws if no boss has
        // started by this stage.
        var boss = Bosses.All.Last(boss => boss.FirstStage <= number);
        return new StageSpec(
            number, sea, Takes.Give(new EnemyTeam(Monsters.Spell(team))), Takes.Give(new EnemyTeam(Monsters.Spell(boss.Helpers), boss)));
    }
}
