namespace Tidecall.Game.Shell;

/// <summary>Work that must be done before the main scene is loaded.</summary>
public interface ILoaderModule
{
    event Action<ILoaderModule>? OnExecutionDone;

    /// <summary>Returns at once; the work goes on by itself.</summary>
    void StartExecution();

    void OnAllExecutionsFinished();
}
