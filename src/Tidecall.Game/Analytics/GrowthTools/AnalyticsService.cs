/*
 * Holds the backend settings in the state of the current host and posts events to it over HTTP.
 * Event.Send leads to Send, which waits for Initialize if there is no backend yet, fills and
 * checks the event, then posts its JSON body. Failures are logged, and the event is not sent
 * again.
 */
namespace Tidecall.Game.Analytics;

/// <summary>Posts events to the growth-tools backend. The game names no backend, so its events wait and are never posted.</summary>
[LogSettings(LogTag, LogColor)]
public static class AnalyticsService
{
    public const string LogTag = "Analytics", LogColor = "#f7ff87";

    public static string? GameId => Current.Backend?.GameId;

    public static int PlayerId => Current.Backend?.PlayerId ?? 0;

    private static State Current => Host.Current.Get<State>();

    /// <summary>Releases the events that wait.</summary>
    public static void Initialize(Backend backend)
    {
        Current.Backend = backend;
        // The backend is set before this, so a resumed Send finds it. TrySetResult lets a second
        // call replace the backend without throwing.
        Current.Initialized.TrySetResult();
    }

    public static void Log(string message, Logs.Level level = Logs.Level.Info) => Logs.Logger.Log(typeof(AnalyticsService), level, message);

    public static async Task Send<TC>(Event<TC> analyticsEvent) where TC : IContract
    {
        var name = $"Event [{analyticsEvent.TableName}]";
        if (Current.Backend is null)
        {
            Log($"{name} waiting for Analytics service to initialize...", Logs.Level.Warning);
            await Current.Initialized.Task.Shared();
        }

        // Must come after the wait: it copies GameId and PlayerId from the backend, and without
        // one GameId is null and the event would be dropped.
        if (!analyticsEvent.SetAndValidate())
            return;

        Log($"Sending event {analyticsEvent}");
        var backend = Current.Backend!;
        var url = backend.UseProductionEndpoint ? backend.ProductionUrl : backend.DevelopmentUrl;
        using var request = Http.Post(url, analyticsEvent.ToBody(), "application/json");
        await request.Send();
        if (request.Outcome == HttpOutcome.Success)
        {
            Log($"{name} successfully sent");
            return;
        }

        Log(request.Text, Logs.Level.Error);
        Log($"{name} failed: \"{request.Error}\"", Logs.Level.Error);
    }

    public sealed record Backend(string GameId, int PlayerId, string ProductionUrl, string DevelopmentUrl, bool UseProductionEndpoint);

    private sealed class State
    {
        public Backend? Backend { get; set; }

        public TaskCompletionSource Initialized { get; } = new();
    }
}
