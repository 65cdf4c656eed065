/*
 * Treats a changing set of loader modules as one module. StartExecution starts those already
 * subscribed, Subscribe starts late ones itself, and each end or removal leads to CheckFinished,
 * which raises the event when nothing is left to wait for.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Runs modules side by side and is done, once, when all of them are.</summary>
public sealed class CompositeLoaderModule : ILoaderModule
{
    /// <summary>
    /// The value is true once the module has reported that it is done.
    /// </summary>
    private readonly OrderedDictionary<ILoaderModule, bool> allSubmodules = [];

    public event Action<ILoaderModule>? OnExecutionDone;

    public bool Started { get; private set; }

    public bool Finished { get; private set; }

    public bool Subscribe(ILoaderModule module)
    {
        if (!allSubmodules.TryAdd(module, false))
            return false;
        // Attached before the start, as a module may finish within StartExecution.
        module.OnExecutionDone += OnModuleDone;
        if (Started)
            module.StartExecution();
        return true;
    }

    public void UnSubscribe(ILoaderModule module)
    {
        module.OnExecutionDone -= OnModuleDone;
        allSubmodules.Remove(module);
        // The removed module may have been the last one awaited.
        CheckFinished();
    }

    public void StartExecution()
    {
        Started = true;
        // Works on a copy, because modules may subscribe others while starting. Started is already
        // true, so Subscribe starts those, and none is started twice.
        allSubmodules.Keys.ToList().ForEach(module => module.StartExecution());
        CheckFinished();
    }

    public void OnAllExecutionsFinished() => allSubmodules.Keys.ToList().ForEach(module => module.OnAllExecutionsFinished());

    private void OnModuleDone(ILoaderModule module)
    {
        allSubmodules[module] = true;
        module.OnExecutionDone -= OnModuleDone;
        CheckFinished();
    }

    private void CheckFinished()
    {
        if (!Started || Finished || allSubmodules.ContainsValue(false))
            return;
        Finished = true;
        OnExecutionDone?.Invoke(this);
    }
}
