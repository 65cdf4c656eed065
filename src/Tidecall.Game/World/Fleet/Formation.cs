using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.World;

/// <summary>Where a fight will want each member of the crew. Boats that start there get into line without running through each other.</summary>
internal static class Formation
{
    public static Func<TeamMemberSummary, Vector3> Of(IEnumerable<TeamMemberSummary> crew, Model model, Logger logger)
    {
        var (layout, skills) = (model.RpgEnginePlayerLayouters.PlayerFormation, new Dictionary<string, SkillData>());
        var fighters = crew.Select(member => (member.Id, Class: member.ClassType(model))).Select(member => DataConstructorHelper.CreateEntity(
            member.Id, member.Class.Archetype, member.Class.RpgEngineData, new StatData(), [], skills));

        // Only the battle itself knows its order.
        var battle = new BattleManagerCore(logger, TelemetryType.Hash);
        battle.StartBattle(
            new BattleData
            {
                PlayerTeamData = new() { Entities = [.. fighters], TeamLayouterJSON = layout },
                EnemyTeamData = new() { Entities = [], TeamLayouterJSON = layout },
                SkillsData = skills.ToDictionary(skill => skill.Key, skill => skill.Value.Container),
            },
            unpause: false);
        return member =>
        {
            var place = battle.GetEntityPosition(member.Id);
            return new Vector3((float)place.X, 0, (float)place.Y);
        };
    }
}
