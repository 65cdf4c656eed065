using Tidecall.Game.UI;

public static partial class Message
{
    public static partial class Ui
    {
        public sealed record BossButtonStateChange(bool Interactable);

        public sealed record CancelAnimateOnElement(CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelEmphasizeElement(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        public sealed record CancelHighlight(float FadingTime, CancellationToken CancellationToken, Action? OnFinished);

        /// <summary>Published after a button's click handlers ran, once for each id that the button has.</summary>
        public sealed record ElementClick(string Id);

        /// <summary>Published each time the main game becomes available.</summary>
        public sealed record GameReady;

        public sealed record MainGameVisibilityChange(bool Visible);

        public sealed record MenuBarSwitched<T>(T Tab);

        public sealed record NotificationPopupChange;

        public sealed record RequestMenuBarSwitch<T>(T Tab);

        public sealed record ShowTooltip(TooltipData Data, UiRect Caller);
    }

    public static class UserInput
    {
        /// <summary>The primary pointer went down.</summary>
        public sealed record Click;

        public sealed record OnBackButtonPressed;

        public sealed record ApplicationFocus(bool HasFocus);

        public sealed record ApplicationPause(bool Pause);

        public sealed record ItemSelected<T>(T Item)
        {
            public T Item { get; set; } = Item;
        }

        public sealed record ItemSelected<T1, T2>(T1 Item1, T2 Item2)
        {
            public T1 Item1 { get; set; } = Item1;
            public T2 Item2 { get; set; } = Item2;
        }
    }

    public static partial class Tutorial
    {
        public sealed record CheckpointSaved(string CheckpointId);
    }
}
