/*
 * Lets a graph read and write named parameters that live in the execution context.
 * ParameterInputNode stores what arrives at its port under ParameterName, and ParameterOutputNode
 * fetches the value by that name. The fields are plain objects; MainPort gives their ports the
 * parameter's name and type.
 */
namespace Tidecall.Core;

public abstract class ParameterBaseNode : BaseNode
{
    public const string PortIdentifier = "NamedParameterBaseNodeMainNode";

    [Authored] public string ParameterName { get; set; } = "";
    [Authored] public SerializableType ParameterType { get; set; } = new();
    [Authored] public string? ParameterGUID { get; set; }

    public override string Name => ParameterName;

    /// <summary>
    /// Copies the values, so a parameter renamed later needs another Bind. Processing goes by the
    /// name, while ParameterizedGraphBase matches nodes to parameters by GUID.
    /// </summary>
    public virtual void Bind(GraphParameter parameter) =>
        (ParameterName, ParameterType, ParameterGUID) = (parameter.Name, parameter.Type, parameter.GUID);

    public abstract string GetFieldPortName();

    /// <summary>
    /// If ParameterType can't be resolved, DisplayType is null, and TypeAdapter then finds the port
    /// connectable to nothing.
    /// </summary>
    private protected PortData MainPort() =>
        new() { Identifier = PortIdentifier, DisplayName = ParameterName, DisplayType = ParameterType, AcceptMultipleEdges = true };

    private protected Dictionary<string, object?> ValuesOf(IGraphExecutionContext? context) =>
        (context as IParameterizedExecutionContext)?.Values
        ?? throw new InvalidOperationException($"The parameter {ParameterName} needs a context that holds values.");
}

/// <summary>Writes a parameter.</summary>
public class ParameterInputNode : ParameterBaseNode
{
    [Input("In")] public object? Input { get; set; }

    public override string GetFieldPortName() => nameof(Input);

    protected override void OnProcess(IGraphExecutionContext? context) => ValuesOf(context)[ParameterName] = Input;

    [CustomPortBehavior(nameof(Input))]
    private IEnumerable<PortData> InputPort(List<SerializableEdge> edges) => [MainPort()];
}

/// <summary>Reads a parameter.</summary>
public class ParameterOutputNode : ParameterBaseNode
{
    [Output("Out", allowMultiple: true)] public object? Output { get; set; }

    public override string GetFieldPortName() => nameof(Output);

    /// <summary>
    /// A name that the context doesn't hold gives null, not an error.
    /// </summary>
    protected override void OnProcess(IGraphExecutionContext? context) => Output = ValuesOf(context).GetValueOrDefault(ParameterName);

    [CustomPortBehavior(nameof(Output))]
    private IEnumerable<PortData> OutputPort(List<SerializableEdge> edges) => [MainPort()];
}
