/*
 * Explains a failed series of attempts and lets the player start another. The handlers do not show
 * the panel themselves: they toggle its sign, and the change that TroubleSigns reports sets the
 * visibility. A graver sign thus hides the panel, which comes back once that sign is withdrawn.
 */
using Tidecall.Game.UI;
using Reason = Tidecall.Game.Session.FailConnectionAttemptReason;

namespace Tidecall.Game.Session;

/// <summary>Says why connecting failed and offers to try again.</summary>
public sealed class NoConnectionPanel : FadingPanel
{
    [Inject] private readonly IMessageHub messageHub = null!;
    [Inject] private readonly TroubleSigns signs = null!;

    private string disconnectionReason = "";

    public Label ErrorMessageTitle { get; init; } = null!;

    public Label ErrorMessageContent { get; init; } = null!;

    public PressReleaseButton RetryConnectionButton { get; init; } = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        RetryConnectionButton.OnClick += OnRetryClick;
        signs.OnChanged += standing => SetVisible(standing == TroubleSign.NoConnection);
    }

    protected override void SetVisible(bool visible)
    {
        base.SetVisible(visible);
        // Keeps the button from being clicked while the panel is still fading out.
        RetryConnectionButton.Interactable = visible;
    }

    protected override void OnConnectionAttempt(OnConnectionAttemptEventArgs attempt) => Toggle(false);

    protected override void OnConnectionEstablished() => Toggle(false);

    /// <summary>
    /// The first matching arm wins: without a network the player reads of a lost connection,
    /// whatever the reason says. Unreadable content falls to the last arm.
    /// </summary>
    protected override void OnConnectionFailed(OnConnectionFailedEventArgs failure)
    {
        (var texts, disconnectionReason) = failure switch
        {
            { NetworkReachable: false } or { LastFailReason: Reason.ConnectionError } => ("no_connection", "Lost connection"),
            { LastFailReason: Reason.Abort } => ("connection_abort", "Connection aborted"),
            _ => ("server_error", "Server response error"),
        };
        ErrorMessageTitle.Text = Translate($"{texts}_title");
        ErrorMessageContent.Text = Translate($"{texts}_content", failure.LastFailReason, failure.CustomErrorCode);
        Toggle(true);
    }

    private void Toggle(bool isCalledFor) => signs.Toggle(TroubleSign.NoConnection, isCalledFor);

    private void OnRetryClick()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection(disconnectionReason));
        // Must come before the new attempt, which can fail at once when there is no configuration;
        // toggled afterwards, the sign would hide that failure.
        Toggle(false);
        SessionHandler.StartConnectionAttempt();
    }
}
