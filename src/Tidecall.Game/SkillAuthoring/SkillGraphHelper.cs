using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public static class SkillGraphHelper
{
    public static EngineJson RPGEngineSerializerSettings { get; } = new(logger: null);

    /// <summary>What is a scene object to a visual action is an entity to the simulation.</summary>
    public static Type ConvertToRPGEngineType(Type type) => type == typeof(SceneObject) ? typeof(Entity) : type;

    public static IEnumerable<GraphParameter> GetBuiltInParameters() =>
        BuiltInParameters.All.Select(builtIn => new GraphParameter(builtIn.Name, builtIn.Type));
}
