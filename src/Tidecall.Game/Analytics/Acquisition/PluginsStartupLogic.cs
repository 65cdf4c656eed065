/*
 * Brings up the outside services and deals with the conversion data that comes back.
 * PluginsStateService listens from its construction on and queues the data, and
 * PluginsStartupLogic registers itself as the reader until its token is cancelled. Run registers
 * the reader first, then calls UserAcquisitionService.Initialize and waits a limited time for the
 * social service. Conversion data may arrive during that wait or after it.
 */
using System.Text.Json.Nodes;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Analytics;

/// <summary>Outlasts the sessions, and keeps the conversion data that arrives between two of them for the next.</summary>
public sealed class PluginsStateService
{
    private readonly Queue<JsonObject> unread = [];
    private Action<JsonObject>? reader;

    public PluginsStateService() => UserAcquisitionService.AppsFlyerConversionData += data =>
    {
        AppsFlyerInitialized = true;
        unread.Enqueue(data);
        HandOver();
    };

    /// <summary>Conversion data has arrived.</summary>
    public bool AppsFlyerInitialized { get; private set; }

    public void ReadConversionData(Action<JsonObject> handler, CancellationToken token)
    {
        // Set before Register, because a token that is already cancelled runs its callback at once
        // and must leave no reader behind.
        reader = handler;
        token.Register(() => reader = null);
        HandOver();
    }

    private void HandOver()
    {
        // The reader is looked at again in each round, so data left over when it goes away stays
        // queued for the next one.
        while (reader is not null && unread.TryDequeue(out var data))
            reader(data);
    }
}

/// <summary>Starts the outside services for the signed-in player. The start goes on without them if they fail or dawdle.</summary>
public sealed class PluginsStartupLogic : IStartupLogicAwaitable
{
    public const string AppsFlyerDataProperty = "AppsFlyerDataProperty";

    private const float Patience = 5;

    [Inject] private readonly IPlayerService playerService = null!;
    [Inject] private readonly Logger logger = null!;
    [Inject] private readonly IMessageHub messageHub = null!;
    [Inject] private readonly PluginsStateService pluginsState = null!;
    [Inject] private readonly GetMainScopeCancellationToken getCancellationToken = null!;

    private Task? run;

    public int Priority => 50;

    /// <summary>
    /// Once Run has begun there is no second trigger. A mock build has none at all, and
    /// WaitForCompletion then returns a finished task.
    /// </summary>
    public bool HasTriggerCondition => run is null && !DeviceInfoHelper.IsMockBuild;

    private static ISocialSdk Social => AcquisitionSdks.Current.Social;

    public void Trigger() => run = Run(getCancellationToken());

    public Task WaitForCompletion() => run ?? Task.CompletedTask;

    private async Task Run(CancellationToken token)
    {
        logger.LogRelease(LogLevel.Log, "PluginsStartupLogic.Trigger Started");
        pluginsState.ReadConversionData(HandleAppsFlyerConversionData, token);
        // With the SDK already up there is nothing to start or wait for, and conversion data left
        // in the queue was handed over just above.
        if (Social.IsInitialized)
            return;

        UserAcquisitionService.Initialize(playerService.State.Id);
        var deadline = Clock.RealTime + Patience;
        // The wait ends on either condition, so the state is read again below to tell a start from
        // a timeout.
        await Wait.Until(() => Social.IsInitialized || Clock.RealTime >= deadline, token);
        if (Social.IsInitialized)
            Social.EnableAutomaticEvents();
        else
            logger.LogRelease(LogLevel.Warning, $"The social-network service did not start within {Patience} seconds.");
        logger.LogRelease(LogLevel.Log, "PluginsStartupLogic.Trigger Finished");
    }

    private void HandleAppsFlyerConversionData(JsonObject conversionData)
    {
        logger.LogRelease(LogLevel.Log, "HandleAppsFlyerConversionData triggered");
        var json = conversionData.ToJsonString(TrackingData.Json);
        var data = AppsFlyerStartupData.Parse(json);
        var pretty = data.ToPrettyJson();
        logger.LogRelease(LogLevel.Log, $"HandleAppsFlyerConversionData InstallType={data.InstallType}: \n{pretty}");
        // First-launch data overwrites what is stored; other data is kept only while nothing is
        // stored yet.
        if (data.IsFirstLaunch || Preferences.GetString(AppsFlyerDataProperty).Length == 0)
            Preferences.SetString(AppsFlyerDataProperty, pretty);
        // The message carries the full JSON, not the pretty text, which lacks the keys that
        // AppsFlyerStartupData has no property for.
        if (!playerService.State.AppsFlyerTracked)
            messageHub.PublishMessage(new Message.Tracking.AppFlyerData(json));
    }
}
