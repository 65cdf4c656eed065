/*
 * Makes the flow wait for a set time, and can hold the shared blocker's lock for exactly that
 * long.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.BattleActions;

/// <param name="block">Whether taps, notifications and the back key are held off meanwhile.</param>
public sealed class DelayActionExecutor(float duration, TimeBase type, bool block) : IActionExecutor
{
    [Inject] private readonly IResolver di = null!;

    public Task Execute(CancellationToken token) => block ? WaitBlocking(token) : Wait.Seconds(duration, token, type);

    private async Task WaitBlocking(CancellationToken token)
    {
        // Disposed when the method ends, so a cancelled or failed wait gives the lock back too.
        using var blocked = di.Resolve<CompositeBlocker>().DoLock(this);
        await Wait.Seconds(duration, token, type);
    }
}
