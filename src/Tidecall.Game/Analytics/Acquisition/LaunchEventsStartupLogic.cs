/*
 * Publishes the registration and then the login message when triggered. The condition is cleared
 * before publishing, so HasTriggerCondition is already false for whatever the receivers set off.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.Analytics;

public sealed class LaunchEventsStartupLogic : IStartupLogicAwaitable
{
    [Inject] private readonly IMessageHub messageHub = null!;

    public int Priority => 200;

    public bool HasTriggerCondition { get; private set; } = true;

    public void Trigger()
    {
        HasTriggerCondition = false;
        messageHub.PublishMessage(new Message.AppsFlyer.Register());
        messageHub.PublishMessage(new Message.AppsFlyer.Login());
    }

    public Task WaitForCompletion() => Task.CompletedTask;
}
