/*
 * Writes the seas as regions and environments, then each stage with its teams, rewards and monster
 * stats. WriteStage ties these together: WriteTeam adds a team and returns the id that the stage
 * row names, while the stats rows are found by stage number, level and type. The boss team goes
 * through the same two helpers as the ordinary team, under its own id and into its own stats
 * table.
 */
using Tidecall.Content.Combat;

namespace Tidecall.Content.Tables;

internal static class VoyageTables
{
    /// <summary>
    /// Applied after rounding: stage 10 gives 55 coins for a win, so its boss gives exactly 275.
    /// </summary>
    private const int BossRewardFactor = 5;

    public static void Write(TableSet tables)
    {
        foreach (var sea in Sea.All)
        {
            tables.Add("environments", new { id = sea.EnvironmentId, sceneBundle = sea.EnvironmentId }, new OwnBundle(sea.EnvironmentId));
            tables.Add("regions", new
            {
                id = sea.Id,
                continent = "three_seas",
                environment = sea.EnvironmentId,
                name = tables.Text($"Region_{sea.Number}", sea.Name),
                description = tables.Text($"Region_{sea.Number}_Info", sea.Text),
            }, new OwnBundle(sea.Id));
        }

        foreach (var stage in Stages.All)
            WriteStage(tables, stage);
    }

    private static void WriteStage(TableSet tables, StageSpec stage)
    {
        var experience = TableSet.Grown(12, 1.13, stage.Number);
        var coins = TableSet.Grown(20, 1.12, stage.Number);
        // Dots are counted back from the sea's last stage, so that one has a dot: in the first sea
        // stages 1, 4, 7 and 10. The cast cuts off any fraction of the hero's level before
        // LevelFor looks for gear, so 15.9 counts as 15 and drops level 13.
        tables.Add("stages", new
        {
            id = $"stage_{stage.Number}",
            stage = stage.Number,
            region = stage.Sea.Id,
            dot = (stage.Sea.LastStage - stage.Number) % 3 == 0,
            mobsTemplate = WriteTeam(tables, $"team_{stage.Number}", stage.Team),
            bossTemplate = WriteTeam(tables, $"team_{stage.Number}_boss", stage.BossTeam),
            expWin = experience,
            expBossWin = experience * BossRewardFactor,
            softCurrencyWin = coins,
            softCurrencyBossWin = coins * BossRewardFactor,
            hardCurrencyWin = 1,
            hardCurrencyWinChance = 0.08,
            hardCurrencyBossWin = 5,
            gearLevel = Gear.LevelFor((int)stage.HeroLevel),
            gearDropChance = 0.4,
            gearDropChanceBoss = 1,
        });

        WriteStats(tables, "mobStats", stage, stage.Team);
        WriteStats(tables, "bossMobStats", stage, stage.BossTeam);
        tables.Add("bossStats", StatsKey(stage, stage.Boss.Id), stage.BossTeam.StatsOf(stage.Boss));
        foreach (var skill in stage.Boss.Skills)
        {
            // Bosses use their skills at level 1 on all stages, so a single row per skill is
            // enough here, where heroes get one for each level.
            var overwrittenParams = skill.ParametersAt(1);
            tables.Add("bossSkills", new { definitionId = skill.Id, stageNumber = stage.Number, overwrittenParams });
        }
    }

    private static string WriteTeam(TableSet tables, string id, EnemyTeam team)
    {
        var mobs = team.Monsters.Select(monster => monster.Id);
        // A team without a boss yields null, and the boss column is then left out. Monsters that
        // occur twice stay twice in mobs.
        tables.Add("mobsTemplates", new { id, mobs, boss = team.Boss?.Id, rpgEngineLayoutJson = team.LayoutJson });
        return id;
    }

    private static void WriteStats(TableSet tables, string table, StageSpec stage, EnemyTeam team)
    {
        // Distinct keeps the key unique when a team has several monsters of one kind.
        foreach (var monster in team.Monsters.Distinct())
            tables.Add(table, StatsKey(stage, monster.Id), team.StatsOf(monster));
        // An extra row under the type "All", with Grumblepuff's stats in this team, whether or not
        // the team has one.
        tables.Add(table, StatsKey(stage, "All"), team.StatsOf(Monsters.Grumblepuff));
    }

    private static object StatsKey(StageSpec stage, string type) => new { stageNumber = stage.Number, level = stage.MonsterLevel, type };
}
