using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record CancelAnimateOnElement(CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelEmphasizeElement(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelHighlight(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        /// <param name="ElementId">What it is shown under, and what a tutorial waits for a tap on.</param>
        /// <param name="Offset">In pixels: its position shifts the hole, and its size enlarges it.</param>
        public sealed record HighlightElement(
            string ElementId,
            UiRect Element,
            Rect Offset,
            float FadingTime,
            HighlightCanvas.HighlightingCenterType CenterType,
            CancellationToken CancellationToken,
            Action? OnFinished);

        /// <param name="ElementId">What it is shown under, and what a tutorial waits for a tap on.</param>
        public sealed record EmphasizeElement(
            string ElementId,
            UberUiComponent Element,
            float FadingTime,
            Vector2 BounceScale,
            bool NeedOverlay,
            CancellationToken CancellationToken,
            Action? OnFinished);

        public sealed record AnimateOnElement(
            UberUiComponent Element, float FadingTime, string TemplateName, CancellationToken CancellationToken, Action? OnFinished);
    }
}
