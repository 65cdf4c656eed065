namespace Tidecall.Battle;

public abstract class StartBASActionBase : InstantAction
{
    [ExposedObject("parameters")] public SerializedExposedParameter?[] ExposedParameters { get; init; } = [];
    [InputValue] public Entity? Attacker { get; set; }
    [InputValue] public bool IsExclusive { get; set; }
    [InputValue] public string? VisualActionID { get; set; }

    protected IReadOnlyList<ExposedParameter> ResolveParameters()
    {
        if (ExposedParameters.Length == 0)
            return [];

        var resolved = new List<ExposedParameter>(ExposedParameters.Length);
        foreach (var parameter in ExposedParameters)
        {
            if (parameter?.Resolve(Context, ParameterSet) is { } value)
                resolved.Add(new ExposedParameter(value, parameter.ParamName));
        }

        return resolved;
    }
}

public sealed class StartBASAction : StartBASActionBase
{
    [InputValue] public Entity? Defender { get; set; }

    protected override void Run() => Context.MessageHub.PublishMessage(new StartBASActionEvent
    {
        Attacker = Attacker,
        Defender = Defender,
        IsExclusive = IsExclusive,
        VisualActionID = VisualActionID,
        Parameters = ResolveParameters(),
    });
}

public sealed class StartBASMultiAction : StartBASActionBase
{
    [InputValue] public IEnumerable<Entity>? Targets { get; set; }

    protected override void Run() => Context.MessageHub.PublishMessage(new StartBASActionMultiEvent
    {
        Attacker = Attacker,
        Targets = Targets ?? [],
        IsExclusive = IsExclusive,
        VisualActionID = VisualActionID,
        Parameters = ResolveParameters(),
    });
}
