namespace Tidecall.Core;

public interface IPool<T>
{
    int Count { get; }

    T GetInstance();

    void AddNewInstances(int amount);

    void ReleaseInstance(T instance);

    void ReleaseAllInstances();
}

/// <summary>Cleans itself when it is released into a <see cref="Pool{T}"/>.</summary>
public interface IPoolable
{
    void Reset();
}

public interface IPoolProvider
{
    IPool<T> GetPool<T>() where T : new();

    IPool<T> GetPoolOfEnumerables<T, TItem>() where T : IEnumerable<TItem>, new();

    void Clear();
}
