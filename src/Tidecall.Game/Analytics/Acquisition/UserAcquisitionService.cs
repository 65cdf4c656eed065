/*
 * Starts Firebase, Facebook and AppsFlyer, and keeps what it knows of them in a State object
 * obtained from the current host. Initialize runs the setups; those of Firebase and Facebook
 * depend on the settings and may finish later, through an await or a callback. In each setup the
 * service must count as started before TryFlushQueue runs, since events that are not ready are
 * passed over. AppsFlyer answers through one AppsFlyerBehaviour, whose events are handed on to the
 * subscribers here.
 */
using System.Text.Json.Nodes;

namespace Tidecall.Game.Analytics;

/// <summary>Starts the three outside services, and hands each the events that waited for it.</summary>
[LogSettings(UserAcquisitionSettings.LogTag, UserAcquisitionSettings.LogColor)]
public static class UserAcquisitionService
{
    /// <summary>
    /// Nothing is replayed, so a handler added after the data came misses it. PluginsStateService
    /// subscribes in its constructor and keeps the data for later readers.
    /// </summary>
    public static event Action<JsonObject>? AppsFlyerConversionData
    {
        add => Current.ConversionData += value;
        remove => Current.ConversionData -= value;
    }

    public static event Action<JsonObject>? AppsFlyerAppOpenAttribution
    {
        add => Current.AppOpenAttribution += value;
        remove => Current.AppOpenAttribution -= value;
    }

    /// <summary>Null until the analytics service has started.</summary>
    public static object? FirebaseApp => Current.FirebaseApp;

    public static bool AppsFlyerStarted => Current.AppsFlyerStarted;

    private static State Current => Host.Current.Get<State>();

    private static AcquisitionSdks Sdks => AcquisitionSdks.Current;

    public static void SetFacebookStartCallback(Action? callback) => Current.FacebookStarted = callback;

    public static void SetFirebaseStartCallback(Action? callback) => Current.FirebaseStarted = callback;

    public static void Initialize(string afCustomerId)
    {
        var settings = UserAcquisitionSettings.Instance;
        // Not awaited: it runs up to its first unfinished await, and the other setups go on
        // meanwhile.
        if (settings.FirebaseAutoStart)
            SetupFirebase().Forget();
        if (settings.FacebookAutoStart)
            SetupFacebook();
        SetupAppsFlyer(settings, afCustomerId);
    }

    public static void GenerateLink(Action<string?> onLinkGenerated, IReadOnlyDictionary<string, string> parameters)
    {
        if (string.IsNullOrWhiteSpace(UserAcquisitionSettings.Instance.AppsFlyerOneLinkTemplateId))
        {
            Log("The AppsFlyer OneLink template ID can't be empty!", Logs.Level.Error);
            onLinkGenerated(null);
            return;
        }

        // The receiver is made by SetupAppsFlyer, so Initialize must have run before.
        var receiver = Current.Behaviour ?? throw new InvalidOperationException("The attribution service has not been started.");
        new ViralityInvitationLinkGeneratedEvent().Send();
        // Stored before the request, so that it is in place when the answer comes. There is one
        // slot, and a second request made before the answer replaces the first callback.
        receiver.InviteLinkGenerated = onLinkGenerated;
        Sdks.Attribution.GenerateUserInviteLink(parameters, receiver);
    }

    private static void Log(string message, Logs.Level level = Logs.Level.Info) =>
        Logs.Logger.Log(typeof(UserAcquisitionService), level, message);

    private static async Task SetupFirebase()
    {
        if (FirebaseApp is not null)
        {
            Log("Firebase is already setup! Triggering callback to keep consistency...", Logs.Level.Warning);
            Current.FirebaseStarted?.Invoke();
            return;
        }

        Log("Initializing Firebase...", Logs.Level.Verbose);
        // Zero means the dependencies are in order; any other status is kept in the variable for
        // the log.
        if (await Sdks.Analytics.CheckAndFixDependencies() is var status and not 0)
        {
            Log($"Could not resolve all Firebase dependencies: {status}", Logs.Level.Error);
        }
        else
        {
            // The Firebase events test this property in ReadyToSend, so setting it after the flush
            // would leave them queued.
            Current.FirebaseApp = Sdks.Analytics.DefaultApp;
            UserAcquisitionEvents.TryFlushQueue<FirebaseCachedEvent>();
            Log("Started Firebase");
        }

        // Reached after failed dependencies too, so a callback has to look at FirebaseApp to learn
        // the outcome. The Facebook callback, by contrast, runs on success alone.
        Current.FirebaseStarted?.Invoke();
    }

    private static void SetupFacebook()
    {
        Log("Initializing Facebook SDK...", Logs.Level.Verbose);
        // A failure is logged and goes no further, so that SetupAppsFlyer still runs after it.
        try
        {
            if (Sdks.Social.IsInitialized)
                FacebookInitCallback();
            else
                Sdks.Social.Initialize(FacebookInitCallback);
        }
        catch (Exception failure)
        {
            Log($"An exception occurred while trying to initialize the Facebook SDK: {failure}", Logs.Level.Error);
        }
    }

    private static void FacebookInitCallback()
    {
        if (!Sdks.Social.IsInitialized)
        {
            Log("Failed to Initialize the Facebook SDK", Logs.Level.Error);
            return;
        }

        Sdks.Social.ActivateApp();
        UserAcquisitionEvents.TryFlushQueue<FacebookCachedPurchaseEvent>();
        Log("Started Facebook SDK");
        Current.FacebookStarted?.Invoke();
    }

    private static void SetupAppsFlyer(UserAcquisitionSettings settings, string afCustomerId)
    {
        Log("Initializing AppsFlyer...", Logs.Level.Verbose);
        var sdk = Sdks.Attribution;
        // A second Initialize reuses the receiver, and so adds no further scene object or
        // handlers.
        sdk.Initialize(settings.AppsFlyerDevKey, settings.AppsFlyerAppId, Current.Behaviour ??= NewReceiver());
        sdk.SetCustomerUserId(afCustomerId);
        if (settings.AppsFlyerOneLinkTemplateId.Length > 0)
            sdk.SetInviteLinkTemplate(settings.AppsFlyerOneLinkTemplateId);

        Tracker.SendStatusEvent();
        sdk.Start();
        // Has to be set before the flush below, because the waiting events read it in ReadyToSend.
        Current.AppsFlyerStarted = true;
        Log("Started AppsFlyer");
        UserAcquisitionEvents.TryFlushQueue<AppsFlyerCachedEvent>();
    }

    private static AppsFlyerBehaviour NewReceiver()
    {
        var receiver = Scenes.Lasting.Add(new SceneObject(nameof(UserAcquisitionService))).Add(new AppsFlyerBehaviour());
        // Current is read when the data arrives, so handlers added after this point are reached as
        // well. Without a handler the data is dropped.
        receiver.ConversionDataSuccess += data => Current.ConversionData?.Invoke(data);
        receiver.AppOpenAttribution += data => Current.AppOpenAttribution?.Invoke(data);
        return receiver;
    }

    private sealed class State
    {
        public AppsFlyerBehaviour? Behaviour { get; set; }

        public object? FirebaseApp { get; set; }

        public bool AppsFlyerStarted { get; set; }

        public Action? FacebookStarted { get; set; }

        public Action? FirebaseStarted { get; set; }

        public Action<JsonObject>? ConversionData { get; set; }

        public Action<JsonObject>? AppOpenAttribution { get; set; }
    }
}
