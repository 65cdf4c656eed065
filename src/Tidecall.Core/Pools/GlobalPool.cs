/*
 * Gives the main thread one shared PoolProvider through static shortcuts. A pool takes its release
 * rule when it is first asked for, so RegisterReleaseRules must run before the first Of,
 * OfEnumerable or ReleaseInstance of that type.
 */
namespace Tidecall.Core;

/// <summary>The pools of the whole process, for the main thread.</summary>
public static class GlobalPool
{
    public static PoolProvider Implementation { get; } = new();

    public static IPool<T> Of<T>() where T : new() => Implementation.GetPool<T>();

    public static IPool<T> OfEnumerable<T, TItem>() where T : IEnumerable<TItem>, new() => Implementation.GetPoolOfEnumerables<T, TItem>();

    public static void ReleaseInstance<T>(T obj) where T : new() => Implementation.ReleaseInstance(obj);

    public static void RegisterReleaseRules<T>(Action<T> rule) => Implementation.RegisterReleaseRules(rule);
}
