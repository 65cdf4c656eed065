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
