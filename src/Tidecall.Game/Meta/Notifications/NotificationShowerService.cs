/*
 * Answers each released notification: a completed goal goes to the screen manager's overlay queue,
 * and any other kind is acknowledged at once.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Meta;

/// <summary>Shows a released notification. Its overlay acknowledges it on closing.</summary>
public sealed class NotificationShowerService(IMessageHub messageHub, ScreenManager screenManager)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.NotificationScheduled>
{
    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.NotificationScheduled message, bool consumed)
    {
        // Without the acknowledgement in the other branch, a notification that has no overlay here
        // would hold back those waiting behind it.
        if (message.NotificationData is GoalCompleteNotificationData goal)
            screenManager.EnqueueShowUIOverlay(SMItem.SMOverlay.GoalNotificationOverlay, goal, TransitionType.Default);
        else
            messageHub.PublishMessage(new Message.State.NotificationAcknowledged(message.NotificationData));
        return MessageAction.Consumed;
    }
}
