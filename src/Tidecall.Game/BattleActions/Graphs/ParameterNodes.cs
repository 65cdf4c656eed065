/*
 * Lets a graph read and write parameters and hold on to a value in mid-flow. Reads and writes go
 * through the run's SceneActionContext, under the parameter's name and the storage that Bind
 * copied from it. Both happen as value nodes are processed, whereas the capture is a step with an
 * executor.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

public sealed class ReadParameterNode : ParameterOutputNode
{
    [Authored] public StorageType ParameterStorage { get; set; }

    public override void Bind(GraphParameter parameter)
    {
        base.Bind(parameter);
        ParameterStorage = ((BattleActionParameter)parameter).Storage;
    }

    protected override void OnProcess(IGraphExecutionContext? context) =>
        Output = ((SceneActionContext)context!).GetParameter(ParameterName, ParameterStorage);
}

/// <summary>Writes when the step that feeds it ends or, if value nodes alone feed it, before the run's first step.</summary>
public sealed class WriteParameterNode : ParameterInputNode
{
    /// <summary>Null when a step feeds it.</summary>
    [Authored] public string[]? Dependencies { get; set; }

    [Authored] public StorageType ParameterStorage { get; set; }

    /// <summary>
    /// Repeats count: a value node that feeds this one through two others is listed twice, which
    /// makes 4.
    /// </summary>
    public int DependencyCount => Dependencies?.Length ?? 0;

    public override void Bind(GraphParameter parameter)
    {
        base.Bind(parameter);
        ParameterStorage = ((BattleActionParameter)parameter).Storage;
    }

    public override void Preprocess() => Dependencies = BattleActionSystemHelper.GatherNodeDependencies(this, strict: true);

    public override void Process(IGraphExecutionContext? context)
    {
        // With null there is nothing to run here: the feeding step's Dependents list the nodes
        // between, nearest first, ahead of this one.
        this.ProcessAll(Dependencies ?? [], context);
        base.Process(context);
    }

    protected override void OnProcess(IGraphExecutionContext? context) =>
        ((SceneActionContext)context!).SetParameter(ParameterName, ParameterStorage, Input);
}

/// <summary>Captures a value at the moment the flow passes.</summary>
public sealed class SetParameterNode : FlowNode
{
    [Input] public object? Input { get; set; }
    [Output] public object? Output { get; set; }

    /// <summary>
    /// Runs after StartProcess has pulled Input and before EndProcess pushes Output, so the value
    /// stays until the flow passes again.
    /// </summary>
    public override IActionExecutor GetExecutor() => AtOnce(this, static node => node.Output = node.Input);

    [CustomPortBehavior(nameof(Input))]
    private IEnumerable<PortData> InputPort(List<SerializableEdge> edges) =>
        [new() { Identifier = "InputSetParameterNode", DisplayName = "In Value", DisplayType = this.TypeFedTo(nameof(Input)) }];

    /// <summary>
    /// Typed by what feeds Input, so both ports change type together.
    /// </summary>
    [CustomPortBehavior(nameof(Output))]
    private IEnumerable<PortData> OutputPort(List<SerializableEdge> edges) =>
    [
        new()
        {
            Identifier = "OutputSetParameterNode",
            DisplayName = "Out Value",
            DisplayType = this.TypeFedTo(nameof(Input)),
            AcceptMultipleEdges = true,
        },
    ];
}
