namespace Tidecall.Engine;

public enum Lifetime
{
    /// <summary>One instance for the scope and all below it.</summary>
    Single,

    /// <summary>One instance for each scope that asks.</summary>
    Scoped,

    /// <summary>A new instance each time, which belongs to whoever asked.</summary>
    Transient,
}

/// <summary>One service of a scope. It is bound as its own type until something else is named.</summary>
public sealed class Registration
{
    private static readonly Type[] Hooks =
        [typeof(IInitializable), typeof(IStartable), typeof(ITickable), typeof(ILateTickable), typeof(IDisposable)];

    private readonly HashSet<Type> contracts = [];

    internal Registration(Type type, Lifetime lifetime, Func<IResolver, object>? factory) =>
        (Type, Lifetime, Factory) = (type, lifetime, factory);

    internal Type Type { get; }

    internal Lifetime Lifetime { get; }

    internal Func<IResolver, object>? Factory { get; }

    /// <summary>Its factory always gives the same object, which somebody else owns.</summary>
    internal bool IsConstant { get; private set; }

    internal List<object> Arguments { get; } = [];

    internal IEnumerable<Type> Contracts => contracts.Count > 0 ? contracts : [Type];

    internal bool HasHooks => Hooks.Any(Type.IsAssignableTo);

    public Registration As<T>()
    {
        contracts.Add(typeof(T));
        return this;
    }

    public Registration AsSelf()
    {
        contracts.Add(Type);
        return this;
    }

    public Registration AsImplementedInterfaces()
    {
        contracts.UnionWith(Type.GetInterfaces().Except(Hooks));
        return this;
    }

    /// <summary>Gives the constructor this value for the parameter that can take it.</summary>
    public Registration WithArgument(object value)
    {
        Arguments.Add(value);
        return this;
    }

    internal Registration AsConstant()
    {
        IsConstant = true;
        return this;
    }
}
