/*
 * Builds small node graphs with a GraphBuilder, runs them with ProcessLattix and reads the results
 * off the nodes' own properties. Increment adds one to its input, so a value shows how many nodes
 * it has passed, and Sink adds inputs of other types to show conversion. RunWithValues acts as its
 * own execution context, from which parameter nodes read and to which they write. xUnit creates
 * the class anew for each test, so no nodes carry over in the shared builder.
 */
namespace Tidecall.Core.Tests;

public sealed class GraphTests
{
    private readonly GraphBuilder<TestGraph> builder = new(new TestGraph { Name = "test" });

    [Fact]
    public void ValuesTravelInComputeOrderAndAreConverted()
    {
        // Added before the chain, this node has index 0 but computes third. Chain appends first
        // and the middle node at 1 and 2, and the sink follows at 3, hence the orders 2, 0, 1, 3.
        var last = builder.Add(new Increment());
        var first = new Increment { In = 1 };
        var sink = new Sink();
        builder.Chain(first, new Increment(), last);
        builder.Connect(last, nameof(last.Out), sink, nameof(sink.Vector));
        builder.Connect(last, nameof(last.Out), sink, nameof(sink.Any));
        builder.Connect(first, nameof(first.Out), sink, nameof(sink.Any));
        var graph = builder.Build();

        // The chain carries 1, 2, 3, 4. The float 4 becomes a Vector4 with 4 in each component;
        // Any also has an edge from first, carrying 2, yet ends with the 4 of the edge connected
        // earlier.
        new ProcessLattix(graph).Run();

        Assert.Equal((new Vector4(4), 4f), (sink.Vector, sink.Any));
        Assert.Equal([2, 0, 1, 3], graph.Nodes.Select(node => node.ComputeOrder));
        Assert.Equal(["In", "Vector", "Any"], sink.InputPorts.Select(port => port.FieldName));
        Assert.Same(first, sink.FindInDependencies(node => !node.GetInputNodes().Any()));

        graph.UpdateComputeOrder(ComputeOrderType.BreadthFirst);
        Assert.Equal([3, 1, 2, 8], graph.Nodes.Select(node => node.ComputeOrder));

        // Setting a port's field directly converts nothing: even an int for a float is refused,
        // whereas an edge turned a float into a vector.
        var refusal = Assert.Throws<InvalidCastException>(() => first.InputPorts[0].FieldInfo.SetValue(first, 3));
        Assert.Contains("takes a Single, not a Int32", refusal.Message);
    }

    [Fact]
    public void ACycleMarksEverythingDownstream()
    {
        var a = new Increment();
        // The inner Chain closes a loop of two nodes, and the outer one hangs a third from it.
        // That third node waits for the loop and gets -2 too; the unconnected node still gets 0.
        builder.Chain(builder.Chain(a, new Increment(), a), new Increment());
        builder.Add(new Increment());

        Assert.Equal([-2, -2, -2, 0], builder.Build().Nodes.Select(node => node.ComputeOrder));
    }

    [Fact]
    public void LoadingDropsWhatIsBroken()
    {
        using var log = new CapturedLog();
        var lost = new Increment();
        builder.Chain(new Increment(), lost, new Increment());
        var graph = builder.Build();
        // The GUID is emptied once both edges exist, so loading has to drop the middle node
        // together with the edges on either side.
        lost.GUID = "";

        graph.OnLoaded();

        Assert.Equal((2, 0), (graph.Nodes.Count, graph.Edges.Count));
        Assert.Equal(["Error Graph has invalid elements! (edges/nodes w/ null GUIDS) test"], log.Lines);
    }

    [Fact]
    public void TheBuilderRefusesWhatCouldNotWork()
    {
        var (a, b, sink) = (new Increment(), new Increment(), new Sink());
        builder.Chain(a, b);

        // With a already feeding b, the actions try an unknown port, an input used as a source, a
        // flow link into a float, a node connected to itself, a second edge into the single input
        // b.In, and a parameter the graph does not hold.
        Assert.All(
            new Action[]
            {
                () => builder.Connect(a, "Result", sink, "In"),
                () => builder.Connect(a, "In", sink, "In"),
                () => builder.Connect(sink, nameof(sink.Flow), a, "In"),
                () => builder.Connect(sink, nameof(sink.Flow), sink, nameof(sink.Any)),
                () => builder.Chain(sink, b),
                () => builder.Read<ParameterOutputNode>(new GraphParameter("Stranger", typeof(float)), builder.Port(a, "In")),
            },
            mistake => Assert.StartsWith("In graph 'test'", Assert.Throws<InvalidOperationException>(mistake).Message));
    }

