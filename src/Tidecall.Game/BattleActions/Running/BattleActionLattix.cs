using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>One run of one graph. Branches run side by side; a step that has finished never runs again.</summary>
public sealed class BattleActionLattix(
    BattleActionGraph? graph, CancellationToken token, SceneActionContext context, TagLogger logger, bool runGraphSetup = true,
    BaseFlowNode? startNode = null)
{
    private const string DeadEnd =
        "No more nodes to execute, yet end node not reached!\nDid you link a Conditional node to a WaitAll node?";

    // The batches that are being started, of all runs: each lies above the one from which it was scheduled.
    private static readonly List<(BaseFlowNode Node, IActionExecutor? Executor)> Starting = [];

    private readonly List<BaseFlowNode> executingNodes = [], executionHistory = new(startNode is null ? graph?.StepCount ?? 0 : 0);
    private readonly TaskCompletionSource allTasksDone = new();
    private CancellationTokenSource? ownSource;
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
    /// <param name="secondToken">Cancels the run as the first does.</param>
    public async Task RunAsync(CancellationToken secondToken = default)
    {
        if (graph is not { IsValid: true })
            return;

        using var source = ownSource = CancellationTokenSource.CreateLinkedTokenSource(token, secondToken);
        ownToken = source.Token;
        using var cancellation = ownToken.Register(done => ((TaskCompletionSource)done!).TrySetCanceled(), allTasksDone);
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

    /// <summary>For a run that is under way.</summary>
    public void Cancel() => ownSource?.Cancel();

    private bool TryStart(BattleActionGraph graph)
    {
        try
        {
            if (runGraphSetup)
                SetUp(graph);
            var first = startNode ?? graph.Nodes.Find(node => (node as BaseFlowNode)?.GetAllInputNodes() is []) as BaseFlowNode;
            openWork++;
            if (first is not null)
                Schedule([first]);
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
        foreach (var parameter in graph.GraphParameters)
            (parameter as BattleActionParameter)?.TryApplyDefaultValue(context);
        foreach (var node in graph.Nodes)
        {
            if (node is WriteParameterNode { DependencyCount: > 0 })
                node.Process(context);
        }
    }

    private void Schedule(ReadOnlySpan<BaseFlowNode> candidates)
    {
        var first = Starting.Count;
        try
        {
            for (var i = 0; i < candidates.Length; i++)
            {
                if (!candidates[..i].Contains(candidates[i]) && MayRun(candidates[i]))
                    Starting.Add((candidates[i], null));
            }

            StartBatch(first, Starting.Count);
        }
        finally
        {
            Starting.RemoveRange(first, Starting.Count - first);
        }
    }

    private void StartBatch(int first, int end)
    {
        for (var i = first; i < end && !ownToken.IsCancellationRequested; i++)
        {
            var node = Starting[i].Node;
            node.StartProcess(context);
            if (!ownToken.IsCancellationRequested)
                Starting[i] = (node, Prepare(node));
        }

        for (var i = first; i < end && !ownToken.IsCancellationRequested; i++)
        {
            if (Starting[i] is (var node, { } executor))
                _ = Watch(node, executor);
        }

        for (var i = first; i < end; i++)
        {
            if (Starting[i] is (var node, null))
                Finish(node);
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

    /// <summary>Never fails: what goes wrong ends the run.</summary>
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
            Schedule(node.GetNextNodes());
        }
        catch (Exception failure)
        {
            Fail(failure);
        }
    }

    private bool MayRun(BaseFlowNode node)
    {
        foreach (var awaited in node is WaitOnAllInputsNode && node != startNode ? node.GetAllInputNodes() : [])
        {
            if (!executionHistory.Contains(awaited))
                return false;
        }

        return !executionHistory.Contains(node);
    }

    private void CloseWork()
    {
        if (--openWork > 0 || allTasksDone.Task.IsCompleted || ownToken.IsCancellationRequested)
            return;

        if (executionHistory.Count > 0 && executionHistory.TrueForAll(node => node.GetAllOutputNodes().Length > 0))
            logger.LogRelease(LogLevel.Error, DeadEnd);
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
    private void LogException(Exception failure) => logger.LogRelease(
        context.AllEntities.Exists(entity => entity is { IsDestroyed: true }) ? LogLevel.Debug : LogLevel.Error,
        $"Exception: in {graph?.Name}: {failure}");
}
