namespace Tidecall.Core;

public abstract class ParameterizedGraphBase : BaseGraph
{
    public List<GraphParameter> GraphParameters { get; init; } = [];

    public virtual IEnumerable<GraphParameter> EnumerateAllParameters() => GraphParameters;

    /// <summary>The exposed parameters that the graph reads, and a caller therefore supplies.</summary>
    public IEnumerable<GraphParameter> GetAllInputParameters() => ExposedWith<ParameterOutputNode>();

    /// <summary>The exposed parameters that the graph writes.</summary>
    public IEnumerable<GraphParameter> GetAllOutputParameters() => ExposedWith<ParameterInputNode>();

    private IEnumerable<GraphParameter> ExposedWith<TNode>() where TNode : ParameterBaseNode =>
        GraphParameters.Where(parameter => parameter.IsExposed && Nodes.OfType<TNode>().Any(node => node.ParameterGUID == parameter.GUID));
}
