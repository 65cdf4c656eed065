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
        var notification = message.NotificationData;
        if (notification.Type == NotificationType.Goal)
            screenManager.EnqueueShowUIOverlay(SMItem.SMOverlay.GoalNotificationOverlay, notification, TransitionType.Default);
        else
            messageHub.PublishMessage(new Message.State.NotificationAcknowledged(notification));
        return MessageAction.Consumed;
    }
}
