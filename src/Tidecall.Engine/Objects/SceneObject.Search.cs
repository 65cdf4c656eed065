namespace Tidecall.Engine;

// Searches take a component type or an interface, go depth first with parents first, and never find what is destroyed.
public partial class SceneObject
{
    [field: ThreadStatic]
    private static Queue<SceneObject> Unvisited => field ??= new();

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                return found;
        }

        return null;
    }

    public T Require<T>() where T : class => Get<T>() ?? throw new InvalidOperationException($"'{this}' has no {typeof(T).Name}.");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add(new T());

    public List<T> GetAll<T>() where T : class => [.. components.Where(component => !component.IsDestroyed).OfType<T>()];

    /// <summary>The first on this object or below it. Objects that are switched off are passed over, except this one.</summary>
    public T? GetBelow<T>(bool includeInactive = false) where T : class
    {
        var found = Get<T>();
        for (var i = 0; found is null && i < children.Count; i++)
        {
            if (includeInactive || children[i].ActiveInHierarchy)
                found = children[i].GetBelow<T>(includeInactive);
        }

        return found;
    }

    /// <summary>All on this object and below it, appended to <paramref name="into"/> if one is given.</summary>
    public List<T> GetAllBelow<T>(bool includeInactive = false, List<T>? into = null) where T : class
    {
        into ??= [];
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed)
                into.Add(found);
        }

        foreach (var child in children)
        {
            if (includeInactive || child.ActiveInHierarchy)
                child.GetAllBelow(includeInactive, into);
        }

        return into;
    }

    /// <summary>Does something to each that <see cref="GetAllBelow"/> finds, and leaves no list behind. It may change the tree.</summary>
    public void ForEachBelow<T, TState>(TState state, Action<T, TState> action, bool includeInactive = false) where T : class
    {
        // A search that the action starts makes a list of its own.
        var found = Spare<T>.List ?? [];
        Spare<T>.List = null;
        foreach (var each in GetAllBelow(includeInactive, found))
            action(each, state);
        found.Clear();
        Spare<T>.List = found;
    }

    /// <inheritdoc cref="ForEachBelow{T, TState}"/>
    public void ForEachBelow<T>(Action<T> action, bool includeInactive = false) where T : class =>
        ForEachBelow(action, static (T each, Action<T> action) => action(each), includeInactive);

    /// <summary>The nearest on this object or above it.</summary>
    public T? GetAbove<T>(bool onlyEnabled = false) where T : class
    {
        foreach (var component in components)
        {
            if (component is T found && !component.IsDestroyed && (!onlyEnabled || component.Enabled))
                return found;
        }

        return Parent?.GetAbove<T>(onlyEnabled);
    }

    /// <summary>The object of this exact name, breadth first, this one first.</summary>
    public SceneObject? Find(string name)
    {
        Unvisited.Enqueue(this);
        while (Unvisited.TryDequeue(out var next))
        {
            if (next.Name == name && !next.IsDestroyed)
            {
                Unvisited.Clear();
                return next;
            }

            foreach (var child in next.children)
                Unvisited.Enqueue(child);
        }

        return null;
    }

    /// <summary>This object and all below it, parents first.</summary>
    public IEnumerable<SceneObject> Tree() => children.SelectMany(child => child.Tree()).Prepend(this);

    public bool IsAtOrBelow(SceneObject other) => this == other || (Parent?.IsAtOrBelow(other) ?? false);

    private static class Spare<T>
    {
        [ThreadStatic]
        public static List<T>? List;
    }
}
