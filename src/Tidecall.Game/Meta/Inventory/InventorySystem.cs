/*
 * Routes each item to the modules that accept its runtime type; the modules hold the items, and
 * this class holds only the modules. Adding and removing go through ModulesFor, while GetQuantity
 * and GetAll combine the answers of all modules in ascending priority. An item whose type no
 * module handles is dropped without an error.
 */
namespace Tidecall.Game.Meta;

public sealed class InventorySystem : IInventorySystem
{
    private readonly SortedList<int, IInventoryModule> modules = [];

    /// <summary>An inventory with the two standard modules, unique items first.</summary>
    public static InventorySystem Holding(IEnumerable<BaseInventoryItem> items)
    {
        var inventory = new InventorySystem();
        inventory.RegisterModule(new UniqueInventoryItemModule(), 0);
        inventory.RegisterModule(new StackableInventoryItemsModule(), 1);
        inventory.AddItems(items);
        return inventory;
    }

    public T? GetModule<T>() where T : class, IInventoryModule => modules.Values.OfType<T>().FirstOrDefault();

    public IInventoryModule? GetModuleForType<T>() where T : BaseInventoryItem => GetModuleForType(typeof(T));

    /// <summary>
    /// Where several modules handle the type, only the one with the lowest number is returned,
    /// though AddItem serves them all.
    /// </summary>
    public IInventoryModule? GetModuleForType(Type kind) => ModulesFor(kind).FirstOrDefault();

    public IEnumerable<IInventoryModule> GetModules() => modules.Values;

    /// <summary>
    /// Items don't move: those in a replaced module go with it, and a new module starts without the
    /// ones added before.
    /// </summary>
    public void RegisterModule(IInventoryModule module, int priority) => modules[priority] = module;

    public void AddItem(BaseInventoryItem item)
    {
        foreach (var module in ModulesFor(item.GetType()))
            module.HandleAdd(item);
    }

    public void AddItems(IEnumerable<BaseInventoryItem> items)
    {
        foreach (var item in items)
            AddItem(item);
    }

    public void RemoveItem(BaseInventoryItem item)
    {
        foreach (var module in ModulesFor(item.GetType()))
            module.HandleRemove(item);
    }

    public void RemoveItems(IEnumerable<BaseInventoryItem> items)
    {
        foreach (var item in items)
            RemoveItem(item);
    }

    public long GetQuantity(string modelId) => modules.Values.Sum(module => module.GetQuantity(modelId));

    /// <summary>
    /// Evaluated lazily over the modules' own collections, so copy the result before changing the
    /// inventory in a loop over it.
    /// </summary>
    public IEnumerable<BaseInventoryItem> GetAll() => modules.Values.SelectMany(module => module.GetAll());

    private IEnumerable<IInventoryModule> ModulesFor(Type kind) => modules.Values.Where(module => module.Handles(kind));
}
