/*
 * Names the level-up popup and the goal overlay, each typed with its data; nameof ties the name's
 * text to the field's.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMPopup
    {
        public static readonly SMPopupItemName<Message.State.CharacterLevelChanged> LevelUpPopup = new(nameof(LevelUpPopup));
    }

    public static partial class SMOverlay
    {
        public static readonly SMOverlayItemName<GoalCompleteNotificationData> GoalNotificationOverlay =
            new(nameof(GoalNotificationOverlay));
    }
}
