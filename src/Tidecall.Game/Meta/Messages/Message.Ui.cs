using Tidecall.Game.Screens;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record RequestShowPopup(ShowPopupRequest Request);
    }
}
