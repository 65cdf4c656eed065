namespace Tidecall.Game.Shell;

public interface IApplicationConnectedLifecycleManager
{
    /// <summary>Ends the connected session at the next frame and starts a new one. The process and the global scope stay.</summary>
    void DestroyAndRestartLifeCycleTask();
}

public sealed class ApplicationConnectedLifecycleManager(string destructorScene) : IApplicationConnectedLifecycleManager, IDisposable
{
    private bool isRestarting;

    public void DestroyAndRestartLifeCycleTask()
    {
        if (isRestarting || !Host.IsRunning || Host.Current.IsQuitting)
            return;
        isRestarting = true;
        Scenes.Replace(destructorScene).Forget();
    }

    /// <summary>A session that ends for any other reason is followed by a new one too.</summary>
    public void Dispose() => DestroyAndRestartLifeCycleTask();
}
