/*
 * Adds an action to ConditionalEvent: when the conditions are met, Run starts it unless one is
 * still going. Enable opens a new completion and a new cancellation token before the trigger can
 * fire. A successful run settles the completion, which Await hands to waiters such as
 * ConditionalEventChain, and Disable cancels the token.
 */
namespace Tidecall.Game.Conditions;

/// <summary>Runs an action when its conditions are met, one run at a time. It can be awaited until a run has succeeded.</summary>
[LogSettings(nameof(GenericConditionalEvent))]
public class GenericConditionalEvent : ConditionalEvent, IAwaitable
{
    private static long idCounter;

    private readonly IPrerequisite prerequisite;
    private readonly IConditionalTrigger trigger;
    private readonly Func<CancellationToken, Task>? action;
    private readonly LatestRun enabling = new();
    private TaskCompletionSource? completion;
    /// <summary>
    /// Disable does not reset this: a cancelled action that is slow to end still blocks new runs
    /// after the next Enable.
    /// </summary>
    private bool isExecuting;

    public GenericConditionalEvent(
        IPrerequisite prerequisite, IConditionalTrigger trigger, Func<CancellationToken, Task>? action = null, string? id = null)
    {
        (this.prerequisite, this.trigger, this.action) = (prerequisite, trigger, action);
        Id = id ?? $"#{idCounter++}";
        // Added first, so the action starts before outside listeners hear of the conditions; if it
        // ends synchronously, a chain finds the completion already set.
        ConditionsMetEvent += () => Run().Forget();
    }

    /// <summary>A run has failed. Whoever awaits one waits on.</summary>
    public event Action? Failed;

    public string Id { get; }

    public override void Enable()
    {
        completion = new TaskCompletionSource();
        enabling.Start();
        base.Enable();
    }

    public override void Disable()
    {
        CancelAwaitable();
        base.Disable();
    }

    public Task Await(CancellationToken token)
    {
        if (completion is not null)
            return completion.Task.Shared(token);
        Logs.Logger.LogError(this, $"{nameof(GenericConditionalEvent)} can not be awaited because it was not started");
        return Task.CompletedTask;
    }

    public void CancelAwaitable()
    {
        completion = null;
        enabling.Cancel();
    }

    public override string ToString() =>
        $"{nameof(GenericConditionalEvent)}[{Id}]({(Enabled ? "Enabled" : "Disabled")}{(isExecuting ? " Executing.." : "")})";

    protected override IPrerequisite CreatePrerequisite() => prerequisite;

    protected override IConditionalTrigger CreateTrigger() => trigger;

    private async Task Run()
    {
        if (isExecuting || !enabling.IsActive)
            return;
        isExecuting = true;
        var token = enabling.Token;
        try
        {
            if (action is not null)
                await action(token);
        }
        catch when (!token.IsCancellationRequested)
        {
            // Failures after a cancellation do not come here. The completion stays open, so a
            // later firing can try again.
            Failed?.Invoke();
            throw;
        }
        finally
        {
            isExecuting = false;
        }

        // Reached only when the action ended without an exception; a repeated success in the same
        // enabling leaves the completion as it is.
        completion?.TrySetResult();
    }
}
