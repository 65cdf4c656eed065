public static partial class Message
{
    public static partial class Ui
    {
        public sealed record BossButtonStateChange(bool Interactable);

        /// <summary>Published after a button's click handlers ran, once for each id that the button has.</summary>
        public sealed record ElementClick(string Id);

        /// <summary>Published each time the main game becomes available.</summary>
        public sealed record GameReady;

        public sealed record MainGameVisibilityChange(bool Visible);

        public sealed record MenuBarSwitched<T>(T Tab);

        public sealed record NotificationPopupChange;

        public sealed record RequestMenuBarSwitch<T>(T Tab);
    }
}
