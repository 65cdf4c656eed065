/*
 * Hands out pools by type, each made at the first request and kept until Clear. Requests and
 * releases alike end in PoolOf, which looks the pool up by the compile-time type, not by the type
 * of the instance. Only when it makes a pool does it pick the rule: a registered one, else
 * RuleFor's default for lists and dictionaries, else the caller's last resort.
 */
using System.Collections;

namespace Tidecall.Core;

/// <summary>One pool for each type. A pool's release rule is chosen when it is made; collections are emptied by default.</summary>
public sealed class PoolProvider : IPoolProvider
{
    private readonly OrderedDictionary<Type, Action<object>> customReleaseRules = [];
    private readonly Dictionary<Type, object> pools = [];

    public IPool<T> GetPool<T>() where T : new() => PoolOf<T>(null);

    public IPool<T> GetPoolOfEnumerables<T, TItem>() where T : IEnumerable<TItem>, new() => PoolOf<T>(ClearEnumerable<TItem>);

    /// <summary>
    /// A second rule for the same type throws, because Add takes no duplicate key.
    /// </summary>
    public void RegisterReleaseRules<T>(Action<T> rule) => customReleaseRules.Add(typeof(T), instance => rule((T)instance));

    public void ReleaseInstance<T>(T obj) where T : new() => GetPool<T>().ReleaseInstance(obj);

    public void Clear()
    {
        pools.Clear();
        customReleaseRules.Clear();
    }

    private Pool<T> PoolOf<T>(Action<object>? lastResort) where T : new()
    {
        if (!pools.TryGetValue(typeof(T), out var pool))
            pools[typeof(T)] = pool = NewPool<T>(RuleFor(typeof(T)) ?? lastResort);
        return (Pool<T>)pool;
    }

    private static Pool<T> NewPool<T>(Action<object>? rule) where T : new() =>
        new() { OnInstanceReleased = rule is null ? null : instance => rule(instance!) };

    private Action<object>? RuleFor(Type type)
    {
        // Rules are tried in the order of registration and the first that fits wins, so a rule for
        // a derived type must be registered before one for its base.
        foreach (var (ruleType, rule) in customReleaseRules)
        {
            if (type.IsAssignableTo(ruleType))
                return rule;
        }

        if (type.IsAssignableTo(typeof(IList)))
            return list => ((IList)list).Clear();
        return type.IsAssignableTo(typeof(IDictionary)) ? dictionary => ((IDictionary)dictionary).Clear() : null;
    }

    /// <summary>
    /// These four implement neither IList nor IDictionary, so clearing them takes the item type.
    /// </summary>
    private static void ClearEnumerable<TItem>(object collection)
    {
        (collection as Queue<TItem>)?.Clear();
        (collection as Stack<TItem>)?.Clear();
        (collection as HashSet<TItem>)?.Clear();
        (collection as LinkedList<TItem>)?.Clear();
    }
}
