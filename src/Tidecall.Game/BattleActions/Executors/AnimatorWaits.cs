using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.BattleActions;

/// <summary>Waits until a state has been left or has played to its end; without a name, the state that plays now.</summary>
public sealed class WaitForAnimatorStateExecutor(Animator animator, string? stateToMonitor) : IActionExecutor
{
    public async Task Execute(CancellationToken token)
    {
        using var listener = new AnimatorStateListener();
        listener.Init(animator, token);
        if (string.IsNullOrEmpty(stateToMonitor))
            await listener.WaitForCurrentStateExit(token);
        else
            await listener.WaitForExit(stateToMonitor, false, token);
    }
}

public sealed class WaitForAnimationEventExecutor(AnimationEventForwarder forwarder, string eventName) : IActionExecutor
{
    public async Task Execute(CancellationToken token)
    {
        using var listener = new AnimationEventListener();
        listener.Init(forwarder, token);
        await listener.WaitForEvent(eventName, token);
    }
}
