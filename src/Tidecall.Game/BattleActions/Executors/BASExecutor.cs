using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <summary>Runs a graph, or the part of one that follows a node, as one step. It ends normally however that run ends.</summary>
public sealed class BASExecutor(BattleActionGraph graph, SceneActionContext context, bool runGraphSetup, BaseFlowNode? startNode)
    : IActionExecutor
{
    [Inject] private readonly IResolver objectResolver = null!;
    [Inject] private readonly Logger logger = null!;

    public Task Execute(CancellationToken token)
    {
        var run = new BattleActionLattix(
            graph, CancellationToken.None, context, logger.Get(BattleActionManager.LoggerTag), runGraphSetup, startNode);
        run.OnEntityInstantiated += objectResolver.Inject;
        return run.RunAsync(token);
    }
}
