/*
 * Carries a tint request from ScreenService to the subscribed TintScreenHandler.
 */
using Tidecall.Game.World;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record TintScreen(TintScreenHandler.Argument Parameters);
    }
}
