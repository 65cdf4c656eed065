/*
 * Fills a TableSet with the rows for combat: formations, behaviours, skill sequences, skills and
 * the looks of boss skills, then the monsters and bosses. Both kinds of enemy take the same path:
 * WriteBody adds the row of the body and returns its id, which WriteMob puts into the row of the
 * mob. Rows refer to each other by id alone.
 */
using Tidecall.Content.Combat;

namespace Tidecall.Content.Tables;

/// <summary>What the battle engine reads, and the monsters.</summary>
internal static class CombatTables
{
    public static void Write(TableSet tables)
    {
        tables.Set("rpgEnginePlayerLayouters", new { playerFormation = Formations.Player });
        foreach (var behaviour in Behaviours.All)
            tables.Add("rpgEngineMiscellaneousJsons", new { id = behaviour.Id, behaviourJson = behaviour.Json });
        foreach (var (id, definition) in SharedSequences.All)
            tables.Add("skillSharedDefinitions", new { id, definition });
        foreach (var skill in Skills.All)
            tables.Add("skillDefinitions", new { id = skill.Id, definition = skill.Compile() });
        // ConfigurationCheck reports a boss skill whose definition has no visual, so each one gets
        // its row here.
        foreach (var skill in BossSkills.All)
            tables.Add("bossSkillVisuals", new { definitionId = skill.Id }, Looks(tables, skill));
        // The argument is evaluated first, so the body's row is added before the mob's row that
        // names it. Monsters pass an empty list of skills and have just the regular attack of
        // their body.
        foreach (var monster in Monsters.All)
            WriteMob(tables, monster.Id, monster.Name, monster.Size, WriteBody(tables, monster.Key, monster.Body), []);
        foreach (var boss in Bosses.All)
            WriteMob(tables, boss.Id, boss.Name, boss.Size, WriteBody(tables, boss.Key, boss.Body), boss.Skills);
    }

    /// <summary>The columns with the name, description and icon of a skill.</summary>
    public static object Looks(TableSet tables, SkillSpec skill) => new
    {
        name = tables.Text($"Skill_{skill.Key}", skill.Name),
        description = tables.Text($"Skill_{skill.Key}_Info", skill.Text),
        assetBundle = skill.Id,
        assetName = skill.Id,
    };

    public static string WriteBody(TableSet tables, string figureKey, Body body)
    {
        // The id depends on the figure's key alone, so two bodies with the same key would share
        // one id. Attack, focus and movement go in as ids, and nothing here checks that they have
        // rows of their own.
        var id = $"body_{figureKey}";
        tables.Add("rpgEngineEntityData", new
        {
            id,
            slotType = body.Slot,
            colliderRadiusSize = body.Radius,
            regularAttackSkillDefinitionId = body.RegularAttack.Id,
            listOfFocusBehavioursIds = body.Focus.Select(focus => focus.Id),
            moveBehaviourId = body.Movement.Id,
        });
        return id;
    }

    private static void WriteMob(TableSet tables, string id, string name, string size, string bodyId, IEnumerable<SkillSpec> skills) =>
        tables.Add("mobs", new { id, name, size, rpgEngineEntityDataId = bodyId, skills = skills.Select(skill => skill.Id) },
            new OwnBundle(id));
}
