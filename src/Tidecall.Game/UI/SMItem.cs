/*
 * Declares typed names for popups and an overlay, each tied to the argument class it is opened
 * with. The string comes from the field's own name, so renaming a field changes it too.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Navigation;

public static partial class SMItem
{
    public static partial class SMPopup
    {
        /// <summary>
        /// As a type argument, InfoPopup means the UI class; inside nameof, it means this field.
        /// </summary>
        public static readonly SMPopupItemName<InfoPopup.Argument> InfoPopup = new(nameof(InfoPopup));
        public static readonly SMPopupItemName<ConfirmationPopup.Argument> ConfirmationPopup = new(nameof(ConfirmationPopup));
        public static readonly SMPopupItemName<ChoicePopup.Argument> ChoicePopup = new(nameof(ChoicePopup));
        public static readonly SMPopupItemName<DynamicContentChoicePopup.Argument> DynamicContentChoicePopup =
            new(nameof(DynamicContentChoicePopup));
    }

    public static partial class SMOverlay
    {
        public static readonly SMOverlayItemName<ToastNotificationOverlay.Argument> ToastNotificationOverlay =
            new(nameof(ToastNotificationOverlay));
    }
}
