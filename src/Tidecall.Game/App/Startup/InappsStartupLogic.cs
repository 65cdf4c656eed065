using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Tells the shop that the store may be used. The stand-in store has no back end to wait for.</summary>
public sealed class InappsStartupLogic : IStartupLogicAwaitable
{
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly IMessageHub messageHub = null!;

    public int Priority => 51;

    public bool HasTriggerCondition => true;

    public void Trigger()
    {
    }

    public Task WaitForCompletion()
    {
        messageHub.PublishMessage(new Message.State.EngineServicesInitialized());
        logger.LogRelease(LogLevel.Log, $"{nameof(InappsStartupLogic)}: Initialization Completed");
        return Task.CompletedTask;
    }
}
