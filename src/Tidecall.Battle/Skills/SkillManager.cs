/*
 * Keeps one prototype skill per ID and hands out pooled clones, each initialised with the caller's
 * parameters for one use; until InitSkills has run, as for an unknown ID, lookups give null.
 */
namespace Tidecall.Battle;

public sealed class SkillManager(BattleContext battleContext)
{
    private Dictionary<string, Skill> skills = [];

    public void InitSkills(Dictionary<string, SkillContainer> data) =>
        skills = data.ToDictionary(pair => pair.Key, pair => new Skill(pair.Key, pair.Value));

    public Skill? GetSkill(string name, ParameterSet parameters)
    {
        var skill = skills.GetValueOrDefault(name)?.Clone(battleContext.Pool);
        skill?.Init(battleContext, parameters);
        return skill;
    }

    public ISkillInformation? GetSkillInformation(string name) => skills.GetValueOrDefault(name);
}
