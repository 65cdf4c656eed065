/*
 * Looks through the registered contexts on every update for buttons whose hotkey went down, and
 * puts their actions off to the late update. The service listens from construction until Dispose,
 * after which the null dispatcher marks it as unusable. TaskUpdateDispatcher drives it from the
 * frame loop.
 */
namespace Tidecall.Game.DevTools;

/// <summary>Runs cheat buttons by their hotkeys, whether or not the panel is open.</summary>
public sealed class CheatPanelHotkeyService : IDisposable
{
    private readonly List<CheatPanelContext> registeredContexts = [];
    private IUpdateDispatcher? updateDispatcher;

    public CheatPanelHotkeyService(IUpdateDispatcher dispatcher) => (updateDispatcher = dispatcher).OnUpdate += Scan;

    public void RegisterContext(CheatPanelContext context)
    {
        if (updateDispatcher is null)
            throw new InvalidOperationException("CheatPanelHotkeyService was disposed and can not be used");

        // Removed first so that a context stands in the list once; twice would run each action
        // twice per press.
        registeredContexts.Remove(context);
        registeredContexts.Add(context);
    }

    public void UnregisterContext(CheatPanelContext context) => registeredContexts.Remove(context);

    public void Dispose()
    {
        // The dispatcher is stopped too, even one passed in, so it should not be shared.
        updateDispatcher?.OnUpdate -= Scan;
        updateDispatcher?.Stop();
        updateDispatcher = null;
    }

    // The actions run later, because they may register or remove cheats.
    private void Scan()
    {
        foreach (var context in registeredContexts)
        {
            for (var i = 0; i < context.Entries.Count; i++)
            {
                // An empty modifier list passes, so such a button also fires while other keys are
                // held.
                if (context.Entries[i] is CheatEntryButton { Hotkey: not Key.None } button
                    && Input.WentDown(button.Hotkey) && button.HotkeyModifiers.All(Input.IsHeld))
                    updateDispatcher!.DoInLateUpdate(button.InvokeAction);
            }
        }
    }
}

public interface IUpdateDispatcher
{
    event Action? OnUpdate;

    void DoInLateUpdate(Action action);

    void Stop();
}

public sealed class TaskUpdateDispatcher : IUpdateDispatcher
{
    private readonly CancellationTokenSource loop;

    public TaskUpdateDispatcher() => loop = Wait.EveryFrame(() => OnUpdate?.Invoke());

    public event Action? OnUpdate;

    public void DoInLateUpdate(Action action) => RunLate(action).Forget();

    public void Stop() => loop.Cancel();

    private static async Task RunLate(Action action)
    {
        await Wait.For(Phase.LateWaits);
        action();
    }
}
