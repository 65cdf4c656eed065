/*
 * Turns logged exceptions into tagged reports held in memory. Start stores the build and the
 * configuration and listens to the host's log; from then on each exception line goes to Capture,
 * which other code can also call with tags of its own. Capture adds the build's tags, queues the
 * report and drops the oldest one beyond the limit.
 */
namespace Tidecall.Game.Shell;

public sealed record CrashReport(string Text, string ServerName, string Environment, IReadOnlyDictionary<string, string> Tags);

/// <summary>Stands in for a crash-reporting service: it tags each report and keeps the latest ones. Nothing leaves the device.</summary>
public sealed class CrashReporter
{
    private const int Kept = 32;
    private const string Undefined = "undefined";

    private readonly Queue<CrashReport> reports = new();
    private BuildInfo? build;
    private AppConfig? config;
    private string serverName = Undefined;

    public static CrashReporter Current => Host.Current.Get<CrashReporter>();

    public IReadOnlyCollection<CrashReport> Reports => reports;

    /// <summary>
    /// Looked up again for the tags of each report, whereas serverName keeps what Start found, so
    /// the two can differ after a change of connection.
    /// </summary>
    private static string? ConnectionName => BuildConfigurations.ConnectionBuildConfig.GetConfig()?.Name;

    public void Start(BuildInfo buildInfo, AppConfig appConfig)
    {
        (build, config, serverName) = (buildInfo, appConfig, OrUndefined(ConnectionName));
        Host.Current.Logged += line =>
        {
            if (line.Kind == LogKind.Exception)
                Capture(line.ToString());
        };
    }

    /// <summary>Does nothing before the reporter is started.</summary>
    public void Capture(string text, IReadOnlyDictionary<string, string>? extraTags = null)
    {
        if (build is null)
            return;
        // The extra tags are copied first, so the fixed keys below win over equal ones and the
        // caller's dictionary stays unchanged.
        var tags = new Dictionary<string, string>(extraTags ?? new Dictionary<string, string>())
        {
            ["build.number"] = $"{build.BuildNumber}",
            ["build.config"] = build.BuildConfig,
            ["build.version"] = build.Version,
            ["build.engine"] = build.EngineVersion,
            ["build.debug"] = Fake.CheatsEnabled ? "true" : "false",
            ["config.app"] = OrUndefined(config?.Name),
            ["config.connection"] = OrUndefined(ConnectionName),
        };
        reports.Enqueue(new CrashReport(text, serverName, Device.Current.System, tags));
        // One report comes in and at most one goes out: the 33rd pushes out the first, and 32
        // remain.
        if (reports.Count > Kept)
            reports.Dequeue();
    }

    private static string OrUndefined(string? name) => string.IsNullOrEmpty(name) ? Undefined : name;
}
