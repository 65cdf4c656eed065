namespace Tidecall.Game.Meta;

/// <summary>Hands each item to every module that handles its kind, lowest priority number first.</summary>
public interface IInventorySystem
{
    T? GetModule<T>() where T : class, IInventoryModule;

    IInventoryModule? GetModuleForType<T>() where T : BaseInventoryItem;

    IInventoryModule? GetModuleForType(Type kind);

    IEnumerable<IInventoryModule> GetModules();

    /// <summary>Replaces the module that had this priority.</summary>
    void RegisterModule(IInventoryModule module, int priority);

    void AddItem(BaseInventoryItem item);

    void AddItems(IEnumerable<BaseInventoryItem> items);

    void RemoveItem(BaseInventoryItem item);

    void RemoveItems(IEnumerable<BaseInventoryItem> items);

    long GetQuantity(string modelId);

    IEnumerable<BaseInventoryItem> GetAll();
}
