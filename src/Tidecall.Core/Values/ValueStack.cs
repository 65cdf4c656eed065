namespace Tidecall.Core;

public interface IPriorityProvider
{
    int Priority { get; }
}

/// <summary>A value decided by priority: each party sets its own entry and the highest one wins.</summary>
public sealed class ValueStack<T>
{
    private readonly SortedList<int, T> values = [];
    private T defaultValue;
    private int defaultPriority;

    public ValueStack(T defaultValue = default!, int defaultPriority = 0)
    {
        this.defaultValue = defaultValue;
        this.defaultPriority = defaultPriority;
        values[defaultPriority] = Value = defaultValue;
    }

    /// <summary>Raised only when the winning value changes.</summary>
    public event Action<T>? OnValueChanged;

    public T Value { get; private set; }

    /// <summary>The entries by ascending priority.</summary>
    public IReadOnlyDictionary<int, T> Values => values;

    public void SetValue(T value, int priority, bool makeDefault = false)
    {
        if (makeDefault)
        {
            values.Remove(defaultPriority);
            (defaultValue, defaultPriority) = (value, priority);
        }

        values[priority] = value;
        PickWinner();
    }

    public void SetValue(T value, IPriorityProvider provider, bool makeDefault = false) => SetValue(value, provider.Priority, makeDefault);

    public void RemoveValue(int priority)
    {
        if (values.Remove(priority))
            PickWinner();
    }

    public void RemoveValue(IPriorityProvider provider) => RemoveValue(provider.Priority);

    public void ToggleValue(T value, int priority, bool toSet)
    {
        if (toSet)
            SetValue(value, priority);
        else
            RemoveValue(priority);
    }

    public void ToggleValue(T value, IPriorityProvider provider, bool toSet) => ToggleValue(value, provider.Priority, toSet);

    /// <summary>Sets the value until the handle is disposed of.</summary>
    public IDisposable ScopedSetValue(T value, int priority)
    {
        SetValue(value, priority);
        return new DisposeCallback(() => RemoveValue(priority));
    }

    public IDisposable ScopedSetValue(T value, IPriorityProvider provider) => ScopedSetValue(value, provider.Priority);

    /// <summary>Leaves only the default entry.</summary>
    public void Clear()
    {
        values.Clear();
        SetValue(defaultValue, defaultPriority);
    }

    /// <summary>Keeps the entry at a priority in step with another stack. Disposing of the handle leaves the entry as it is.</summary>
    public IDisposable ConnectTo<TSource>(ValueStack<TSource> source, Func<TSource, T> getValue, Func<TSource, bool> toSet, int priority)
    {
        void Follow(TSource value) => ToggleValue(getValue(value), priority, toSet(value));

        source.OnValueChanged += Follow;
        Follow(source.Value);
        return new DisposeCallback(() => source.OnValueChanged -= Follow);
    }

    public void DispatchChange() => OnValueChanged?.Invoke(Value);

    private void PickWinner()
    {
        var previous = Value;
        Value = values.Count > 0 ? values.GetValueAtIndex(values.Count - 1) : default!;
        if (!EqualityComparer<T>.Default.Equals(previous, Value))
            DispatchChange();
    }
}
