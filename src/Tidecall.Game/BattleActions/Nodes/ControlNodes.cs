/*
 * Nodes that decide what runs next, when and how often. A conditional node has no step of its own
 * and acts only through GetNextNodes, which picks the branch. SubGraphNode and ForEachNode each
 * start a nested BASExecutor and await it, so the outer graph goes on only after the inner run has
 * ended. Both receive their context in OnStartProcess, which must come before GetExecutor, and
 * drop it in ForgetValues. Arrays of linked nodes are cached and thrown away when edges change.
 */
using System.Collections;
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

public sealed class DelayNode : FlowNode
{
    [Input, Authored] public float Delay { get; set; } = 5;
    public TimeBase DelayType { get; init; }

    public override IActionExecutor GetExecutor() => new DelayActionExecutor(Delay, DelayType, block: false);
}

/// <summary>Has a way out for each of its possible values. A value that is none of them takes the first.</summary>
public abstract class BaseConditionalNode<T> : BaseFlowNode
{
    /// <summary>
    /// Keyed by the index of the value, not by the value itself. Filled on demand by GetNextNodes.
    /// </summary>
    private readonly Dictionary<int, BaseFlowNode[]> branches = [];

    [Input, Authored] public T ConditionalValue { get; set; } = default!;
    [Output] public FlowLink Out { get; set; }

    /// <summary>
    /// Ports are named by position. After a reorder of the possible values, edges on port 1 belong
    /// to whatever value now stands at index 1.
    /// </summary>
    public static string PortOf(int branch) => $"ConditionalOutput{branch}";

    public abstract List<T> GetPossibleValues();

    /// <summary>
    /// Null because there is nothing to execute; the choice is made in GetNextNodes.
    /// </summary>
    public override IActionExecutor? GetExecutor() => null;

    public override BaseFlowNode[] GetNextNodes()
    {
        // IndexOf gives -1 for an unlisted value, which Max lifts to 0. With values 10, 20, 30 the
        // value 20 takes ConditionalOutput1, and 99 takes ConditionalOutput0. If a value is listed
        // twice, its first position is taken.
        var branch = Math.Max(0, GetPossibleValues().IndexOf(ConditionalValue));
        if (!branches.TryGetValue(branch, out var next))
            branches[branch] = next = LinkedBy([Need(GetPort(nameof(Out), PortOf(branch)), $"{Name} has no branch to take.")]);
        return next;
    }

    protected override void OnEdgesChanged()
    {
        base.OnEdgesChanged();
        // The cached arrays were found through the old edges and would lead to nodes that are no
        // longer linked.
        branches.Clear();
    }

    [CustomPortBehavior(nameof(Out))]
    private IEnumerable<PortData> ListPortBehavior(List<SerializableEdge> edges) => GetPossibleValues().Select((value, index) =>
        new PortData { Identifier = PortOf(index), DisplayName = $"{value}", AcceptMultipleEdges = true });
}

public sealed class BooleanConditionalNode : BaseConditionalNode<bool>
{
    /// <summary>
    /// The order fixes the ports: true is ConditionalOutput0 and false is ConditionalOutput1.
    /// Swapping them would swap the branches of existing graphs.
    /// </summary>
    private static readonly List<bool> Both = [true, false];

    public override List<bool> GetPossibleValues() => Both;
}

public sealed class NumberConditionalNode : BaseConditionalNode<int>
{
    public List<int> Values { get; init; } = [];

    public override List<int> GetPossibleValues() => Values;
}

public sealed class StringConditionalNode : BaseConditionalNode<string>
{
    public List<string> Values { get; init; } = [];

    public override List<string> GetPossibleValues() => Values;
}

/// <summary>Runs another graph on a copy of the context. That graph's exposed parameters are this node's ports.</summary>
public sealed class SubGraphNode : FlowNode
{
    /// <summary>
    /// Gathered by PullInput under the port identifiers, then copied into the cloned context as the
    /// starting values of the inner graph.
    /// </summary>
    private readonly Dictionary<string, object?> inputValues = [];
    private SceneActionContext? clonedContext;

    public BattleActionGraph? Graph { get; init; }
    [Input] public object? Inputs { get; set; }
    [Output] public object? Outputs { get; set; }

    public override string Name => Graph?.Name ?? "No Graph";

    public override IActionExecutor GetExecutor()
    {
        var graph = Need(Graph, "Graph was null");
        // Held in a local so that the run keeps its own context even if the field is replaced or
        // cleared while it is awaited.
        var context = Need(clonedContext, "Context was null! That should not be possible");
        return new GenericActionExecutor(async (services, token) =>
        {
            await new BASExecutor(graph, context, runGraphSetup: true, null).Inject(services.Di).Execute(token);

            // Another run of this node may have begun meanwhile.
            clonedContext = context;
        });
    }

