namespace Tidecall.Core;

/// <summary>Free instances of a plain class. It keeps no record of those it handed out, so release each only once.</summary>
public sealed class Pool<T>(int initialCapacity = 16) : IPool<T> where T : new()
{
    private readonly Stack<T> freeObjects = new(initialCapacity);

    /// <summary>The number of free instances.</summary>
    public int Count => freeObjects.Count;

    public int Peak { get; set; }

    public Action<T>? OnInstanceReleased { get; set; }

    public T GetInstance() => freeObjects.TryPop(out var instance) ? instance : new T();

    public void AddNewInstances(int amount)
    {
        for (var i = 0; i < amount; i++)
            freeObjects.Push(new T());
    }

    public void ReleaseInstance(T obj)
    {
        freeObjects.Push(obj ?? throw new ArgumentNullException(nameof(obj), "obj cannot be null"));
        Peak = Math.Max(Peak, Count);
        (obj as IPoolable)?.Reset();
        OnInstanceReleased?.Invoke(obj);
    }

    /// <summary>Does nothing: this pool does not know which instances are out.</summary>
    public void ReleaseAllInstances()
    {
    }

    public void Clear() => freeObjects.Clear();
}
