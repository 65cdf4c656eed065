/*
 * Publishes the consent message when triggered and then clears its own trigger condition, so a
 * caller that checks the condition first triggers it only once. There is nothing to wait for.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>Announces, once, that consent is given.</summary>
public sealed class TrackingFlowStartupLogic : IStartupLogicAwaitable
{
    [Inject] private readonly IMessageHub messageHub = null!;

    public int Priority => 1;

    public bool HasTriggerCondition { get; private set; } = true;

    public void Trigger()
    {
        messageHub.PublishMessage(new Message.Tracking.GdprAccepted());
        HasTriggerCondition = false;
    }

    public Task WaitForCompletion() => Task.CompletedTask;
}
