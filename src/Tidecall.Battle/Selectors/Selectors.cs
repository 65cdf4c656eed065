namespace Tidecall.Battle;

/// <summary>Gathers candidates, keeps those that pass all filters and sorts them.</summary>
public abstract class BaseSelector<T> : InstantAction where T : class
{
    [ExposedObject] public IObjectListProvider?[] ObjectList { get; init; } = [];
    [ExposedObject] public IObjectListFilter?[] FilterList { get; init; } = [];
    [ExposedObject] public IObjectListSorter?[] SortList { get; init; } = [];

    /// <summary>Whether to take all candidates when none passes the filters.</summary>
    [InputValue] public bool ForceObjects { get; set; }

    [InputValue] public bool SortDescending { get; set; }

    protected List<T> GetObjects()
    {
        var sorters = Array.FindAll(SortList, sorter => sorter is not null && sorter.Init(Context, ParameterSet));
        var filters = Array.FindAll(FilterList, filter => filter is not null && filter.Init(Context, ParameterSet));

        var candidates = new List<T>();
        foreach (var provider in ObjectList)
        {
            foreach (var offered in provider?.GetObjects(Context, ParameterSet) ?? [])
            {
                if (offered is T candidate && !candidates.Contains(candidate))
                    candidates.Add(candidate);
            }
        }

        var selection = candidates.FindAll(candidate => Array.TrueForAll(filters, filter => filter!.IsValid(candidate)));
        return Sort(selection.Count == 0 && ForceObjects ? candidates : selection, sorters!);
    }

    private List<T> Sort(List<T> candidates, IObjectListSorter[] sorters)
    {
        // Every key is taken exactly once, sorter by sorter, because the random sorters draw for each.
        var keys = Array.ConvertAll(sorters, sorter => candidates.ConvertAll(sorter.GetSortValue));
        var order = Enumerable.Range(0, candidates.Count).ToList();
        order.Sort((a, b) =>
        {
            foreach (var level in keys)
            {
                if (level[a].CompareTo(level[b]) is not 0 and var difference)
                    return SortDescending ? -difference : difference;
            }

            return a - b;
        });
        return order.ConvertAll(index => candidates[index]);
    }
}

public abstract class SingleObjectSelector<T> : BaseSelector<T> where T : class
{
    [OutputValue] public T? Value { get; set; }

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
        Value = Count > 0 && Count < selection.Count ? selection[..Count] : selection;
    }
}

public sealed class SelectSingleEntity : SingleObjectSelector<Entity>;

public sealed class SelectMultipleEntities : MultiObjectSelector<Entity>;

public sealed class SelectSingleStatus : SingleObjectSelector<Status>;

public sealed class SelectMultipleStatuses : MultiObjectSelector<Status>;
