namespace Tidecall.Engine;

/// <summary>Enabled components in the order of their creation. They may come and go while the list is walked.</summary>
public sealed class ComponentList<T> where T : Component
{
    private static readonly Comparer<T> ByCreation = Comparer<T>.Create((a, b) => a.CreationOrder.CompareTo(b.CreationOrder));

    private readonly List<T> items = [];
    private readonly List<T> walked = [];

    public int Count => items.Count;

    public T this[int index] => items[index];

    public void Add(T component)
    {
        var index = items.BinarySearch(component, ByCreation);
        if (index < 0)
            items.Insert(~index, component);
    }

    public void Remove(T component)
    {
        var index = items.BinarySearch(component, ByCreation);
        if (index >= 0)
            items.RemoveAt(index);
    }

    /// <summary>Calls those that were here at the start and are still active and enabled; a failure is logged.</summary>
    public void ForEach(Action<T> action)
    {
        walked.AddRange(items);
        foreach (var component in walked)
        {
            if (component.IsActiveAndEnabled)
                Host.Guard(component, action);
        }

        walked.Clear();
    }

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();
}
