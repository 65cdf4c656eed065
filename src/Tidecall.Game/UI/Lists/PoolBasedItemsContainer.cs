namespace Tidecall.Game.UI;

/// <summary>A short list: every entry gets a pooled view under one parent. Whatever stood there at first is thrown away.</summary>
public class PoolBasedItemsContainer<T> : Component where T : Component
{
    [Inject] private IResolver resolver = null!;
    private QueuePool<T>? pool;

    public event Action<T>? OnItemInstantiated;

    public T ItemTemplate { get; init; } = null!;

    /// <summary>The parent of the items; without one, this object.</summary>
    public SceneObject? Content { get; init; }

    public IReadOnlyList<T> Items => pool?.InUseItems ?? [];

    public void SetData<TData>(IEnumerable<TData>? items, Action<T, TData>? initialize)
    {
        var views = Pool();
        views.FreeAllItems();
        foreach (var entry in items ?? [])
        {
            var view = views.GetItem();
            initialize?.Invoke(view, entry);
        }
    }

    protected override void OnStarted() => Pool();

    private QueuePool<T> Pool()
    {
        if (pool != null)
            return pool;

        (Content ?? Object).DestroyChildren();
        return pool = new QueuePool<T>(Create).SetDefaultCallbacks();
    }

    private T Create()
    {
        var item = ItemTemplate.Copy(Content ?? Object, resolver);
        OnItemInstantiated?.Invoke(item);
        return item;
    }
}
