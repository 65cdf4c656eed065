/*
 * Holds the tutorial line until a trigger fires or a UI element is registered.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Conditions;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Tutorial;

public sealed class WaitForTriggerActionExecutor(IConditionalTrigger? trigger, bool block) : IActionExecutor
{
    [Inject] private readonly CompositeBlocker blocker = null!;

    public async Task Execute(CancellationToken token)
    {
        // Stays null when no blocking is wanted, which using accepts; otherwise the lock ends with
        // the method, however it is left.
        using var hold = block ? blocker.DoLock(this) : null;
        if (trigger is null)
            return;

        var complete = new TaskCompletionSource();
        // Subscribed before Enable, so that a trigger firing while it is being enabled is not
        // missed.
        trigger.ConditionTriggeredEvent += Complete;
        try
        {
            trigger.Enable();
            await complete.Task.Shared(token);
        }
        finally
        {
            trigger.ConditionTriggeredEvent -= Complete;
            trigger.Disable();
        }

        // A repeated firing is ignored, where SetResult would throw.
        void Complete() => complete.TrySetResult();
    }
}

public sealed class WaitForUiElementActionExecutor(string elementId) : ElementActionExecutor(elementId)
{
    public override Task Execute(CancellationToken token) => AwaitElement(token);
}
