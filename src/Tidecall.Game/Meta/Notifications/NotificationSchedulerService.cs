/*
 * Holds waiting notifications and lets one out at a time. Enqueuing and acknowledging both lead to
 * ReleaseNext, which publishes NotificationScheduled. The queue moves on only when
 * NotificationAcknowledged comes back with the same object.
 */
using Tidecall.Game.Common;

namespace Tidecall.Game.Meta;

/// <summary>Releases notifications one at a time, the highest priority first, each a frame after the last was acknowledged.</summary>
public sealed class NotificationSchedulerService(IMessageHub messageHub, GetMainScopeCancellationToken getToken)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.NotificationAcknowledged>
{
    private readonly List<NotificationData> requests = [];
    private NotificationData? onScreen;

    public IReadOnlyList<NotificationData> Requests => requests;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public void EnqueueNotification(NotificationData notification) => EnqueueNotifications([notification]);

    public void EnqueueNotifications(IEnumerable<NotificationData> notifications)
    {
        requests.AddRange(notifications);
        ReleaseNext();
    }

    public MessageAction OnMessageReceived(Message.State.NotificationAcknowledged message, bool consumed)
    {
        // An acknowledgement of any other notification leaves the queue as it is.
        if (message.NotificationData == onScreen)
        {
            onScreen = null;
            ReleaseNextFrame().Forget();
        }

        return MessageAction.Consumed;
    }

    private async Task ReleaseNextFrame()
    {
        await Wait.NextFrame(getToken());
        ReleaseNext();
    }

    private void ReleaseNext()
    {
        // MaxBy gives null for an empty list and the first of equals, so with priorities 1, 5, 5
        // the earlier 5 goes first.
        if (onScreen is not null || requests.MaxBy(notification => notification.Priority) is not { } next)
            return;
        requests.Remove(next);
        // Set before publishing, because a receiver may acknowledge while the message is still
        // being handled.
        onScreen = next;
        messageHub.PublishMessage(new Message.State.NotificationScheduled(next));
    }
}
