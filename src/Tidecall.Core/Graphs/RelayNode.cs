/*
 * Carries values in a PackedRelayData, whose three lists run in parallel: one value, name and type
 * for each incoming edge. Pull fills Input from the edges' buffers, OnProcess hands it to Output,
 * and Push spreads it over the output ports. DescribeInput and DescribeOutputs shape the ports to
 * match, and Push relies on the order in which DescribeOutputs lists them.
 */
using System.Globalization;

namespace Tidecall.Core;

public readonly record struct PackedRelayData(List<object?>? Values, List<string>? Names, List<Type?>? Types);

/// <summary>Bundles several connections into one, or unpacks such a bundle again.</summary>
public sealed class RelayNode : BaseNode
{
    public const string PackIdentifier = "_Pack";

    private const string OnlyPort = "0";

    /// <summary>
    /// The next value to unpack. Each unpacking port takes one and moves it on, so OnProcess must
    /// reset it before the ports push.
    /// </summary>
    private int outputIndex;

    [Input("In")] public PackedRelayData Input { get; set; }
    [Output("Out")] public PackedRelayData Output { get; set; }

    public bool UnpackOutput { get; init; }
    public bool PackInput { get; init; }

    private List<SerializableEdge> InputEdges => InputPorts.FirstOrDefault()?.Edges ?? [];
    /// <summary>
    /// A single edge lends its type to the relay; with none, several or PackInput the type is
    /// object.
    /// </summary>
    private Type? InputType => InputEdges is [var only] && !PackInput ? only.OutputPort.PortData.DisplayType : typeof(object);

    protected override void OnProcess(IGraphExecutionContext? context)
    {
        outputIndex = 0;
        Output = Input;
    }

    private static PortData Port(string identifier, string name, Type? type) =>
        new() { Identifier = identifier, DisplayName = name, DisplayType = type, AcceptMultipleEdges = true };

    [CustomPortInput(nameof(Input), typeof(object))]
    private void Pull(List<SerializableEdge> edges)
    {
        // A bundle from another relay is taken over as it is, not wrapped in a second one. An
        // empty buffer leaves the former Input in place.
        if (edges is [{ OutputNode: RelayNode } relayed])
        {
            Input = (PackedRelayData?)relayed.PassThroughBuffer ?? Input;
            return;
        }

        Input = new PackedRelayData(
            edges.ConvertAll(edge => edge.PassThroughBuffer),
            edges.ConvertAll(edge => edge.OutputPort.PortData.DisplayName),
            edges.ConvertAll(edge => edge.OutputPort.PortData.DisplayType));
    }

    [CustomPortOutput(nameof(Output), typeof(object))]
    private void Push(List<SerializableEdge> edges, NodePort port)
    {
        // With one incoming edge the relay is transparent: a 2 comes in as the bundle [2] and
        // leaves as 2. With UnpackOutput and the bundle [a, b], the ports "_Pack", "0" and "1"
        // send the bundle, a and b.
        var unpacks = port.PortData.Identifier != PackIdentifier && (UnpackOutput || InputEdges.Count == 1);
        if (unpacks && Output.Values is null)
            return;

        var value = unpacks ? Output.Values!.ElementAtOrDefault(outputIndex++) : Output;
        // A relay that doesn't pack gets the bundle whole, so names and types survive a chain of
        // relays.
        foreach (var edge in edges)
            edge.PassThroughBuffer = edge.InputNode is RelayNode { PackInput: false } ? Output : value;
    }

    [CustomPortBehavior(nameof(Input))]
    private IEnumerable<PortData> DescribeInput(List<SerializableEdge> edges) => [Port(OnlyPort, "", InputType)];

    [CustomPortBehavior(nameof(Output))]
    private IEnumerable<PortData> DescribeOutputs(List<SerializableEdge> edges)
    {
        if (!UnpackOutput || InputEdges.Count != 1)
            return [Port(OnlyPort, "", InputType)];

        var values = UnderlyingEdges().Select((edge, index) =>
            Port(index.ToString(CultureInfo.InvariantCulture), edge.OutputPort.PortData.DisplayName, edge.OutputPort.PortData.DisplayType));
        return [Port(PackIdentifier, "Pack", InputType), .. values];
    }

    private List<SerializableEdge> UnderlyingEdges()
    {
        // Walks back through single relays to the edges that were first bundled, whose names and
        // types the ports show. The set ends the walk if relays form a ring.
        var passed = new HashSet<RelayNode> { this };
        var edges = InputEdges;
        while (edges is [{ OutputNode: RelayNode relay }] && passed.Add(relay))
            edges = relay.InputEdges;
        return edges;
    }
}
