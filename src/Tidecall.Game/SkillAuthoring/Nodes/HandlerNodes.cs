/*
 * Compiles handler nodes into an AddEntityHandler action that holds the handler itself under
 * "handler". Settings such as the multiplier go into the inner object, while the target and the
 * token belong to the adding and go into the outer one.
 */
using System.Text.Json.Serialization;
using Tidecall.Battle;

namespace Tidecall.Game.SkillAuthoring;

public abstract class RPGEngineHandlerBaseNode : RPGEngineBaseContainerNode
{
    [Input, IgnorePort] public Entity? Target { get; set; }
    [Output("Modifier Token"), IgnorePort] public ModifierToken? HandlerToken { get; set; }
    [Input("Base Value"), Authored] public int BaseValue { get; set; }
    [Input, Authored] public double Multiplier { get; set; }
    [Input, Authored, JsonPropertyName(nameof(Priority))] public int Priority { get; set; }

    public override string Name => $"Add {base.Name}";

    protected override string ContainerType => nameof(AddEntityHandler);
    protected override string ContainedObjectName => "handler";

    public override ActionMap Parse(SkillGraphAnonymousParameterContainer container)
    {
        // Target and HandlerToken carry IgnorePort, so base.Parse leaves them out of the inner
        // object. Unlike there, an unconnected target is added as null.
        var map = base.Parse(container);
        map.Add("target", ParsePort(GetPort(nameof(Target))!, container));
        map.Add("handlerToken", ParsePort(GetPort(nameof(HandlerToken))!, container));
        return map;
    }
}

public sealed class BlockStatusHandlerNode : RPGEngineHandlerBaseNode;

public sealed class DamageHandlerNode : RPGEngineHandlerBaseNode
{
    [Input("Damage Type"), Authored] public DamageType DamageFilter { get; set; }
}

public sealed class HealthHandlerNode : RPGEngineHandlerBaseNode;
