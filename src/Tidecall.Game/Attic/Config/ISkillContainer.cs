using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Game.Attic;

/// <summary>Anything that carries a skill together with values of its own for it.</summary>
public interface ISkillContainer
{
    ActionSequenceEntry Skill { get; }
    Dictionary<string, string> OverwrittenSkillParameters { get; }
}

public static class SkillContainerExtensions
{
    public static SkillContainer GetSkill(this ISkillContainer container) =>
        new(container.Skill.Definition) { OverwrittenParameters = container.OverwrittenSkillParameters };
}
