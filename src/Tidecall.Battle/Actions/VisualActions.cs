/*
 * Publishes visual action events for one defender or for several targets. A subclass takes its
 * event from the pool and sets the target part, then Publish fills in the common fields, resolves
 * the parameters and sends it.
 */
namespace Tidecall.Battle;

public abstract class StartBASActionBase : InstantAction
{
    [ExposedObject("parameters")] public SerializedExposedParameter?[] ExposedParameters { get; init; } = [];
    [InputValue] public Entity? Attacker { get; set; }
    [InputValue] public bool IsExclusive { get; set; }
    [InputValue] public string? VisualActionID { get; set; }

    protected void Publish(VisualActionEvent message)
    {
        message.Attacker = Attacker;
        message.IsExclusive = IsExclusive;
        message.VisualActionID = VisualActionID;
        message.Parameters = ResolveParameters();
        // Sent last, because receivers may read the message as soon as it is published.
        Context.MessageHub.PublishMessage(message);
    }

    private IReadOnlyList<ExposedParameter> ResolveParameters()
    {
        if (ExposedParameters.Length == 0)
            return [];

        var resolved = Context.Pool.NewList<ExposedParameter>();
        foreach (var parameter in ExposedParameters)
        {
            // Empty slots and parameters without a value are left out, so the list can be shorter
            // than ExposedParameters, and receivers have to go by name and not by position.
            if (parameter?.Resolve(Context, ParameterSet) is { IsNull: false } value)
                resolved.Add(new ExposedParameter(value, parameter.ParamName));
        }

        return resolved;
    }
}

public sealed class StartBASAction : StartBASActionBase
{
    [InputValue] public Entity? Defender { get; set; }

    protected override void Run()
    {
        var message = Context.Pool.New<StartBASActionEvent>();
        message.Defender = Defender;
        Publish(message);
    }
}

public sealed class StartBASMultiAction : StartBASActionBase
{
    [InputValue] public IEnumerable<Entity>? Targets { get; set; }

    protected override void Run()
    {
        var message = Context.Pool.New<StartBASActionMultiEvent>();
        // Receivers get an empty sequence, not null, when no targets are set.
        message.Targets = Targets ?? [];
        Publish(message);
    }
}
