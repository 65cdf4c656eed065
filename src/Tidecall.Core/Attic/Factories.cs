/*
 * Separates making and disposing of items from the pools that use them, with versions backed by
 * delegates or by IDisposable.
 */
namespace Tidecall.Core.Attic;

public interface IFactory<out T>
{
    T Create();
}

public interface IDisposer<in T>
{
    void Dispose(T data);
}

public sealed class DelegatedFactory<T>(Func<T> create) : IFactory<T>
{
    public T Create() => create();
}

public sealed class DefaultDisposer<T> : IDisposer<T> where T : IDisposable
{
    public void Dispose(T data) => data.Dispose();
}

/// <summary>
/// With a null delegate, disposing does nothing.
/// </summary>
public sealed class DelegateDisposer<T>(Action<T>? dispose) : IDisposer<T>
{
    public void Dispose(T data) => dispose?.Invoke(data);
}
