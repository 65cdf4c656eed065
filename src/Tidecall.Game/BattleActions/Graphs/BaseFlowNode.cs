using System.Runtime.InteropServices;
using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>A step of a visual action. The value nodes that feed it run just before it, those that it feeds just after.</summary>
public abstract class BaseFlowNode : BaseGraphNode
{
    private BaseFlowNode[]? inputNodes, outputNodes;

    [Input(allowMultiple: true)] public FlowLink In { get; set; }

    /// <summary>The value nodes upstream, the farthest first.</summary>
    [Authored] public string[] Dependencies { get; set; } = [];

    /// <summary>The value nodes downstream, the nearest first.</summary>
    [Authored] public string[] Dependents { get; set; } = [];

    /// <summary>Null for a step that is over at once.</summary>
    public abstract IActionExecutor? GetExecutor();

    public abstract BaseFlowNode[] GetNextNodes();

    public BaseFlowNode[] GetAllOutputNodes() => outputNodes ??= LinkedBy(CollectionsMarshal.AsSpan(WaysOut()));

    public BaseFlowNode[] GetAllInputNodes() => inputNodes ??= LinkedBy(CollectionsMarshal.AsSpan(InputPorts));

    public override void Preprocess()
    {
        Dependencies = BattleActionSystemHelper.GatherNodeDependencies(this, strict: false)!;
        Dependents = BattleActionSystemHelper.GatherNodeDependents(this, strict: false)!;
    }

    public sealed override void Process(IGraphExecutionContext? context)
    {
    }

    public void StartProcess(SceneActionContext context)
    {
        this.ProcessAll(Dependencies, context);
        InputPorts.PullDatas();
        OnStartProcess(context);
    }

    public void EndProcess(SceneActionContext context)
    {
        OnEndProcess(context);
        InvokeOnProcessed();
        HandleDependents(context);
    }

    protected static BaseFlowNode[] LinkedBy(params ReadOnlySpan<NodePort> ports)
    {
        // Most steps lead to one other, and each is first asked in the midst of a fight.
        BaseFlowNode[] linked = [];
        foreach (var port in ports)
        {
            foreach (var edge in port.Edges)
            {
                if (port.FieldInfo.Type == typeof(FlowLink) && port.FarEnd(edge).Owner is BaseFlowNode node)
                    linked = [.. linked, node];
            }
        }

        return linked;
    }

    protected virtual List<NodePort> WaysOut() => OutputPorts;

    protected override void OnEdgesChanged() => inputNodes = outputNodes = null;

    protected void HandleDependents(SceneActionContext context)
    {
        OutputPorts.PushDatas();
        this.ProcessAll(Dependents, context);
    }

    protected virtual void OnStartProcess(SceneActionContext context)
    {
    }

    protected virtual void OnEndProcess(SceneActionContext context)
    {
    }
}

/// <summary>A step with one way out.</summary>
public abstract class FlowNode : BaseFlowNode
{
    [Output(allowMultiple: true)] public FlowLink Out { get; set; }

    public override BaseFlowNode[] GetNextNodes() => GetAllOutputNodes();

    /// <summary>An executor that does its work and is done.</summary>
    protected static IActionExecutor AtOnce(Action work) => AtOnce(work, static work => work());

    /// <summary>The same without a closure, for steps that every blow takes.</summary>
    protected static IActionExecutor AtOnce<T>(T subject, Action<T> work) => new InstantExecutor<T>(subject, work);

    /// <inheritdoc cref="AtOnce(Action)"/>
    protected static IActionExecutor AtOnce(Action<GenericActionExecutor> work) => new GenericActionExecutor((services, _) =>
    {
        work(services);
        return Task.CompletedTask;
    });

    private sealed class InstantExecutor<T>(T subject, Action<T> work) : IActionExecutor
    {
        public Task Execute(CancellationToken token)
        {
            work(subject);
            return Task.CompletedTask;
        }
    }
}

/// <summary>Passes the flow on.</summary>
public class NOPNode : FlowNode
{
    public sealed override IActionExecutor? GetExecutor() => null;
}

/// <summary>Passes the flow on once every step that leads to it has finished.</summary>
public sealed class WaitOnAllInputsNode : NOPNode;
