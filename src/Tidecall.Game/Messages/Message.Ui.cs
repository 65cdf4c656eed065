/*
 * Defines what the user interface reports and is asked to do through the message hub, so that a
 * publisher needs no reference to whoever acts on it. Some records tell of a change, while others
 * ask for an effect and carry its settings. Requests for an effect on an element come in pairs,
 * one to begin it and one to cancel it.
 */
using Tidecall.Game.Screens;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Game.World;

public static partial class Message
{
    public static class Ui
    {
        public sealed record BossButtonStateChange(bool Interactable);

        /// <summary>
        /// Names no element, and neither do the two cancel messages below, so the receiver must
        /// itself know what it is animating.
        /// </summary>
        public sealed record CancelAnimateOnElement(CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelEmphasizeElement(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelHighlight(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        /// <summary>Published after a button's click handlers ran, once for each id that the button has.</summary>
        public sealed record ElementClick(string Id);

        /// <summary>Published each time the main game becomes available.</summary>
        public sealed record GameReady;

        public sealed record MainGameVisibilityChange(bool Visible);

        /// <summary>
        /// Each tab type makes a message type of its own: a receiver for one T is not a receiver
        /// for another.
        /// </summary>
        public sealed record MenuBarSwitched<T>(T Tab);

        public sealed record NotificationPopupChange;

        public sealed record RequestMenuBarSwitch<T>(T Tab);

        public sealed record ShowTooltip(TooltipData Data, UiRect Caller);

        public sealed record RequestShowPopup(ShowPopupRequest Request);

        public sealed record TintScreen(TintScreenHandler.Argument Parameters);

        /// <param name="Offset">In pixels: its position shifts the hole, and its size enlarges it.</param>
        public sealed record HighlightElement(
            UiRect Element,
            Rect Offset,
            float FadingTime,
            HighlightCanvas.HighlightingCenterType CenterType,
            CancellationToken CancellationToken,
            Action? OnFinished);

        public sealed record EmphasizeElement(
            UberUiComponent Element,
            float FadingTime,
            Vector2 BounceScale,
            bool NeedOverlay,
            CancellationToken CancellationToken,
            Action? OnFinished);

        /// <summary>
        /// The template is given by name, so the compiler can't notice a wrong one.
        /// </summary>
        public sealed record AnimateOnElement(
            UberUiComponent Element, float FadingTime, string TemplateName, CancellationToken CancellationToken, Action? OnFinished);
    }
}
