namespace Tidecall.Battle;

public readonly record struct ExposedParameter(object Value, string ParamName);

/// <summary>Asks the scene to play a visual action. The simulation doesn't wait for it.</summary>
public interface IBASEvent
{
    string? AttackerID { get; }
    List<string?> TargetIDs { get; }
    string? VisualActionID { get; }
    bool IsExclusive { get; }
    IReadOnlyList<ExposedParameter> Parameters { get; }
}

public abstract class VisualActionEvent : EventBase, IBASEvent
{
    public Entity? Attacker { get; init; }
    public bool IsExclusive { get; init; }
    public string? VisualActionID { get; init; }
    public new IReadOnlyList<ExposedParameter> Parameters { get; init; } = [];

    public string? AttackerID => Attacker?.ID;
    public abstract List<string?> TargetIDs { get; }
}

public sealed class StartBASActionEvent : VisualActionEvent
{
    public Entity? Defender { get; init; }

    public override List<string?> TargetIDs => [Defender?.ID];
}

public sealed class StartBASActionMultiEvent : VisualActionEvent
{
    public IEnumerable<Entity> Targets { get; init; } = [];

    public override List<string?> TargetIDs => [.. Targets.Select(target => target.ID)];
}

/// <summary>Cancels the target's exclusive visual action.</summary>
public sealed class StopBASEvent : EventBase
{
    [InputValue] public Entity? Target { get; set; }

    public string? TargetID => Target?.ID;
}
