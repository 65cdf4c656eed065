/*
 * Holds a node's ports and carries values through them when the node runs. The ports come from the
 * fields that NodeDeclarations finds on the node's class; a field with a behavior method gets as
 * many as that method describes. The graph calls Initialize before it attaches any edge, and asks
 * for the custom ports again whenever an edge is attached or removed. Such a change spreads from
 * node to node, and edges whose port is gone or no longer fits are cut through Owner. Subclasses
 * do their work in OnProcess, between the pulling of inputs and the pushing of outputs.
 */
namespace Tidecall.Core;

public enum NodeMessageType { None, Info, Warning, Error }

/// <summary>What every node of one run is handed.</summary>
public interface IGraphExecutionContext;

public interface IParameterizedExecutionContext : IGraphExecutionContext
{
    Dictionary<string, object?> Values { get; set; }
}

/// <summary>A node of a graph. All runs of the graph share it, and with it the values that its ports hold.</summary>
public abstract class BaseNode : IData
{
    /// <summary>
    /// Bounds FindInDependencies, which doesn't remember the nodes it has seen: a node reached
    /// along two paths counts twice, and a cycle is left only through this limit or a match.
    /// </summary>
    private const int MaxSearchedNodes = 2000;

    private readonly List<string> messages = [];

    public event Action? OnProcessed;

    /// <summary>
    /// While it is empty, AddNode fills in a free key, and Enable drops the node from the graph.
    /// </summary>
    [Authored] public string GUID { get; set; } = "";
    public string CustomName { get; init; } = "";

    public virtual string Name => GetType().Name;
    public virtual bool CanProcess => true;
    public int ComputeOrder { get; internal set; } = BaseGraph.InvalidComputeOrder;
    public BaseGraph Owner { get; private set; } = null!;
    public NodeInputPortContainer InputPorts { get; } = [];
    public NodeOutputPortContainer OutputPorts { get; } = [];
    public IReadOnlyList<string> Messages => messages;
    public bool IsDataValid => !string.IsNullOrEmpty(GUID);

    /// <summary>
    /// The array is shared by all nodes of the class, so nothing about a single node may be kept in
    /// it.
    /// </summary>
    private NodeFieldInformation[] NodeFields => NodeDeclarations.Of(GetType());

    public string GetCustomName() => string.IsNullOrEmpty(CustomName) ? Name : CustomName;

    public NodePort? GetPort(string fieldName, string? identifier = null)
    {
        return FindIn(InputPorts) ?? FindIn(OutputPorts);

        NodePort? FindIn(List<NodePort> ports)
        {
            foreach (var port in ports)
            {
                // A null identifier and an empty one count as the same.
                if (port.FieldName == fieldName && (port.PortData.Identifier ?? "") == (identifier ?? ""))
                    return port;
            }

            return null;
        }
    }

    public IEnumerable<NodePort> GetAllPorts() => InputPorts.Concat(OutputPorts);

    public IEnumerable<SerializableEdge> GetAllEdges() => GetAllPorts().SelectMany(port => port.Edges);

    /// <summary>One for every edge, so a node may be listed twice.</summary>
    public IEnumerable<BaseNode> GetInputNodes() => InputPorts.SelectMany(port => port.ConnectedNodes);

    /// <inheritdoc cref="GetInputNodes"/>
    public IEnumerable<BaseNode> GetOutputNodes() => OutputPorts.SelectMany(port => port.ConnectedNodes);

    /// <summary>Searches upstream, beginning with this node.</summary>
    public BaseNode? FindInDependencies(Func<BaseNode, bool> condition)
    {
        var open = new Stack<BaseNode>([this]);
        for (var searched = 0; searched < MaxSearchedNodes && open.TryPop(out var node); searched++)
        {
            if (condition(node))
                return node;
            foreach (var input in node.GetInputNodes())
                open.Push(input);
        }

        return null;
    }

    public virtual void AddMessage(string message, NodeMessageType type)
    {
        // A node that runs repeatedly lists the same text once. The type isn't stored here.
        if (!messages.Contains(message))
            messages.Add(message);
    }

    public void ClearMessages() => messages.Clear();

    public virtual void Process(IGraphExecutionContext? context)
    {
        // The order matters: OnProcess works on what was pulled, and what it leaves is pushed.
        // Listeners are called before the push, and if OnProcess or a listener throws, nothing is
        // pushed.
        InputPorts.PullDatas();
        OnProcess(context);
        InvokeOnProcessed();
        OutputPorts.PushDatas();
    }

    /// <summary>Lets go of what the last run left in the ports; what was authored stays.</summary>
    public virtual void ForgetValues()
    {
        // A run leaves values both in the fields and in the buffers of the edges, so both are
        // cleared.
        foreach (var field in NodeFields)
        {
            if (!field.IsAuthored)
                field.SetValue(this, null);
        }

        Empty(InputPorts);
        Empty(OutputPorts);

        static void Empty(List<NodePort> ports)
        {
            foreach (var port in ports)
            {
                foreach (var edge in port.Edges)
                    edge.PassThroughBuffer = null;
            }
        }
    }

