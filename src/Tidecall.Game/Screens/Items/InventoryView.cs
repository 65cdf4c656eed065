namespace Tidecall.Game.Screens;

/// <summary>A grid of pooled item views. It keeps the views of what it still shows, and puts new ones after them.</summary>
public abstract class InventoryView<T> : Component where T : Component, IItemView
{
    private readonly TemplatePoolProvider<T> poolProvider = new();
    private readonly List<T> allVisibleItems = [];
    [Inject] private ItemVisualFactorySettings factorySettings = null!;
    [Inject] private IResolver di = null!;
    [Inject] private Logger logger = null!;
    private ItemContext currentContext;

    public UiRect ScrollerContent { get; init; } = null!;

    /// <summary>Where views wait while they are not in use; without it they stay in the grid, switched off.</summary>
    public SceneObject? DisabledContent { get; init; }

    /// <summary>In the order in which they were taken from the pools.</summary>
    public IReadOnlyList<T> VisibleItems => allVisibleItems;

    public void Initialize(ItemContext context)
    {
        currentContext = context;
        foreach (var template in factorySettings.GetTemplatesForContext(context).OfType<T>())
        {
            poolProvider.RegisterPool(new()
            {
                Key = template.Object.Name,
                CreateItemFunction = () => CreateItemFunction(template),
                ActivateItemFunction = Activate,
                FreeItemFunction = PutAway,
                DisposeItemFunction = Discard,
            });
        }
    }

    public void Setup<TItem>(IEnumerable<TItem> items) where TItem : class => Setup(items.ToList<object>());

    /// <summary>Equal arguments are shown once.</summary>
    public virtual void Setup(List<object> allItems)
    {
        var gone = allVisibleItems.FindAll(view => !allItems.Contains(view.CurrentArgument!));
        var added = allItems.Except(allVisibleItems.Select(view => view.CurrentArgument)).ToList();
        gone.ForEach(Free);
        foreach (var argument in added.Where(CanShow))
            Show(argument);

        ScrollerContent.AnchoredPosition = Vector2.Zero;
    }

    public void Refresh() => allVisibleItems.ForEach(view => view.Refresh());

    /// <summary>Every view goes back to its pool.</summary>
    public virtual void Release()
    {
        allVisibleItems.Clear();
        poolProvider.ReleaseAll();
    }

    /// <summary>Every view is destroyed.</summary>
    public virtual void Clear()
    {
        allVisibleItems.Clear();
        poolProvider.DestroyAll();
    }

    /// <summary>Also forgets the pools: the grid must be initialised again.</summary>
    public virtual void Dispose()
    {
        allVisibleItems.Clear();
        poolProvider.Dispose();
    }

    protected virtual T CreateItemFunction(T template)
    {
        var view = di.InstantiateTemplate(template, DisabledContent ?? ScrollerContent);
        view.Object.Name = template.Object.Name;
        view.Object.Active = false;
        view.Initialize(currentContext);
        return view;
    }

    /// <summary>Logs an argument for which this grid has no view.</summary>
    protected bool CanShow(object? argument)
    {
        if (PoolFor(argument) is not null)
            return true;

        logger.LogRelease(LogLevel.Error, $"Could not create item view for {argument}");
        return false;
    }

    protected T Show(object? argument)
    {
        var view = PoolFor(argument)!.GetItem();
        view.Setup(argument);
        return view;
    }

    protected void Free(T view) => poolProvider.GetPool(view.Object.Name)?.FreeItem(view);

    private QueuePool<T>? PoolFor(object? argument) =>
        factorySettings.GetTemplateForArgument(argument, currentContext) is T template ? poolProvider.GetPool(template.Object.Name) : null;

    private void Activate(T view)
    {
        if (DisabledContent is not null)
            view.Object.SetParent(ScrollerContent);
        view.Object.SetAsLastSibling();
        allVisibleItems.Add(view);
        view.Object.Active = true;
    }

    private void PutAway(T view)
    {
        allVisibleItems.Remove(view);
        view.Object.Active = false;
        if (DisabledContent is not null)
            view.Object.SetParent(DisabledContent);
    }

    // A full pool discards a view without putting it away first.
    private void Discard(T view)
    {
        allVisibleItems.Remove(view);
        view.Object.Active = false;
        view.Object.Destroy();
    }
}

public sealed class SimpleInventoryView : InventoryView<ItemView>;
