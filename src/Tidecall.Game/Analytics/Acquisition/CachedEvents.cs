/*
 * Wraps an event for one of the outside services, with that service's limits and its own test for
 * having started. UserAcquisitionEvents.TrySendEvent calls Validate first, then either calls Flush
 * at once or queues the event until ReadyToSend turns true. CachedEvent holds the shared steps,
 * and its subclasses supply ReadyToSend, Send and FirstViolation. Flush checks neither condition
 * itself, so its caller must.
 */
using System.Text.RegularExpressions;

namespace Tidecall.Game.Analytics;

/// <summary>An event that can wait until its service has started.</summary>
public interface ICachedEvent
{
    bool ReadyToSend { get; }

    void Flush();

    /// <summary>Logs the first of the service's limits that is broken.</summary>
    bool Validate();
}

public abstract class CachedEvent(IReadOnlyDictionary<string, string>? parameters) : ICachedEvent
{
    public abstract bool ReadyToSend { get; }

    /// <summary>
    /// Null becomes an empty dictionary, so the limit checks and sends below need no null test.
    /// </summary>
    protected IReadOnlyDictionary<string, string> Parameters { get; } = parameters ?? new Dictionary<string, string>();

    public void Flush()
    {
        // If this throws, no "sent" line is logged and TryFlushQueue leaves the event in its
        // queue.
        Send();
        Logs.Logger.LogInfo(this, $"{this} sent");
    }

    public bool Validate()
    {
        if (FirstViolation() is not { } violation)
            return true;

        Logs.Logger.LogError(this, $"{this} {violation}");
        return false;
    }

    /// <summary>
    /// Gives the message for the first text over the limit, or null if there is none. The limit
    /// itself is allowed: with 100, a text of 100 characters passes and one of 101 does not.
    /// </summary>
    protected static string? TooLong(string what, IEnumerable<string> texts, int limit) =>
        texts.FirstOrDefault(text => text.Length > limit) is { } found ? $"parameter {what} {found} exceeds length limit: {limit}" : null;

    protected abstract void Send();

    protected abstract string? FirstViolation();
}

public sealed partial class AppsFlyerCachedEvent(string name, IReadOnlyDictionary<string, string>? parameters = null)
    : CachedEvent(parameters)
{
    private const int MinEventNameLength = 2, MaxEventNameLength = 40, MaxParameterValueLength = 1000;

    /// <summary>
    /// Read afresh at each call, so an event queued before the start becomes ready without being
    /// touched.
    /// </summary>
    public override bool ReadyToSend => UserAcquisitionService.AppsFlyerStarted;

    /// <summary>
    /// The first character must be a letter. \z matches at the very end, whereas $ would also let a
    /// trailing line break through.
    /// </summary>
    [GeneratedRegex(@"^[a-zA-Z][a-zA-Z0-9_]*\z")]
    private static partial Regex ValidName { get; }

    public override string ToString() => $"AppsFlyer event [{name}]";

    protected override void Send() => AcquisitionSdks.Current.Attribution.SendEvent(name, Parameters);

    protected override string? FirstViolation() =>
        name.Length > MaxEventNameLength ? $"name exceeds length limit: {MaxEventNameLength}"
        : name.Length < MinEventNameLength ? $"name is below minimum length limit: {MinEventNameLength}"
        : !ValidName.IsMatch(name) ? "name can only contain digits, characters and underscore."
        : TooLong("value", Parameters.Values, MaxParameterValueLength);
}

public sealed class FirebaseCachedEvent(string name, IReadOnlyDictionary<string, string>? parameters = null) : CachedEvent(parameters)
{
    private const int MaxEventNameLength = 40, MaxParameterCount = 25, MaxParameterNameLength = 40, MaxParameterValueLength = 100;

    public override bool ReadyToSend => UserAcquisitionService.FirebaseApp is not null;

    public override string ToString() => $"Firebase event [{name}]";

    protected override void Send() => AcquisitionSdks.Current.Analytics.LogEvent(name, Parameters);

    /// <summary>
    /// TooLong answers null when the names pass, and ?? then moves on to the values.
    /// </summary>
    protected override string? FirstViolation() =>
        name.Length > MaxEventNameLength ? $"name exceeds length limit: {MaxEventNameLength}"
        : Parameters.Count > MaxParameterCount ? $"parameters count exceeds limit: {MaxParameterCount}"
        : TooLong("name", Parameters.Keys, MaxParameterNameLength) ?? TooLong("value", Parameters.Values, MaxParameterValueLength);
}

public sealed class FacebookCachedPurchaseEvent(decimal price, string currency, IReadOnlyDictionary<string, string>? parameters = null)
    : CachedEvent(parameters)
{
    private const int MaxParameterValueLength = 100;

    public override bool ReadyToSend => AcquisitionSdks.Current.Social.IsInitialized;

    public override string ToString() => "Facebook purchase event";

    protected override void Send() => AcquisitionSdks.Current.Social.LogPurchase(price, currency, Parameters);

    protected override string? FirstViolation() => TooLong("value", Parameters.Values, MaxParameterValueLength);
}
