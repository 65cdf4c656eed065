namespace Tidecall.Game.Meta;

/// <summary>The active character's items. All changes of a frame reach the backpack and the hub together, at the next tick.</summary>
public sealed class InventoryService(StateServiceContext context) : BaseStateService(context), IInventorySystem, ITickable
{
    private readonly InventorySystem system = InventorySystem.Holding([]);
    private bool isChanged;

    // Whoever takes this is about to change the items.
    private InventorySystem Changing
    {
        get
        {
            isChanged = true;
            return system;
        }
    }

    public override void OnReady()
    {
        base.OnReady();
        system.AddItems(Character.Backpack?.Items ?? []);
    }

    public void Tick()
    {
        if (!isChanged)
            return;
        try
        {
            Character.Backpack.Items.Clear();
            Character.Backpack.Items.AddRange(system.GetAll());
            MessageHub.PublishMessage(new Message.State.InventoryChanged());
        }
        finally
        {
            // Only now: what the receivers change while they are told is not announced again.
            isChanged = false;
        }
    }

    public void AddItem(BaseInventoryItem item) => Changing.AddItem(item);

    public void AddItems(IEnumerable<BaseInventoryItem> items) => Changing.AddItems(items);

    public void RemoveItem(BaseInventoryItem item) => Changing.RemoveItem(item);

    public void RemoveItems(IEnumerable<BaseInventoryItem> items) => Changing.RemoveItems(items);

    public long GetQuantity(string modelId) => system.GetQuantity(modelId);

    public IEnumerable<BaseInventoryItem> GetAll() => system.GetAll();

    public T? GetModule<T>() where T : class, IInventoryModule => system.GetModule<T>();

    public IInventoryModule? GetModuleForType<T>() where T : BaseInventoryItem => system.GetModuleForType<T>();

    public IInventoryModule? GetModuleForType(Type kind) => system.GetModuleForType(kind);

    public IEnumerable<IInventoryModule> GetModules() => system.GetModules();

    public void RegisterModule(IInventoryModule module, int priority) => system.RegisterModule(module, priority);
}
