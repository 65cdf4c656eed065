namespace Tidecall.Game.Net;

/// <summary>
/// How long the game leaves the server alone before it asks once more for something that it needs. The pause grows with each failure.
/// </summary>
/// <param name="messageHub">The player hears of it when it lasts; without a hub, never.</param>
public sealed class RetryPause(IMessageHub? messageHub = null)
{
    private const double LongestPause = 30;
    private const int FailuresUntilToldOf = 3;

    private int failures;

    /// <summary>The pause after one more failure.</summary>
    public TimeSpan Next()
    {
        if (++failures == FailuresUntilToldOf)
            messageHub?.PublishMessage(new Message.Network.ServiceFailing());
        return TimeSpan.FromSeconds(Math.Min(Math.Pow(2, failures), LongestPause) * Rng.Range(1, 1.25f));
    }

    public void Reset() => failures = 0;
}
