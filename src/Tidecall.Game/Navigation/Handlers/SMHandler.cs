namespace Tidecall.Game.Navigation;

/// <summary>Places the screen manager's elements, each in a container of its own under the handler's object.</summary>
public abstract class SMHandler : Component
{
    private List<SMHandlerExpansion> expansions = [];

    /// <summary>Raised while the copy stands in its place but before any of its components woke: the moment to inject it.</summary>
    public event Action<SMElement>? OnElementInstantiated;

    public event Action<SMElement>? OnElementWillBeDestroyed;

    public event Action<SMElement>? OnElementPutInWaiting;

    public event Action<SMElement>? OnElementRestoreFromWaiting;

    /// <summary>The name by which records ask for this handler.</summary>
    public string Name { get; init; } = "";

    /// <summary>It serves the records of its kind that name no handler.</summary>
    public bool IsMain { get; init; }

    /// <summary>Set while the handler is registered.</summary>
    internal ScreenManager? Manager { get; private set; }

    /// <summary>"CanvasHandler", "WorldHandler" or "UIOverlayHandler": each kind has names of its own.</summary>
    internal abstract string Kind { get; }

    private protected Dictionary<string, InnerItem> Items { get; } = [];

    public void PutInWaiting(string name) => SetShown(name, false, OnElementPutInWaiting);

    public void RestoreFromWaiting(string name) => SetShown(name, true, OnElementRestoreFromWaiting);

    public void RemoveItem(string name)
    {
        if (!Items.Remove(name, out var item))
            return;

        OnElementWillBeDestroyed?.Invoke(item.Element);
        item.Container.Destroy();
    }

    internal void OnSubscription(ScreenManager manager)
    {
        Manager = manager;
        expansions = Object.GetAll<SMHandlerExpansion>();
        expansions.ForEach(expansion => expansion.Subscribe(this));
    }

    internal void OnUnsubscription()
    {
        Manager = null;
        expansions.ForEach(expansion => expansion.Unsubscribe(this));
    }

    protected override void OnStarted()
    {
        if (ScreenManager.Instance is { } manager && !manager.IsSubscribed(this))
            manager.Subscribe(this);
    }

    protected override void OnDestroyed() => Manager?.Unsubscribe(this);

    /// <summary>Copies a template into its place. If that fails, the whole container goes.</summary>
    private protected T Instantiate<T>(T template, SceneObject parent, SceneObject container, Action<T> describe) where T : SMElement
    {
        try
        {
            return template.Copy(parent, beforeWaking: root =>
            {
                var element = root.Require<T>();
                describe(element);
                OnElementInstantiated?.Invoke(element);
            });
        }
        catch
        {
            container.Destroy();
            throw;
        }
    }

    private void SetShown(string name, bool shown, Action<SMElement>? listeners)
    {
        if (!Items.TryGetValue(name, out var item) || !item.Container.Exists())
            return;

        item.SetShown(shown);
        listeners?.Invoke(item.Element);
    }
}
