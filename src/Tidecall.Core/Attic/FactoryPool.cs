namespace Tidecall.Core.Attic;

/// <summary>Remembers every item it made and hands out the one that has been free the longest.</summary>
public class FactoryPool<T> : IPool<T>
{
    private readonly IFactory<T> factory;
    private readonly Queue<T> freeItems = [];

    public FactoryPool(IFactory<T> factory, int number = 0)
    {
        this.factory = factory;
        AddNewInstances(number);
    }

    /// <summary>The number of items owned, free or handed out.</summary>
    public int Count => AllocatedItems.Count;

    protected List<T> AllocatedItems { get; } = [];

    public void AddNewInstances(int amount)
    {
        for (var i = 0; i < amount; i++)
            CreateInstance();
    }

    public virtual T GetInstance()
    {
        if (freeItems.Count == 0)
            CreateInstance();
        return freeItems.Dequeue();
    }

    public virtual void ReleaseInstance(T instance) => freeItems.Enqueue(instance);

    public void ReleaseAllInstances()
    {
        freeItems.Clear();
        foreach (var item in AllocatedItems.ToArray())
            ReleaseInstance(item);
    }

    protected virtual T CreateInstance()
    {
        var item = factory.Create();
        freeItems.Enqueue(item);
        AllocatedItems.Add(item);
        return item;
    }
}
