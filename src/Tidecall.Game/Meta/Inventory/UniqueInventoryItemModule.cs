/*
 * Stores unique items in a list and finds them by UniqueId with a linear search. The interface's
 * handlers check the type and pass on to the typed methods, and removal by item comes down to
 * removal by id.
 */
namespace Tidecall.Game.Meta;

/// <summary>Keeps the very items it was given, in the order they came.</summary>
public sealed class UniqueInventoryItemModule : IInventoryModule
{
    private readonly List<UniqueInventoryItem> items = [];

    public IReadOnlyList<UniqueInventoryItem> AllItems => items;

    public bool Handles(Type kind) => kind.IsAssignableTo(typeof(UniqueInventoryItem));

    public void HandleAdd(BaseInventoryItem item)
    {
        if (item is UniqueInventoryItem unique)
            AddItem(unique);
    }

    public void HandleRemove(BaseInventoryItem item)
    {
        if (item is UniqueInventoryItem unique)
            Remove(unique);
    }

    /// <summary>
    /// Doesn't look for an id that is already held: the same item added twice is listed and counted
    /// twice.
    /// </summary>
    public void AddItem(UniqueInventoryItem item) => items.Add(item);

    public void Remove(UniqueInventoryItem item) => Remove(item.UniqueId);

    public void Remove(string uniqueId)
    {
        // Takes out one match per call, the earliest, and does nothing when the id is absent.
        if (Get(uniqueId) is { } item)
            items.Remove(item);
    }

    public UniqueInventoryItem? Get(string uniqueId) => items.Find(item => item.UniqueId == uniqueId);

    /// <summary>
    /// Null means either that no item has this id or that the first one found is of another type.
    /// </summary>
    public T? Get<T>(string uniqueId) where T : UniqueInventoryItem => Get(uniqueId) as T;

    public IEnumerable<BaseInventoryItem> GetAll() => items;

    public IEnumerable<UniqueInventoryItem> GetAll(string modelId) => items.Where(item => item.ModelId == modelId);

    public IEnumerable<T> GetAllOfType<T>() where T : UniqueInventoryItem => items.OfType<T>();

    public long GetQuantity(string modelId) => GetAll(modelId).Count();
}
