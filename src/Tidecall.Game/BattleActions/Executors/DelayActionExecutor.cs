using Tidecall.Game.App;

namespace Tidecall.Game.BattleActions;

/// <param name="block">Whether taps, notifications and the back key are held off meanwhile.</param>
public sealed class DelayActionExecutor(float duration, TimeBase type, bool block) : IActionExecutor
{
    [Inject] private readonly IResolver di = null!;

    public async Task Execute(CancellationToken token)
    {
        using var blocked = block ? di.Resolve<CompositeBlocker>().DoLock(this) : null;
        await Wait.Seconds(duration, token, type);
    }
}