    /// <summary>Called when a builder finishes the graph, for authored data that follows from the edges.</summary>
    public virtual void Preprocess()
    {
    }

    public void InvokeOnProcessed() => OnProcessed?.Invoke();

    public override string ToString() => GetCustomName();

    /// <summary>Remakes the field's custom ports and, as far as that changes something, those of the nodes connected to them.</summary>
    public bool UpdatePortsForField(string fieldName)
    {
        if (!HasCustomPorts(fieldName))
            return false;

        var changed = false;
        // Each pair of node and field is remade at most once per call, which ends the walk even
        // where nodes form a cycle.
        var done = new HashSet<(BaseNode, NodeFieldInformation)>();
        var open = new Stack<(BaseNode Node, NodeFieldInformation Field)>(
            from field in NodeFields where field.FieldName == fieldName select (this, field));
        while (open.TryPop(out var next))
        {
            if (!done.Add(next) || !next.Node.UpdatePorts(next.Field))
                continue;

            changed = true;
            // Read after the update, so these are the neighbours of the ports as they now stand.
            // All their fields are queued, and UpdatePorts turns down those without a behavior.
            foreach (var neighbour in next.Node.PortsOf(next.Field).SelectMany(port => port.ConnectedNodes))
            {
                foreach (var field in neighbour.NodeFields)
                    open.Push((neighbour, field));
            }
        }

        return changed;
    }

    public void UpdateAllPorts()
    {
        foreach (var field in NodeFields)
            UpdatePortsForField(field.FieldName);
    }

    /// <summary>An edge of one of its ports has come or gone.</summary>
    protected internal virtual void OnEdgesChanged()
    {
    }

    internal void Initialize(BaseGraph graph)
    {
        Owner = graph;
        // Without this, a second call would double the ports.
        ClearPorts();
        // No edges are attached yet, so a behavior is first asked with an empty list and asked
        // again as edges arrive.
        foreach (var field in NodeFields)
        {
            if (field.Behavior is null)
                ContainerOf(field).Add(new NodePort(this, field, field.Port));
            else
                UpdatePorts(field);
        }
    }

    internal void ClearPorts()
    {
        InputPorts.Clear();
        OutputPorts.Clear();
    }

    protected virtual void OnProcess(IGraphExecutionContext? context)
    {
    }

    private bool HasCustomPorts(string fieldName)
    {
        foreach (var field in NodeFields)
        {
            if (field.FieldName == fieldName && field.Behavior is not null)
                return true;
        }

        return false;
    }

    private List<NodePort> ContainerOf(NodeFieldInformation field) => field.IsInput ? InputPorts : OutputPorts;

    /// <summary>
    /// The result is a new list, so UpdatePorts can compare it with the container after changing
    /// that.
    /// </summary>
    private List<NodePort> PortsOf(NodeFieldInformation field) => ContainerOf(field).FindAll(port => port.FieldInfo == field);

    private bool UpdatePorts(NodeFieldInformation field)
    {
        if (field.Behavior is null)
            return false;

        var before = PortsOf(field);
        // The method has to take the list of edges and return the port descriptions, or creating
        // the delegate throws.
        var behavior = field.Behavior.CreateDelegate<Func<List<SerializableEdge>, IEnumerable<PortData>>>(this);
        var after = new List<NodePort>();
        var broken = new List<SerializableEdge>();
        var changed = false;
        foreach (var described in behavior([.. before.SelectMany(port => port.Edges)]))
        {
            var data = described with { DisplayType = described.DisplayType ?? field.Type };
            // A port whose identifier is described again is kept along with its edges. If a and b
            // become b and c, b stays, c is new and a's edges are cut below.
            var port = before.Find(old => old.PortData.Identifier == data.Identifier) ?? new NodePort(this, field, data);
            // Compares the old type with the new one, so it must come before PortData is replaced.
            if (!TypeAdapter.MayFit(port.PortData.DisplayType, data.DisplayType))
                broken.AddRange(port.Edges);
            changed |= port.PortData != data;
            port.PortData = data;
            after.Add(port);
        }

        var container = ContainerOf(field);
        container.RemoveAll(before.Contains);
        // The ports go back in behind those of the fields declared earlier, so their place doesn't
        // depend on which field was updated last.
        var earlierFields = NodeFields.TakeWhile(other => other != field);
        container.InsertRange(container.Count(port => earlierFields.Contains(port.FieldInfo)), after);

        broken.AddRange(before.Except(after).SelectMany(port => port.Edges));
        // Disconnecting updates the ports around the edge and may lead back into this method, so
        // the container must already hold the new ports. An edge listed twice does no harm, since
        // Disconnect ignores one that the graph no longer has.
        broken.ForEach(Owner.Disconnect);
        // The flag tells of ports with new data; comparing the lists finds those added, dropped or
        // moved.
        return changed || !before.SequenceEqual(after);
    }
}
