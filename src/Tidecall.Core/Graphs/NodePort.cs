/*
 * Moves values between a node's field and the edges at one of its ports. Add sorts each new edge
 * by who does the work: between two ordinary ends the output port writes straight into the
 * target's property when it pushes, and if either end has a custom routine, the value waits in the
 * edge's PassThroughBuffer until the receiving end pulls. So the giving node must push before the
 * receiving node pulls. The two containers do this for a list of ports, in list order.
 */
using System.Reflection;

namespace Tidecall.Core;

/// <summary>Describes one port. The identifier is null for a field's only port, the display type by default the field's.</summary>
public sealed record PortData
{
    public string? Identifier { get; init; }
    public string DisplayName { get; init; } = "";
    public Type? DisplayType { get; init; }
    public bool AcceptMultipleEdges { get; init; }
}

internal delegate void CustomPortIODelegate(List<SerializableEdge> edges, NodePort port);

public sealed class NodePort
{
    private readonly CustomPortIODelegate? customPortIOMethod;
    private readonly List<(SerializableEdge Edge, Action Transfer)> transfers = [];
    private readonly List<SerializableEdge> edgesWithCustomTransfer = [];

    internal NodePort(BaseNode owner, NodeFieldInformation field, PortData portData)
    {
        Owner = owner;
        FieldInfo = field;
        PortData = portData;
        // The routine is bound to this owner, so each port needs a delegate of its own.
        customPortIOMethod = field.CustomIO is { } method ? Bind(method, owner) : null;
    }

    public BaseNode Owner { get; }
    public NodeFieldInformation FieldInfo { get; }
    public PortData PortData { get; internal set; }
    public List<SerializableEdge> Edges { get; } = [];
    public string FieldName => FieldInfo.FieldName;

    /// <summary>The node at the far end of each edge.</summary>
    public IEnumerable<BaseNode> ConnectedNodes => Edges.Select(edge => FarEnd(edge).Owner);

    public NodePort FarEnd(SerializableEdge edge) => FieldInfo.IsInput ? edge.OutputPort : edge.InputPort;

    /// <summary>
    /// Takes the field's value as it is now, so the node must have set its outputs before.
    /// </summary>
    public void PushData()
    {
        if (customPortIOMethod is not null)
        {
            customPortIOMethod(Edges, this);
            return;
        }

        foreach (var (_, transfer) in transfers)
            transfer();
        foreach (var edge in edgesWithCustomTransfer)
            edge.PassThroughBuffer = FieldInfo.GetValue(Owner);
    }

    /// <summary>An ordinary edge has delivered its value when the other end pushed; only a custom one leaves it to be pulled.</summary>
    public void PullData()
    {
        if (customPortIOMethod is not null)
            customPortIOMethod(Edges, this);
        else if (edgesWithCustomTransfer.Count > 0)
            FieldInfo.SetValue(Owner, Edges[0].PassThroughBuffer);
    }

    public override string ToString() => $"{Owner.Name}.{FieldName}{(PortData.Identifier is { } identifier ? $"[{identifier}]" : "")}";

    /// <summary>
    /// The edge's InputPort and OutputPort must be set by now, because FarEnd reads them. An input
    /// port between ordinary ends records only the edge, as the output port does the transfer;
    /// otherwise the value would be written twice.
    /// </summary>
    internal void Add(SerializableEdge edge)
    {
        // The list changes before the owner is told, so that OnEdgesChanged sees the new state.
        // Remove keeps the same order.
        Edges.Add(edge);
        Owner.OnEdgesChanged();
        var other = FarEnd(edge);
        if (other.customPortIOMethod is not null)
            edgesWithCustomTransfer.Add(edge);
        else if (customPortIOMethod is null && !FieldInfo.IsInput)
            transfers.Add((edge, FieldInfo.TransferTo(Owner, other.FieldInfo, other.Owner)));
    }

    internal void Remove(SerializableEdge edge)
    {
        Edges.Remove(edge);
        Owner.OnEdgesChanged();
        edgesWithCustomTransfer.Remove(edge);
        transfers.RemoveAll(pair => pair.Edge == edge);
    }

    /// <summary>
    /// Accepts a routine with or without the port parameter, and wraps the shorter form so that
    /// callers see one signature. Other parameter types make CreateDelegate throw.
    /// </summary>
    private static CustomPortIODelegate Bind(MethodInfo method, BaseNode owner)
    {
        if (method.GetParameters().Length == 2)
            return method.CreateDelegate<CustomPortIODelegate>(owner);

        var routine = method.CreateDelegate<Action<List<SerializableEdge>>>(owner);
        return (edges, _) => routine(edges);
    }
}

public sealed class NodeInputPortContainer : List<NodePort>
{
    /// <summary>
    /// ForEach throws if the list changes meanwhile, so a routine must not add or remove ports of
    /// this container.
    /// </summary>
    public void PullDatas() => ForEach(port => port.PullData());
}

public sealed class NodeOutputPortContainer : List<NodePort>
{
    public void PushDatas() => ForEach(port => port.PushData());
}
