/*
 * Runs a selection and puts the result in Value, as one object or as a list. Run calls GetObjects,
 * which readies the rules, collects from the providers, drops repeats, filters and sorts. The
 * working lists are fields, cleared and refilled on each pass; what comes back is the field sorted
 * itself, so a caller that keeps it must copy it. The classes at the end only fix the element type
 * and the shape of the result.
 */
namespace Tidecall.Battle;

/// <summary>Gathers candidates, keeps those that pass all filters and sorts them.</summary>
public abstract class BaseSelector<T> : InstantAction where T : class
{
    // Copies share these lists, which each selection fills anew.
    private readonly List<IObjectListSorter> sorters = [];
    private readonly List<IObjectListFilter> filters = [];
    private readonly List<object> offered = [];
    private readonly List<T> candidates = [];
    private readonly List<T> selection = [];
    /// <summary>
    /// Holds one block per sorter: the key of item i for sorter s is at s * count + i. With 3
    /// items, the second sorter's keys are at 3 to 5.
    /// </summary>
    private readonly List<double> keys = [];
    /// <summary>
    /// Positions in the unsorted list, in sorted order; must stay in step with sorted.
    /// </summary>
    private readonly List<int> order = [];
    private readonly List<T> sorted = [];

    [ExposedObject] public IObjectListProvider?[] ObjectList { get; init; } = [];
    [ExposedObject] public IObjectListFilter?[] FilterList { get; init; } = [];
    [ExposedObject] public IObjectListSorter?[] SortList { get; init; } = [];

    /// <summary>Whether to take all candidates when none passes the filters.</summary>
    [InputValue] public bool ForceObjects { get; set; }

    [InputValue] public bool SortDescending { get; set; }

    /// <summary>The list is valid until the next selection.</summary>
    protected List<T> GetObjects()
    {
        InitRules();
        offered.Clear();
        foreach (var provider in ObjectList)
            provider?.GetObjects(Context, ParameterSet, offered);

        candidates.Clear();
        selection.Clear();
        foreach (var item in offered)
        {
            // Repeats are checked against candidates, not selection, so an item that failed the
            // filters isn't tested again.
            if (item is not T candidate || candidates.Contains(candidate))
                continue;

            candidates.Add(candidate);
            if (PassesFilters(candidate))
                selection.Add(candidate);
        }

        return Sort(selection.Count == 0 && ForceObjects ? candidates : selection);
    }

    private void InitRules()
    {
        sorters.Clear();
        foreach (var sorter in SortList)
        {
            // Init may store state for this selection, such as DistanceSorter's origin, so it must
            // run before any key is taken.
            if (sorter is not null && sorter.Init(Context, ParameterSet))
                sorters.Add(sorter);
        }

        filters.Clear();
        foreach (var filter in FilterList)
        {
            if (filter is not null && filter.Init(Context, ParameterSet))
                filters.Add(filter);
        }
    }

    private bool PassesFilters(T candidate)
    {
        foreach (var filter in filters)
        {
            if (!filter.IsValid(candidate))
                return false;
        }

        return true;
    }

    private List<T> Sort(List<T> items)
    {
        // Every key is taken exactly once, sorter by sorter, because the random sorters draw for each.
        keys.Clear();
        foreach (var sorter in sorters)
        {
            foreach (var item in items)
                keys.Add(sorter.GetSortValue(item));
        }

        // Sorting by insertion keeps equal items in their order.
        order.Clear();
        sorted.Clear();
        for (var index = 0; index < items.Count; index++)
        {
            var place = index;
            // Moves left only past items that it strictly precedes. Keys 5, 2, 5 give the order 1,
            // 0, 2, and descending 0, 2, 1.
            while (place > 0 && Precedes(index, order[place - 1], items.Count))
                place--;
            order.Insert(place, index);
            sorted.Insert(place, items[index]);
        }

        return sorted;
    }

    private bool Precedes(int a, int b, int count)
    {
        // Later sorters only break the ties of earlier ones, and SortDescending turns all levels
        // round. Without sorters there are no keys, and the offered order stays.
        for (var level = 0; level < keys.Count; level += count)
        {
            if (keys[level + a].CompareTo(keys[level + b]) is not 0 and var difference)
                return SortDescending ? difference > 0 : difference < 0;
        }

        return false;
    }
}

public abstract class SingleObjectSelector<T> : BaseSelector<T> where T : class
{
    [OutputValue] public T? Value { get; set; }

    /// <summary>
    /// Becomes null when nothing is selected.
    /// </summary>
    protected override void Run() => Value = GetObjects().FirstOrDefault();
}

public abstract class MultiObjectSelector<T> : BaseSelector<T> where T : class
{
    /// <summary>0 or less takes all.</summary>
    [InputValue] public int Count { get; set; }

    [OutputValue] public List<T>? Value { get; set; }

    protected override void Run()
    {
        var selection = GetObjects();

        // A list of its own, because loops and events keep it.
        Value = Context.Pool.NewList<T>();
        // The limit applies after sorting, so Count 2 takes the first two in order. An empty
        // selection adds nothing, but Value is still a list, not null.
        for (var i = 0; i < selection.Count && (Count <= 0 || i < Count); i++)
            Value.Add(selection[i]);
    }
}

public sealed class SelectSingleEntity : SingleObjectSelector<Entity>;

public sealed class SelectMultipleEntities : MultiObjectSelector<Entity>;

public sealed class SelectSingleStatus : SingleObjectSelector<Status>;

public sealed class SelectMultipleStatuses : MultiObjectSelector<Status>;
