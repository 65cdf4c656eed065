using System.Runtime.CompilerServices;

namespace Tidecall.Battle;

/// <summary>Tells observers of every write to an observable property, also of one that changes nothing.</summary>
public abstract class ObservableContainer<TBaseObserver>
{
    private readonly List<TBaseObserver> entityObservers = [];

    /// <summary>The callback of each observable property, in the order in which a new observer is told of them.</summary>
    protected abstract OrderedDictionary<string, Action<ObservableContainer<TBaseObserver>, TBaseObserver>> Observables { get; }

    /// <summary>The observer is told all current values at once.</summary>
    public void AddEntityObserver(TBaseObserver observer)
    {
        entityObservers.Add(observer);
        foreach (var (_, tell) in Observables)
            tell(this, observer);
    }

    public void RemoveEntityObserver(TBaseObserver observer) => entityObservers.Remove(observer);

    protected void Set<T>(out T field, T value, [CallerMemberName] string propertyName = "")
    {
        field = value;
        if (entityObservers.Count > 0)
            OnPropertyChanged(propertyName);
    }

    private void OnPropertyChanged(string propertyName)
    {
        var tell = Observables[propertyName];
        for (var i = 0; i < entityObservers.Count; i++)
            tell(this, entityObservers[i]);
    }
}