    public override void ForgetValues()
    {
        base.ForgetValues();
        inputValues.Clear();
        clonedContext = null;
        Graph?.ForgetValues();
    }

    protected override void OnStartProcess(SceneActionContext context)
    {
        clonedContext = context.Clone();
        // A new dictionary, so what the inner graph writes reaches neither inputValues nor the
        // caller's context.
        clonedContext.Values = new(inputValues);
    }

    [CustomPortBehavior(nameof(Inputs))]
    private IEnumerable<PortData> DescribeInputs(List<SerializableEdge> edges) => Graph?.GetInputPorts() ?? [];

    [CustomPortBehavior(nameof(Outputs))]
    private IEnumerable<PortData> DescribeOutputs(List<SerializableEdge> edges) => Graph?.GetOutputPorts() ?? [];

    [CustomPortInput(nameof(Inputs), typeof(object))]
    private void PullInput(List<SerializableEdge> edges, NodePort port)
    {
        // Only the first edge counts. Without an edge the entry is left untouched.
        if (edges is [var edge, ..])
            inputValues[port.PortData.Identifier!] = edge.PassThroughBuffer;
    }

    [CustomPortOutput(nameof(Outputs), typeof(object))]
    private void PushOutput(List<SerializableEdge> edges, NodePort port)
    {
        // Outputs are read from the values the inner run left in its context. A name it never set
        // leaves the edge buffers as they are.
        if (clonedContext is not null && clonedContext.Values.TryGetValue(port.PortData.Identifier!, out var value))
            edges.ForEach(edge => edge.PassThroughBuffer = value);
    }
}

/// <summary>Runs what hangs on <see cref="Loop"/> once for each element, one after the other, and then goes on.</summary>
public sealed class ForEachNode : FlowNode
{
    private SceneActionContext cachedContext = null!;
    private BaseFlowNode[]? loopNodes;

    [Input] public IEnumerable? Data { get; set; }
    [Output] public FlowLink Loop { get; set; }
    [Output] public object? Value { get; set; }

    /// <summary>
    /// Only Out is listed as a way on. The nodes on Loop are started by the executor below, once
    /// per element.
    /// </summary>
    protected override List<NodePort> WaysOut() => [GetPort(nameof(Out))!];

    public override IActionExecutor? GetExecutor()
    {
        // Data is required even when nothing hangs on Loop. The context is copied to a local
        // because ForgetValues may clear the field during the run.
        var (elements, context) = (Need(Data, "Data was null"), cachedContext);
        if ((loopNodes ??= LinkedBy([GetPort(nameof(Loop))!])) is not [var body, ..])
            return null;

        return new GenericActionExecutor(async (services, token) =>
        {
            foreach (var element in elements)
            {
                Value = element;
                // Value must be set and passed on to its dependents before the body starts, or the
                // body would work with the previous element.
                HandleDependents(context);
                // Awaited inside the loop, which keeps the passes in order. The body shares the
                // context of the outer run, so what one pass stores there is visible to the next.
                await new BASExecutor((BattleActionGraph)Owner, context, runGraphSetup: false, body).Inject(services.Di).Execute(token);
            }
        });
    }

    public override void ForgetValues()
    {
        base.ForgetValues();
        cachedContext = null!;
    }

    protected override void OnStartProcess(SceneActionContext context) => cachedContext = context;

    protected override void OnEdgesChanged()
    {
        base.OnEdgesChanged();
        loopNodes = null;
    }

    [CustomPortBehavior(nameof(Data))]
    private IEnumerable<PortData> DescribeData(List<SerializableEdge> edges) =>
    [
        new()
        {
            Identifier = "DataForEachNode", DisplayName = nameof(Data), DisplayType = this.TypeFedTo(nameof(Data)),
            AcceptMultipleEdges = true,
        },
    ];

    [CustomPortBehavior(nameof(Value))]
    private IEnumerable<PortData> DescribeValue(List<SerializableEdge> edges)
    {
        var sequence = this.TypeFedTo(nameof(Data));
        // A List of int yields int through its type argument. An int array has no type arguments,
        // so GetElementType supplies int. With neither, the type stays null.
        var element = sequence?.GenericTypeArguments.FirstOrDefault() ?? sequence?.GetElementType();
        return [new() { Identifier = "ValueForEachNode", DisplayName = nameof(Value), DisplayType = element, AcceptMultipleEdges = true }];
    }
}
