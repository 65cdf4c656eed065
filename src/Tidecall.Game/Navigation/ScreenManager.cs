namespace Tidecall.Game.Navigation;

/// <summary>
/// The one navigation engine of the interface: a stack of screen states and popups, and overlays beside it.
/// Every request has an immediate form, which says whether it was accepted, and an Enqueue form, which waits its turn.
/// </summary>
public sealed partial class ScreenManager : Component
{
    private readonly ScreenRecords records = new();
    private readonly HandlerRegistry handlers = [];
    private readonly ScreenStack stack = [];
    private readonly TransitionTimes times = new();
    private readonly HeldMessages heldMessages = new();
    private readonly ConditionedActions conditionedActions;
    private readonly RequestQueue queue;
    private readonly OverlayLayer overlays;
    private readonly LoadedContexts contexts;
    private readonly CustomTransitions customTransitions;
    private ScreenManagerSettings settings = new();
    private bool initialized;

    public ScreenManager()
    {
        conditionedActions = new ConditionedActions(Holds);
        queue = new RequestQueue(this, conditionedActions);
        overlays = new OverlayLayer(this, records.Overlays, handlers, heldMessages, SetInteraction);
        contexts = new LoadedContexts(records.Contexts);
        customTransitions = new CustomTransitions(records.Transitions);
    }

    /// <summary>Raised before any component of the element woke: the moment to inject it.</summary>
    public event Action<SMElement>? OnElementInstantiated;

    public event Action<SMElement>? OnElementPutInWaiting;

    public event Action<SMElement>? OnElementRestoreFromWaiting;

    /// <summary>The old item's name, the new one's, and whether the navigation went forward.</summary>
    public event Action<string, string, bool>? OnActiveStateChanged;

    public event Action<object>? OnContextClassInstantiated
    {
        add => contexts.ClassInstantiated += value;
        remove => contexts.ClassInstantiated -= value;
    }

    public event Action<SceneObject>? OnContextTemplateInstantiated
    {
        add => contexts.TemplateInstantiated += value;
        remove => contexts.TemplateInstantiated -= value;
    }

    /// <summary>The manager of the loaded scenes, found and initialised on first use.</summary>
    public static ScreenManager? Instance
    {
        get
        {
            var known = Host.Current.Get<KnownManager>();
            if (!known.Manager.Exists())
                (known.Manager = Scenes.Find<ScreenManager>())?.Initialize();
            return known.Manager;
        }
    }

    public SMConfigurationData? DefaultConfigurationData { get; init; }

    /// <summary>The state to show at once; may be empty.</summary>
    public string StartupState { get; init; } = "";

    public void SetSettings(ScreenManagerSettings newSettings) => settings = newSettings;

    /// <summary>Whether some handler of its kind is registered under its name.</summary>
    public bool IsSubscribed(SMHandler handler) => handlers.NamesakeOf(handler) is not null;

    public void Subscribe(SMHandler handler)
    {
        if (!initialized || handlers.Contains(handler))
            return;

        if (IsSubscribed(handler))
        {
            var name = handler is SMCanvasHandler ? handler.Object.Name : handler.Name;
            PlatformLog.Error(
                $"SM:: More than one {handler.Kind} with name {name} exists, please check namings to avoid unwanted behaviours", handler);
            return;
        }

        handlers.Add(handler);
        handler.OnElementInstantiated += RelayInstantiated;
        handler.OnElementPutInWaiting += RelayPutInWaiting;
        handler.OnElementRestoreFromWaiting += RelayRestored;
        handler.OnSubscription(this);
    }

    public void Unsubscribe(SMHandler handler)
    {
        if (!handlers.Remove(handler))
            return;

        handler.OnElementInstantiated -= RelayInstantiated;
        handler.OnElementPutInWaiting -= RelayPutInWaiting;
        handler.OnElementRestoreFromWaiting -= RelayRestored;
        handler.OnUnsubscription();
    }

    /// <summary>The first container serves until it is destroyed.</summary>
    public void Subscribe(SMFullScreenContainer container) => customTransitions.Subscribe(container);

    /// <inheritdoc cref="Subscribe(SMFullScreenContainer)"/>
    public void Subscribe(SMContextContainer container) => contexts.Subscribe(container);

    protected override void OnCreated()
    {
        if (Instance == this)
            return;

        PlatformLog.Error("SM:: Multiple instances of ScreenManager found. Extra instances will be destroyed!", this);
        Object.Destroy();
    }

    protected override void OnUpdate()
    {
        if (foregroundItem is { CurrentPhase: ActiveItem.Phase.Ongoing })
            Host.Guard(foregroundItem, item => item.CallOngoing());

        overlays.CallOngoing();
    }

    protected override void OnDestroyed()
    {
        initialized = false;
        AbandonOperation();
        overlays.FreeAll();
        stack.Live.Values.ToList().ForEach(Free);
        contexts.DisposeAll();
        foregroundItem = null;
    }

    /// <summary>False when the manager is destroyed.</summary>
    private bool Initialize()
    {
        if (IsDestroyed || initialized)
            return !IsDestroyed;

        initialized = true;
        if (DefaultConfigurationData is { } configuration)
            records.Fill(configuration);
        Scenes.FindAll<SMHandler>().ForEach(Subscribe);
        if (StartupState.Length > 0)
            EnqueueGoToState(StartupState);
        return true;
    }

    private void RelayInstantiated(SMElement element) => OnElementInstantiated?.Invoke(element);

    private void RelayPutInWaiting(SMElement element) => OnElementPutInWaiting?.Invoke(element);

    private void RelayRestored(SMElement element) => OnElementRestoreFromWaiting?.Invoke(element);

    private sealed class KnownManager
    {
        public ScreenManager? Manager { get; set; }
    }
}
