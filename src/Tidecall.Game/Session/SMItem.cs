/*
 * Declares a popup and an overlay for navigation, each typed by its argument and named after its
 * own field through nameof.
 */
using Tidecall.Game.Session;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMPopup
    {
        public static readonly SMPopupItemName<ProfileConflictPopup.Argument> ProfileConflictPopup = new(nameof(ProfileConflictPopup));
    }

    public static partial class SMOverlay
    {
        public static readonly SMOverlayItemName<ExceptionsHandler.ExceptionData> ExceptionOverlay = new(nameof(ExceptionOverlay));
    }
}
