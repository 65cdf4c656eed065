namespace Tidecall.Game.Meta;

/// <summary>Keeps the items of some kinds for an <see cref="IInventorySystem"/>.</summary>
public interface IInventoryModule
{
    bool Handles<T>() where T : BaseInventoryItem => Handles(typeof(T));

    bool Handles(Type kind);

    void HandleAdd(BaseInventoryItem item);

    void HandleRemove(BaseInventoryItem item);

    long GetQuantity(string modelId);

    IEnumerable<BaseInventoryItem> GetAll();
}
