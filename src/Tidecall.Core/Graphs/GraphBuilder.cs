namespace Tidecall.Core;

/// <summary>
/// Makes a graph in code and refuses what couldn't work: a port that doesn't exist, types that don't fit, two edges into one input.
/// A node joins the graph when it is first mentioned.
/// </summary>
public class GraphBuilder<TGraph>(TGraph graph) where TGraph : BaseGraph
{
    private const string FlowIn = "In", FlowOut = "Out";

    public TGraph Graph => graph;

    public T Add<T>(T node) where T : BaseNode => graph.Nodes.Contains(node) ? node : graph.AddNode(node);

    /// <summary>The identifier is needed only to choose among several ports of one field.</summary>
    public NodePort Port(BaseNode node, string fieldName, string? identifier = null)
    {
        var ports = Add(node).GetAllPorts()
            .Where(port => port.FieldName == fieldName && (identifier is null || port.PortData.Identifier == identifier))
            .ToList();
        return ports is [var only] ? only : throw Fault($"{node} has {ports.Count} ports called {fieldName} {identifier}".TrimEnd());
    }

    public void Connect(BaseNode from, string outputField, BaseNode to, string inputField) =>
        Connect(Port(from, outputField), Port(to, inputField));

    public void Connect(NodePort output, NodePort input)
    {
        if (output.FieldInfo.IsInput || !input.FieldInfo.IsInput)
            throw Fault($"{output} to {input} doesn't lead from an output to an input");
        if (!TypeAdapter.MayFit(output.PortData.DisplayType, input.PortData.DisplayType))
            throw Fault($"{output} gives a {output.PortData.DisplayType?.Name}, but {input} takes a {input.PortData.DisplayType?.Name}");
        if (input.Edges.Count > 0 && !input.PortData.AcceptMultipleEdges)
            throw Fault($"{input} takes a single edge");
        graph.Connect(input, output);
    }

    /// <summary>Leads from each node's "Out" to the next one's "In", and returns the last.</summary>
    public BaseNode Chain(params BaseNode[] nodes)
    {
        Add(nodes[0]);
        foreach (var (from, to) in nodes.Zip(nodes.Skip(1)))
            Connect(from, FlowOut, to, FlowIn);
        return nodes[^1];
    }

    /// <summary>Feeds an input from a parameter, through a new node of the given kind.</summary>
    public void Read<TNode>(GraphParameter parameter, NodePort input) where TNode : ParameterOutputNode, new() =>
        Connect(ParameterPort<TNode>(parameter), input);

    /// <summary>Leads an output into a parameter, through a new node of the given kind.</summary>
    public void Write<TNode>(NodePort output, GraphParameter parameter) where TNode : ParameterInputNode, new() =>
        Connect(output, ParameterPort<TNode>(parameter));

    public TGraph Build()
    {
        // Enabling it anew proves that it will come out of a content file as it went in.
        var edges = graph.Edges.Count;
        graph.Enable();
        if (graph.Edges.Count != edges)
            throw Fault("an edge was made before the port it needs");

        graph.Nodes.ForEach(node => node.Preprocess());
        graph.IsValid = true;
        return graph;
    }

    protected InvalidOperationException Fault(string what) => new($"In graph '{graph.Name}', {what}.");

    private NodePort ParameterPort<TNode>(GraphParameter parameter) where TNode : ParameterBaseNode, new()
    {
        if (graph is not ParameterizedGraphBase parameterized
            || !parameterized.EnumerateAllParameters().Any(known => known.Name == parameter.Name))
            throw Fault($"there is no parameter {parameter.Name}");

        var node = new TNode();
        node.Bind(parameter);
        return Port(node, node.GetFieldPortName());
    }
}
