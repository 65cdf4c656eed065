namespace Tidecall.Game.UI;

public sealed class ToastNotificationOverlay : StandardFlowOverlay
{
    [Inject] private Logger logger = null!;

    public Label MessageText { get; init; } = null!;

    public override void OnArgument(object? argument)
    {
        base.OnArgument(argument);
        if (argument is not Argument toast)
        {
            logger.LogRelease(LogLevel.Warning, "No data provided to display toast message!");
            HandleBackPressed();
            return;
        }

        MessageText.Text = toast.Message;
        ScheduleAutoClose(TimeSpan.FromSeconds(toast.Duration));
    }

    // No record: the screen manager ignores a request with an equal argument, and a repeated toast would go early.
    public sealed class Argument(string message, float duration)
    {
        public string Message => message;

        /// <summary>In seconds.</summary>
        public float Duration => duration;
    }
}
