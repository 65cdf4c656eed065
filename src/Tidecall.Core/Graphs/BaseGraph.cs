using System.Collections;
using System.Globalization;

namespace Tidecall.Core;

public enum ComputeOrderType { DepthFirst, BreadthFirst }

/// <summary>Nodes and the edges between their ports. Enabled when loaded; made with a <see cref="GraphBuilder{T}"/>.</summary>
public class BaseGraph : Asset, IVerified
{
    public const int LoopComputeOrder = -2;
    public const int InvalidComputeOrder = -1;

    /// <summary>Several times the largest that anybody drew. Runs and searches follow a chain of nodes call by call.</summary>
    private const int MaxNodes = 1000, MaxEdges = 5 * MaxNodes;

    private readonly Dictionary<string, BaseNode> nodesPerGUID = [];
    private readonly Dictionary<string, SerializableEdge> edgesPerGUID = [];

    /// <summary>Set when a builder has finished the graph. Runners refuse any other.</summary>
    [Authored] public bool IsValid { get; set; }

    public List<BaseNode> Nodes { get; init; } = [];
    public List<SerializableEdge> Edges { get; init; } = [];

    public bool IsEnabled { get; private set; }
    public IReadOnlyDictionary<string, BaseNode> NodesPerGUID => nodesPerGUID;
    public IReadOnlyDictionary<string, SerializableEdge> EdgesPerGUID => edgesPerGUID;
    public IEnumerable<BaseNode> GraphOutputs => Nodes.Where(node => !node.GetOutputNodes().Any());

    public virtual void Verify()
    {
        InvalidDataException.ThrowIf(Nodes.Count > MaxNodes);
        InvalidDataException.ThrowIf(Edges.Count > MaxEdges);
    }

    public override void OnLoaded() => Enable();

    /// <summary>Builds the ports, joins them by the edges and orders the nodes. What is broken is dropped.</summary>
    public void Enable()
    {
        Disable();
        if (Nodes.RemoveAll(node => node is not { IsDataValid: true }) + Edges.RemoveAll(edge => edge is not { IsDataValid: true }) > 0)
            PlatformLog.Error($"Graph has invalid elements! (edges/nodes w/ null GUIDS) {Name}");

        foreach (var node in Nodes)
        {
            nodesPerGUID[node.GUID] = node;
            node.Initialize(this);
        }

        foreach (var edge in Edges.ToArray())
        {
            var input = nodesPerGUID.GetValueOrDefault(edge.InputNodeGUID)?.GetPort(edge.InputFieldName, edge.InputPortIdentifier);
            var output = nodesPerGUID.GetValueOrDefault(edge.OutputNodeGUID)?.GetPort(edge.OutputFieldName, edge.OutputPortIdentifier);
            if (input is { FieldInfo.IsInput: true } && output is { FieldInfo.IsInput: false })
                Attach(edge, input, output);
            else
                Edges.Remove(edge);
        }

        UpdateComputeOrder();
        IsEnabled = true;
    }

    public void Disable()
    {
        IsEnabled = false;
        foreach (var node in nodesPerGUID.Values)
            node.ClearPorts();
        nodesPerGUID.Clear();
        edgesPerGUID.Clear();
    }

    public void UpdateComputeOrder(ComputeOrderType type = ComputeOrderType.DepthFirst)
    {
        if (type == ComputeOrderType.BreadthFirst)
            GraphOrder.BreadthFirst(Nodes);
        else
            GraphOrder.DepthFirst(Nodes);
    }

    public T AddNode<T>(T node) where T : BaseNode
    {
        if (!node.IsDataValid)
            node.GUID = FreeKey(nodesPerGUID);
        nodesPerGUID.Add(node.GUID, node);
        Nodes.Add(node);
        node.Initialize(this);
        return node;
    }

    public void RemoveNode(BaseNode node)
    {
        node.GetAllEdges().ToList().ForEach(Disconnect);
        nodesPerGUID.Remove(node.GUID);
        Nodes.Remove(node);
    }

    /// <summary>An input that takes a single edge loses the one it has, unless told otherwise.</summary>
    public SerializableEdge Connect(NodePort inputPort, NodePort outputPort, bool autoDisconnectInputs = true)
    {
        if (autoDisconnectInputs && !inputPort.PortData.AcceptMultipleEdges)
            inputPort.Edges.ToList().ForEach(Disconnect);

        var edge = new SerializableEdge
        {
            GUID = FreeKey(edgesPerGUID),
            InputNodeGUID = inputPort.Owner.GUID,
            OutputNodeGUID = outputPort.Owner.GUID,
            InputFieldName = inputPort.FieldName,
            OutputFieldName = outputPort.FieldName,
            InputPortIdentifier = inputPort.PortData.Identifier,
            OutputPortIdentifier = outputPort.PortData.Identifier,
        };
        Edges.Add(edge);
        Attach(edge, inputPort, outputPort);
        return edge;
    }

    public void Disconnect(SerializableEdge edge)
    {
        if (!Edges.Remove(edge))
            return;

        edgesPerGUID.Remove(edge.GUID);
        edge.InputPort.Remove(edge);
        edge.OutputPort.Remove(edge);
        if (edge.InputPort.Edges.Count == 0)
            Reset(edge.InputPort);
        UpdatePortsAround(edge);
    }

    // Counted, not random, so that the same content always builds into the same bytes.
    private static string FreeKey<T>(Dictionary<string, T> taken) => Enumerable.Range(taken.Count, taken.Count + 1)
        .Select(number => number.ToString(CultureInfo.InvariantCulture))
        .First(key => !taken.ContainsKey(key));

    private static void Reset(NodePort input)
    {
        // The list may be the very one that the other node still holds, so it is replaced and not emptied.
        var isList = input.FieldInfo.GetValue(input.Owner) is IList && input.FieldInfo.Type.GetConstructor([]) is not null
            && input.FieldInfo.Type != typeof(object);
        input.FieldInfo.SetValue(input.Owner, isList ? Activator.CreateInstance(input.FieldInfo.Type) : null);
    }

    // An output's ports may follow what is connected to an input of the same node, as a relay's do.
    private static void UpdatePortsAround(SerializableEdge edge)
    {
        edge.InputNode.UpdateAllPorts();
        edge.OutputNode.UpdatePortsForField(edge.OutputFieldName);
    }

    private void Attach(SerializableEdge edge, NodePort input, NodePort output)
    {
        edgesPerGUID[edge.GUID] = edge;
        edge.InputPort = input;
        edge.OutputPort = output;
        input.Add(edge);
        output.Add(edge);
        UpdatePortsAround(edge);
    }
}
