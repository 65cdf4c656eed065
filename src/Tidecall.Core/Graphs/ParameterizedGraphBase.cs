namespace Tidecall.Core;

public abstract class ParameterizedGraphBase : BaseGraph
{
    public List<GraphParameter> GraphParameters { get; init; } = [];

    public virtual IEnumerable<GraphParameter> EnumerateAllParameters() => GraphParameters;

    /// <summary>The exposed parameters that the graph reads, and a caller therefore supplies.</summary>
    public IEnumerable<GraphParameter> GetAllInputParameters() => ExposedWith<ParameterOutputNode>();

    /// <summary>The ports of a node that runs this graph.</summary>
    public IEnumerable<PortData> GetInputPorts() => IsValid ? GetAllInputParameters().Select(parameter => parameter.ToPort()) : [];

    /// <summary>The exposed parameters that the graph writes.</summary>
    public IEnumerable<GraphParameter> GetAllOutputParameters() => ExposedWith<ParameterInputNode>();

    /// <inheritdoc cref="GetInputPorts"/>
    public IEnumerable<PortData> GetOutputPorts() => IsValid ? GetAllOutputParameters().Select(parameter => parameter.ToPort()) : [];

    private IEnumerable<GraphParameter> ExposedWith<TNode>() where TNode : ParameterBaseNode =>
        GraphParameters.Where(parameter => parameter.IsExposed && Nodes.OfType<TNode>().Any(node => node.ParameterGUID == parameter.GUID));
}
