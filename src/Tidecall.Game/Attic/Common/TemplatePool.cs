/*
 * Supplies a pool with copies of a template, a way to destroy them, and a pool that ties an item's
 * active state to its use. The pool wraps the base pool's steps: items are created switched off,
 * switched on when handed out and off when released.
 */
using Tidecall.Core.Attic;

namespace Tidecall.Game.Attic;

public sealed class TemplateFactory<T>(T template, SceneObject? parent) : IFactory<T> where T : Component
{
    public T Create() => template.Copy(parent);
}

/// <summary>Destroys a scene object, or the object that carries a component.</summary>
public sealed class EngineObjectDisposer<T> : IDisposer<T> where T : IDestroyable
{
    public void Dispose(T data) => QueuePoolExtensions.ObjectOf(data)?.Destroy();
}

/// <summary>Keeps its free items switched off.</summary>
public sealed class TemplatePool<T>(IFactory<T> factory, int number = 0) : FactoryPool<T>(factory, number) where T : Component
{
    public override T GetInstance() => Switch(base.GetInstance(), on: true);

    public override void ReleaseInstance(T instance)
    {
        base.ReleaseInstance(instance);
        Switch(instance, on: false);
    }

    /// <summary>
    /// A new item is off like a released one, so GetInstance can treat both alike and switch them
    /// on.
    /// </summary>
    protected override T CreateInstance() => Switch(base.CreateInstance(), on: false);

    private static T Switch(T item, bool on)
    {
        item.Object.Active = on;
        return item;
    }
}
