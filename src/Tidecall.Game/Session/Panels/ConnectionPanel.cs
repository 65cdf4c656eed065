/*
 * Announces a running connection attempt on the loader screen. The base class subscribes the three
 * handlers; each goes through Follow, which logs the happening and turns the fade.
 */
namespace Tidecall.Game.Session;

/// <summary>Says that the game is connecting, and from the second attempt on, which attempt this is.</summary>
public sealed class ConnectionPanel : FadingPanel
{
    [Inject] private readonly Logger logger = null!;

    public Label ConnectionText { get; init; } = null!;

    protected override void OnConnectionAttempt(OnConnectionAttemptEventArgs attempt)
    {
        Follow(nameof(OnConnectionAttempt), visible: true);
        var key = attempt.AttemptNumber > 1 ? "loader_connecting_attempt" : "loader_connecting";
        // The number is passed with either key: string.Format ignores a value that has no
        // placeholder, so attempt 1 can use a text without one.
        ConnectionText.Text = Translate(key, attempt.AttemptNumber);
    }

    protected override void OnConnectionEstablished() => Follow(nameof(OnConnectionEstablished), visible: false);

    protected override void OnConnectionFailed(OnConnectionFailedEventArgs failure) => Follow(nameof(OnConnectionFailed), visible: false);

    private void Follow(string happening, bool visible)
    {
        logger.LogRelease(LogLevel.Log, $"ConnectionPanel.{happening}");
        SetVisible(visible);
    }
}
