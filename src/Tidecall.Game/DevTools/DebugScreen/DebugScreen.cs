namespace Tidecall.Game.DevTools;

public class DebugScreen : Component
{
    public event Action? OnDebugOpened, OnDebugClosed, OnCloseRequest;

    /// <summary>The cheats of the default context; its close button closes the screen.</summary>
    public CheatPanelCanvas? Cheats { get; init; }

    public virtual void OnDebugOpen() => OnDebugOpened?.Invoke();

    public virtual void OnDebugClose() => OnDebugClosed?.Invoke();

    public void RequestClose() => OnCloseRequest?.Invoke();

    protected override void OnCreated() => Cheats?.Init(CheatPanelService.DefaultContext, RequestClose);
}