    [Fact]
    public void RelaysBundleAndUnpackValues()
    {
        var (pack, unpack, plain) = (new RelayNode(), new RelayNode { UnpackOutput = true }, new RelayNode());
        Sink[] sinks = [new(), new(), new(), new()];
        builder.Connect(new Increment { In = 10 }, "Out", pack, "Input");
        builder.Connect(new Increment { In = 20 }, "Out", pack, "Input");
        builder.Connect(pack, "Output", unpack, "Input");
        // The unpacking relay has one output port for each packed value and one for the whole
        // pack, so these sinks get 11, 21 and both. Zip stops after three, leaving sinks[3] to the
        // plain relay.
        foreach (var (sink, identifier) in sinks.Zip(["0", "1", RelayNode.PackIdentifier]))
            builder.Connect(builder.Port(unpack, "Output", identifier), builder.Port(sink, nameof(sink.Any)));
        builder.Connect(new Increment(), "Out", plain, "Input");
        builder.Connect(plain, "Output", sinks[3], nameof(Sink.Vector));

        new ProcessLattix(builder.Build()).Run();

        Assert.Equal((11f, 21f, Vector4.One), (sinks[0].Any, sinks[1].Any, sinks[3].Vector));
        Assert.Equal([11f, 21f], ((PackedRelayData)sinks[2].Any!).Values);

        // With its second edge gone the pack holds one value, so port "1" of the unpacking relay
        // disappears, and the edge to sinks[1] with it.
        builder.Graph.Disconnect(pack.InputPorts[0].Edges[1]);
        Assert.Equal([RelayNode.PackIdentifier, "0"], unpack.OutputPorts.Select(port => port.PortData.Identifier));
        Assert.Empty(sinks[1].GetAllEdges());
    }

    [Fact]
    public void ParametersAreReadFromAndWrittenToTheContext()
    {
        GraphParameter given = new("Given", typeof(float)) { IsExposed = true }, result = new("Result", typeof(float)) { IsExposed = true };
        // Neither of these may be listed below: hidden is read by a node but not exposed, unused
        // is exposed but has no node.
        GraphParameter hidden = new("Hidden", typeof(float)), unused = new("Unused", typeof(List<Sink>)) { IsExposed = true };
        builder.Graph.GraphParameters.AddRange([given, result, hidden, unused]);
        var node = new Increment();
        builder.Read<ParameterOutputNode>(given, builder.Port(node, "In"));
        builder.Read<ParameterOutputNode>(hidden, builder.Port(new Increment(), "In"));
        builder.Write<ParameterInputNode>(builder.Port(node, "Out"), result);
        var graph = builder.Build();
        var run = new RunWithValues(graph) { Values = { ["Given"] = 2f } };

        run.Run();

        Assert.Equal(3f, run.Values["Result"]);
        Assert.Equal([given], graph.GetAllInputParameters());
        Assert.Equal([result], graph.GetAllOutputParameters());
        Assert.Equal((true, false, typeof(List<Sink>)), (given.HasDefaultValue, unused.HasDefaultValue, unused.Type.Type));
        // A plain run has no context with parameter values, and the parameter nodes cannot do
        // without one.
        Assert.Throws<InvalidOperationException>(new ProcessLattix(graph).Run);
    }

    [Fact]
    public void StoredNamesCreateOnlyOurNodes()
    {
        // In is marked Authored and survives storing; Out is not, so the copy starts again from 0.
        var stored = SerializedNode.Of(new Increment { In = 4, Out = 9, CustomName = "mine" });

        var copy = Assert.IsType<Increment>(stored.DeserializeNode());

        Assert.Equal((4f, 0f, "mine"), (copy.In, copy.Out, copy.GetCustomName()));
        // A type that is no node, a type from outside and a malformed name all give null rather
        // than an instance or an exception.
        Assert.Null((stored with { Type = typeof(TestGraph).ToString() }).DeserializeNode());
        Assert.All(["System.IO.FileInfo", typeof(FileInfo).AssemblyQualifiedName, "[[,"],
            name => Assert.Null(new SerializableType { TypeString = name }.Type));
    }

    private sealed class TestGraph : ParameterizedGraphBase;

    private class Increment : BaseNode
    {
        [Input, Authored] public float In { get; set; }
        [Output] public float Out { get; set; }

        protected override void OnProcess(IGraphExecutionContext? context) => Out = In + 1;
    }

    private sealed class Sink : Increment
    {
        [Input] public Vector4 Vector { get; set; }
        [Input(allowMultiple: true)] public object? Any { get; set; }
        [Output] public FlowLink Flow { get; set; }
    }

    private sealed class RunWithValues(BaseGraph graph) : ProcessLattix(graph), IParameterizedExecutionContext
    {
        public Dictionary<string, object?> Values { get; set; } = [];

        protected override IGraphExecutionContext BuildContext() => this;
    }
}
