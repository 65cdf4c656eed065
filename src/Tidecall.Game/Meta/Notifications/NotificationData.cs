/*
 * Defines the base of all notifications, whose type and priority are set at creation while
 * ShouldBeDisplayed may change later.
 */
namespace Tidecall.Game.Meta;

public enum NotificationType { Goal, Achievement, FriendOnline, TeamRequest, Message, Reward, CustomPopup }

public abstract class NotificationData
{
    public NotificationType Type { get; init; }

    /// <summary>Higher is shown first.</summary>
    public int Priority { get; init; }

    public bool ShouldBeDisplayed { get; set; }
}
