/*
 * Declares the message that carries a request for a popup.
 */
using Tidecall.Game.Meta;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record RequestShowPopup(ShowPopupRequest Request);
    }
}
