using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Game.World;
using Tidecall.Proto;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>Has the server move the team, and sails on until the fleet has arrived and the boating page is in front.</summary>
    public TestGame JumpToStage(int number)
    {
        var stage = Service<Model>().GetStage(number);
        Service<IConnectionManager>().SendRequest(new SetStageRequest { StageId = stage.Id }, _ => { });
        RunUntil(() => Service<MainStageService>().CurrentStage == stage, seconds: 120, step: 0.05f);
        Run(10, step: 0.05f);
        RunUntil(() => !Service<WorldManager>().IsInRegionTransition, seconds: 60, step: 0.05f);
        return ClosePopups();
    }
}
