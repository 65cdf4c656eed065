namespace Tidecall.Core;

/// <summary>Something that runs a whole graph.</summary>
public abstract class BaseLattix(BaseGraph graph)
{
    protected BaseGraph Graph => graph;

    public abstract void UpdateComputeOrder();

    public abstract void Run();

    protected virtual IGraphExecutionContext? BuildContext() => null;
}

/// <summary>Processes every node once, in compute order. A node's failure ends the run and reaches the caller.</summary>
public class ProcessLattix : BaseLattix
{
    private BaseNode[] processList = [];

    public ProcessLattix(BaseGraph graph) : base(graph) => UpdateComputeOrder();

    public sealed override void UpdateComputeOrder() => processList = [.. Graph.Nodes.OrderBy(node => node.ComputeOrder)];

    public override void Run()
    {
        var context = BuildContext();
        foreach (var node in processList)
            node.Process(context);
    }
}
