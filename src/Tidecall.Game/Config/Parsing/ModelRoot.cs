/*
 * Stores the parsed records and answers lookups by id and by type. ModelParser calls Init once the
 * records' members are read, then runs their callbacks, which may already use the lookups, then
 * PostInitialize, and sets IsReady last. Failed lookups go through Report, which throws or, for a
 * safe call, logs.
 */
using System.Collections;
using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>The records of a parsed document, by id and by type.</summary>
public class ModelRoot
{
    private readonly EmptyCollectionFactory empties = new();
    /// <summary>
    /// Volatile, so that a thread that reads true also sees the records written before it was set.
    /// </summary>
    private volatile bool isReady;

    public Dictionary<string, IIdentifiable> AllItems { get; private set; } = [];

    /// <summary>Lists each record under its own type, its base types and its interfaces.</summary>
    public Dictionary<Type, IList> AllItemsByType { get; private set; } = [];

    public bool IsReady
    {
        get => isReady;
        internal set => isReady = value;
    }

    /// <summary>
    /// Builds everything in local dictionaries and replaces the properties at the end, so an
    /// exception during the enumeration leaves the old contents in place.
    /// </summary>
    public void Init(IEnumerable<IIdentifiable> records)
    {
        var byId = new Dictionary<string, IIdentifiable>();
        var byType = new Dictionary<Type, IList>();
        var listsByRecordType = new Dictionary<Type, IList[]>();
        foreach (var record in records)
        {
            byId[record.Id] = record;
            // The lists are worked out once for each record class. A StageEntry, for instance,
            // goes into the lists of StageEntry, BaseModelItem and IIdentifiable, and the last two
            // are shared with the other record classes.
            if (!listsByRecordType.TryGetValue(record.GetType(), out var lists))
                listsByRecordType[record.GetType()] = lists = [.. KindsOf(record.GetType()).Select(ListOf)];
            foreach (var list in lists)
                list.Add(record);
        }

        (AllItems, AllItemsByType) = (byId, byType);

        IList ListOf(Type kind) => byType.TryGetValue(kind, out var list) ? list : byType[kind] = EmptyCollectionFactory.NewList(kind);
    }

    /// <summary>Fails on a null or unknown id, unless <paramref name="safe"/>: that logs it and answers null.</summary>
    public T Get<T>(string? id, bool safe = false) where T : class
    {
        if (IsNull(id, safe))
            return null!;
        // A record of the wrong type throws even for a safe call; safe covers only null and
        // unknown ids.
        if (AllItems.TryGetValue(id!, out var item))
            return item as T ?? throw new InvalidCastException(WrongType<T>(id));

        Report(new KeyNotFoundException($"Could not find item with id '{id}'"), safe);
        return null!;
    }

    /// <summary>
    /// An unknown id is an ordinary case here and gives the default without a report. A null id or
    /// a record of another type throws unless the call is safe.
    /// </summary>
    public T? GetOrDefault<T>(string? id, T? defaultValue = null, bool safe = false) where T : class
    {
        if (IsNull(id, safe))
            return null;
        if (!AllItems.TryGetValue(id!, out var item))
            return defaultValue;
        if (item is T record)
            return record;

        Report(new InvalidCastException(WrongType<T>(id)), safe);
        return defaultValue;
    }

    public IReadOnlyList<T> GetAll<T>()
    {
        // A type without records gets a shared empty list, which is stored so that the next call
        // finds it. Callers must not cast the result and add to it. T may also be a base class or
        // an interface.
        if (!AllItemsByType.TryGetValue(typeof(T), out var list))
            AllItemsByType[typeof(T)] = list = empties.List(typeof(T));
        return (IReadOnlyList<T>)list;
    }

    public bool IsNull(string? id, bool safe = false)
    {
        if (id is not null)
            return false;

        Report(new ArgumentException("Specified id is null'"), safe);
        return true;
    }

    /// <summary>The last step of a parse. The JSON is valid only during the call.</summary>
    public virtual void PostInitialize(JsonElement json)
    {
    }

    private static string WrongType<T>(string? id) => $"Item with id='{id}' is not {typeof(T).Name}";

    /// <summary>
    /// Returns only when safe is true, so the code after each call is the safe path.
    /// </summary>
    private static void Report(Exception failure, bool safe)
    {
        if (!safe)
            throw failure;
        PlatformLog.Error(failure.Message);
    }

    /// <summary>
    /// Leaves out object, so there is no list of everything under that type; BaseModelItem or
    /// IIdentifiable serves for that.
    /// </summary>
    private static IEnumerable<Type> KindsOf(Type type)
    {
        foreach (var contract in type.GetInterfaces())
            yield return contract;
        for (var kind = type; kind != typeof(object); kind = kind.BaseType!)
            yield return kind;
    }
}
