/*
 * Adds the speech dialog to the overlay names, typed with the argument that it takes.
 */
using Tidecall.Game.Tutorial;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMOverlay
    {
        public static readonly SMOverlayItemName<TutorialDialogOverlay.Argument> TutorialDialogOverlay = new(nameof(TutorialDialogOverlay));
    }
}
