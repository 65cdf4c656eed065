namespace Tidecall.Engine;

/// <summary>Collects the registrations and build callbacks of one scope, in order.</summary>
public sealed class ScopeBuilder
{
    private readonly Container container;
    private readonly Scene? scene;

    internal ScopeBuilder(Container container, Scene? scene) => (this.container, this.scene) = (container, scene);

    /// <summary>The enclosing scope, which already works while this one is configured.</summary>
    public IResolver? Parent => container.Parent;

    internal List<Registration> Registrations { get; } = [];

    internal List<Registration> EntryPoints { get; } = [];

    internal List<Action<IResolver>> BuildCallbacks { get; } = [];

    /// <summary>The container constructs it and injects its marked members.</summary>
    public Registration Register<T>(Lifetime lifetime = Lifetime.Single) where T : class => Add(typeof(T), lifetime, null);

    /// <summary>A function of the resolving scope makes it; it is not injected.</summary>
    public Registration Register<T>(Func<IResolver, T> factory, Lifetime lifetime = Lifetime.Single) where T : class =>
        Add(typeof(T), lifetime, factory);

    public Registration RegisterWithInject<T>(Func<IResolver, T?> factory, Lifetime lifetime = Lifetime.Single) where T : class => Register(
        resolver => (factory(resolver) ?? throw new InvalidOperationException("Can not inject dependencies into null")).Inject(resolver),
        lifetime);

    /// <summary>A ready object, which the scope does not dispose.</summary>
    public Registration RegisterInstance<T>(T instance) where T : class => Register(_ => instance, Lifetime.Transient).AsConstant();

    /// <summary>The component of this type in the scope's own scene. Such components may ask for each other in circles.</summary>
    public Registration RegisterInScene<T>() where T : Component
    {
        T? found = null;
        return Register(_ => found ??= container.InjectSoon(Find()), Lifetime.Transient).AsConstant();

        T Find() => scene?.Find<T>(includeInactive: true)
            ?? throw new InvalidOperationException($"Scene '{scene}' has no {typeof(T).Name}.");
    }

    /// <summary>A component on a new object of the scope's scene, made when first asked for.</summary>
    public Registration RegisterOnNewObject<T>(string name) where T : Component, new() => Register(resolver =>
    {
        var component = new T().Inject(resolver);
        (scene ?? Scenes.Active).Add(new SceneObject(name) { component });
        return component;
    });

    /// <summary>A single instance, bound as itself and its interfaces, whose hooks the scope drives.</summary>
    public Registration RegisterEntryPoint<T>() where T : class => AsEntryPoint(Register<T>());

    public Registration RegisterEntryPoint<T>(Func<IResolver, T> factory) where T : class => AsEntryPoint(Register(factory));

    /// <summary>Runs right after the container is built. The initialise hooks are one such callback, at the first entry point.</summary>
    public void OnBuilt(Action<IResolver> callback) => BuildCallbacks.Add(callback);

    private Registration AsEntryPoint(Registration registration)
    {
        if (EntryPoints.Count == 0)
            OnBuilt(_ => container.InitializeEntryPoints(EntryPoints));
        EntryPoints.Add(registration);
        return registration.AsSelf().AsImplementedInterfaces();
    }

    private Registration Add(Type type, Lifetime lifetime, Func<IResolver, object>? factory)
    {
        Registrations.Add(new Registration(type, lifetime, factory));
        return Registrations[^1];
    }
}
