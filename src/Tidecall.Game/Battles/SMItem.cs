/*
 * Ties the result popup's name to the type of argument it is opened with.
 */
using Tidecall.Game.Battles;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMPopup
    {
        public static readonly SMPopupItemName<BossFightResultPopup.Argument> BossFightResultPopup = new(nameof(BossFightResultPopup));
    }
}
