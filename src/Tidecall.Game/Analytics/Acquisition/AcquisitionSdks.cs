/*
 * Puts attribution, app analytics and social events behind interfaces, and AcquisitionSdks holds
 * one implementation of each for the host. The built-in ones log events through Write and answer
 * as a service would: analytics reports itself available, social initializes at once, and
 * attribution sends conversion data to its receiver. For that data Initialize has to come before
 * Start, as it stores the receiver.
 */
using System.Text.Json;

namespace Tidecall.Game.Analytics;

/// <summary>The install-attribution service. Its callbacks reach the receiver on the main thread.</summary>
public interface IAttributionSdk
{
    void Initialize(string devKey, string appId, AppsFlyerBehaviour receiver);

    void SetCustomerUserId(string id);

    void SetInviteLinkTemplate(string templateId);

    void Start();

    void SendEvent(string name, IReadOnlyDictionary<string, string> parameters);

    void GenerateUserInviteLink(IReadOnlyDictionary<string, string> parameters, AppsFlyerBehaviour receiver);
}

public interface IAppAnalyticsSdk
{
    /// <summary>What marks the service as started.</summary>
    object DefaultApp { get; }

    /// <summary>0 means available.</summary>
    Task<int> CheckAndFixDependencies();

    void LogEvent(string name, IReadOnlyDictionary<string, string> parameters);
}

public interface ISocialSdk
{
    bool IsInitialized { get; }

    void Initialize(Action onInitialized);

    void ActivateApp();

    void EnableAutomaticEvents();

    void LogPurchase(decimal price, string currency, IReadOnlyDictionary<string, string> parameters);
}

/// <summary>The three outside services. Those that come with the game only write to the log: nothing leaves the machine.</summary>
public sealed class AcquisitionSdks
{
    public static AcquisitionSdks Current => Host.Current.Get<AcquisitionSdks>();

    /// <summary>
    /// Replace it before Initialize is called: the receiver is remembered by the instance, and a
    /// later replacement wouldn't know it.
    /// </summary>
    public IAttributionSdk Attribution { get; set; } = new LoggingAttribution();

    public IAppAnalyticsSdk Analytics { get; set; } = new LoggingAnalytics();

    public ISocialSdk Social { get; set; } = new LoggingSocial();

    private static void Write(string service, string name, IReadOnlyDictionary<string, string> parameters) =>
        PlatformLog.Info($"[{service}] {name} {JsonSerializer.Serialize(parameters)}");

    private sealed class LoggingAttribution : IAttributionSdk
    {
        private const string LaunchedKey = "attribution.launched";

        private AppsFlyerBehaviour? listener;

        public void Initialize(string devKey, string appId, AppsFlyerBehaviour receiver) => listener = receiver;

        public void SetCustomerUserId(string id) => PlatformLog.Info($"[Attribution] The player is {id}");

        public void SetInviteLinkTemplate(string templateId) => PlatformLog.Info($"[Attribution] The link template is {templateId}");

        /// <summary>
        /// Returns before the data is there; the delivery runs on by itself.
        /// </summary>
        public void Start() => DeliverConversionData().Forget();

        public void SendEvent(string name, IReadOnlyDictionary<string, string> parameters) => Write("Attribution", name, parameters);

        /// <summary>
        /// Fails before the call returns, so whoever waits for the answer must have set the
        /// receiver's callback beforehand.
        /// </summary>
        public void GenerateUserInviteLink(IReadOnlyDictionary<string, string> parameters, AppsFlyerBehaviour receiver) =>
            receiver.OnInviteLinkGeneratedFailure("There is no link service.");

        private async Task DeliverConversionData()
        {
            // Puts the callback off to a later frame, so listeners that subscribe right after
            // Start still get the data.
            await Wait.NextFrame();
            // Read before it is set, or no launch would count as the first. The flag is kept in
            // the preferences: the first delivery says is_first_launch true, later ones false,
            // even after a second Start in the same run.
            var isFirst = !Preferences.GetBool(LaunchedKey);
            Preferences.SetBool(LaunchedKey, true);
            // Without an earlier Initialize there is no listener and the data is dropped, though
            // the launch has been recorded.
            listener?.OnConversionDataSuccess(JsonSerializer.Serialize(new { af_status = "Organic", is_first_launch = isFirst }));
        }
    }

    private sealed class LoggingAnalytics : IAppAnalyticsSdk
    {
        public object DefaultApp => this;

        /// <summary>
        /// Already completed, so an await on it continues without a pause.
        /// </summary>
        public Task<int> CheckAndFixDependencies() => Task.FromResult(0);

        public void LogEvent(string name, IReadOnlyDictionary<string, string> parameters) => Write("App analytics", name, parameters);
    }

    private sealed class LoggingSocial : ISocialSdk
    {
        public bool IsInitialized { get; private set; }

        public void Initialize(Action onInitialized)
        {
            // Set before the callback, which may check it. The callback runs inside Initialize,
            // not later.
            IsInitialized = true;
            onInitialized();
        }

        public void ActivateApp() => PlatformLog.Info("[Social] The app is active");

        public void EnableAutomaticEvents() => PlatformLog.Info("[Social] App events are logged automatically");

        public void LogPurchase(decimal price, string currency, IReadOnlyDictionary<string, string> parameters) =>
            Write("Social", $"purchase of {price} {currency}", parameters);
    }
}
