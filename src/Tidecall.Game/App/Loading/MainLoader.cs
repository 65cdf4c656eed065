/*
 * Lets services add their loading work to one root composite and tells listeners when all of it is
 * done. Initialize must run before Start, because the root may finish within StartExecution and
 * raises its event only once.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

public interface IMainLoader
{
    /// <summary>Raised after every module has been told that all are done.</summary>
    event Action? OnExecutionDone;

    bool SubscribeModule(ILoaderModule module);

    void UnsubscribeModule(ILoaderModule module);
}

public sealed class MainLoader : IMainLoader, IInitializable, IStartable
{
    private readonly CompositeLoaderModule rootModule = new();

    public event Action? OnExecutionDone;

    public bool SubscribeModule(ILoaderModule module) => rootModule.Subscribe(module);

    public void UnsubscribeModule(ILoaderModule module) => rootModule.UnSubscribe(module);

    public void Initialize() => rootModule.OnExecutionDone += root =>
    {
        // Modules hear of the end before outside listeners do, so their closing work is begun
        // first.
        root.OnAllExecutionsFinished();
        OnExecutionDone?.Invoke();
    };

    public void Start() => rootModule.StartExecution();
}
