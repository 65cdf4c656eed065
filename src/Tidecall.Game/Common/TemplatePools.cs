namespace Tidecall.Game;

public static class QueuePoolExtensions
{
    /// <summary>Free items are switched off and surplus ones destroyed; one handed out is switched on and becomes the last child.</summary>
    public static QueuePool<T> SetDefaultCallbacks<T>(this QueuePool<T> pool, bool applyToExistentItems = true) =>
        pool.SetCallbacks(Hide, Show, Destroy, applyToExistentItems);

    internal static SceneObject? ObjectOf(object? item) => item as SceneObject ?? (item as Component)?.Object;

    private static void Hide<T>(T item) => ObjectOf(item)?.Active = false;

    private static void Destroy<T>(T item) => ObjectOf(item)?.Destroy();

    private static void Show<T>(T item)
    {
        ObjectOf(item)?.Active = true;
        ObjectOf(item)?.SetAsLastSibling();
    }
}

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

    protected override T CreateInstance() => Switch(base.CreateInstance(), on: false);

    private static T Switch(T item, bool on)
    {
        item.Object.Active = on;
        return item;
    }
}
