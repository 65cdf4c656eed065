namespace Tidecall.Game.BattleActions;

/// <summary>One run of one graph. Branches run side by side; a step that has finished never runs again.</summary>
public sealed class BattleActionLattix(
    BattleActionGraph? graph, CancellationToken token, SceneActionContext context, TagLogger logger, bool runGraphSetup = true,
    BaseFlowNode? startNode = null)
{
    private const string DeadEnd =
        "No more nodes to execute, yet end node not reached!\nDid you link a Conditional node to a WaitAll node?";

    private readonly List<BaseFlowNode> executingNodes = [], executionHistory = [];
    private readonly TaskCompletionSource allTasksDone = new();
    private CancellationToken ownToken;

    // Steps that run, and batches that are being started. The run is over when there are none.
    private int openWork;

    /// <summary>An executor was made and is about to run: the moment to inject it.</summary>
    public event Action<IActionExecutor>? OnEntityInstantiated;

    public event Action<BaseFlowNode>? OnNodeStartedExecution, OnNodeFinishedExecution;

    /// <summary>Not raised by a run that ends before its first step.</summary>
    public event Action<BattleActionLattix>? OnProcessorFinishedExecution;

    public IReadOnlyList<BaseFlowNode> ExecutingNodes => executingNodes;
    public IReadOnlyList<BaseFlowNode> ExecutionHistory => executionHistory;

    public SceneObject? GetSourceSceneObject() => context.Source;

    /// <summary>Completes normally also when the run is cancelled or a node fails; the failure is logged.</summary>
    public async Task RunAsync()
    {
        if (graph is not { IsValid: true })
            return;

        using var source = CancellationTokenSource.CreateLinkedTokenSource(token);
        ownToken = source.Token;
        using var cancellation = ownToken.Register(() => allTasksDone.TrySetCanceled());
        if (!TryStart(graph))
            return;

        try
        {
            await allTasksDone.Task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception failure)
        {
            LogException(failure);
            source.Cancel();
        }

        OnProcessorFinishedExecution?.Invoke(this);
    }

    private bool TryStart(BattleActionGraph graph)
    {
        try
        {
            if (runGraphSetup)
                SetUp(graph);
            var first = startNode ?? graph.Nodes.OfType<BaseFlowNode>().FirstOrDefault(node => node.GetAllInputNodes().Count == 0);
            openWork++;
            Schedule(first is null ? [] : [first]);
            CloseWork();
            return true;
        }
        catch (Exception failure)
        {
            LogException(failure);
            return false;
        }
    }

    private void SetUp(BattleActionGraph graph)
    {
        foreach (var parameter in graph.GraphParameters.OfType<BattleActionParameter>())
            parameter.TryApplyDefaultValue(context);
        foreach (var writer in graph.Nodes.OfType<WriteParameterNode>().Where(writer => writer.DependencyCount > 0))
            writer.Process(context);
    }

    private void Schedule(List<BaseFlowNode> batch)
    {
        if (batch.Count == 0 || ownToken.IsCancellationRequested)
            return;

        var executors = new IActionExecutor?[batch.Count];
        for (var i = 0; i < batch.Count; i++)
        {
            batch[i].StartProcess(context);
            if (ownToken.IsCancellationRequested)
                return;
            executors[i] = Prepare(batch[i]);
        }

        for (var i = 0; i < batch.Count; i++)
        {
            if (executors[i] is { } executor && !ownToken.IsCancellationRequested)
                Watch(batch[i], executor).Forget();
        }

        for (var i = 0; i < batch.Count; i++)
        {
            if (executors[i] is null)
                Finish(batch[i]);
        }
    }

    private IActionExecutor? Prepare(BaseFlowNode node)
    {
        if (node.GetExecutor() is not { } executor)
            return null;

        OnEntityInstantiated?.Invoke(executor);
        OnNodeStartedExecution?.Invoke(node);
        if (!executingNodes.Contains(node))
            executingNodes.Add(node);
        return executor;
    }

    private async Task Watch(BaseFlowNode node, IActionExecutor executor)
    {
        openWork++;
        try
        {
            await executor.Execute(ownToken);
        }
        catch (Exception failure)
        {
            Fail(failure);
            return;
        }

        executingNodes.Remove(node);
        Finish(node);
        CloseWork();
    }

    private void Finish(BaseFlowNode node)
    {
        if (ownToken.IsCancellationRequested || allTasksDone.Task.IsCompleted)
            return;

        executionHistory.Add(node);
        try
        {
            OnNodeFinishedExecution?.Invoke(node);
            node.EndProcess(context);
            Schedule(Successors(node));
        }
        catch (Exception failure)
        {
            Fail(failure);
        }
    }

    private List<BaseFlowNode> Successors(BaseFlowNode node)
    {
        var next = node.GetNextNodes();
        for (var i = next.Count - 1; i >= 0; i--)
        {
            if (next.IndexOf(next[i]) < i || !MayRun(next[i]))
                next.RemoveAt(i);
        }

        return next;
    }

    private bool MayRun(BaseFlowNode node) =>
        !executionHistory.Contains(node)
            && (node is not WaitOnAllInputsNode || node.GetAllInputNodes().TrueForAll(executionHistory.Contains));

    private void CloseWork()
    {
        if (--openWork > 0 || allTasksDone.Task.IsCompleted || ownToken.IsCancellationRequested)
            return;

        if (executionHistory.Count > 0 && executionHistory.TrueForAll(node => node.GetAllOutputNodes().Count > 0))
            logger.Log(LogLevel.Error, DeadEnd);
        allTasksDone.SetResult();
    }

    private void Fail(Exception failure)
    {
        if (failure is OperationCanceledException)
            allTasksDone.TrySetCanceled();
        else if (!allTasksDone.TrySetException(failure))
            LogException(failure);
    }

    // A battle that is cut short takes its fighters away under the runs, which is no fault of their graphs.
    private void LogException(Exception failure) => logger.Log(
        context.AllEntities.Exists(entity => entity is { IsDestroyed: true }) ? LogLevel.Debug : LogLevel.Error,
        $"Exception: in {graph?.Name}: {failure}");
}
