/*
 * Declares two message payloads: a tooltip request with its calling element, and a taken choice,
 * which may be null.
 */
using Tidecall.Game.UI;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record ShowTooltip(TooltipData Data, UiRect Caller);
    }

    public static partial class Tracking
    {
        public sealed record ChoiceTaken(ChoiceDescription? Choice);
    }
}
