/*
 * Builds one Autofac lifetime scope from the registrations that a ScopeBuilder collects, nested in
 * the parent's when that is a Container too. The constructor translates them, then runs the build
 * callbacks, which make the entry points that Start, Tick and LateTick later drive. All containers
 * share one depth counter and one queue, so that scene components are injected only after the
 * outermost resolution. Autofac disposes none of the instances: the container lists the shared
 * ones it makes and ends them itself.
 */
using Autofac;
using Autofac.Builder;
using Autofac.Core;

namespace Tidecall.Engine;

/// <summary>The services of one scope: makes them, drives the hooks of its entry points, and disposes what it made.</summary>
public sealed class Container : IResolver, IDisposable
{
    private const string Constant = nameof(Constant);

    /// <summary>
    /// Static because one resolution can pass through several scopes. There is no lock, so
    /// resolutions have to stay on one thread.
    /// </summary>
    private static readonly Queue<(Container Owner, Component Component)> Uninjected = new();
    private static int resolving;

    private readonly ILifetimeScope services;
    private readonly List<object> entryPoints = [];
    private readonly List<IDisposable> made = [];
    private readonly Dictionary<Type, object> shared = [];
    private ITickable[] ticking = [];
    private ILateTickable[] lateTicking = [];
    private bool isStarted, isEnded;

    /// <summary>Configures and builds it, and runs the build callbacks; a failure of those propagates.</summary>
    public Container(IResolver? parent, Action<ScopeBuilder> configure, Scene? scene = null)
    {
        Parent = parent;
        var builder = new ScopeBuilder(this, scene);
        configure(builder);

        if (parent is Container outer)
        {
            services = outer.services.BeginLifetimeScope(Declare);
        }
        else
        {
            var root = new ContainerBuilder();
            Declare(root);
            services = root.Build();
        }

        if (Host.IsRunning)
            Host.Current.Containers.Add(this);
        try
        {
            builder.BuildCallbacks.ForEach(callback => callback(this));
        }
        catch
        {
            Dispose();
            throw;
        }

        void Declare(ContainerBuilder target)
        {
            target.RegisterInstance<IResolver>(this).ExternallyOwned();
            builder.Registrations.ForEach(registration => Translate(registration, target));
        }
    }

    public IResolver? Parent { get; }

    /// <summary>
    /// An ended Container anywhere up the chain closes this one too, so that it stops handing out
    /// cached instances of a dead outer scope.
    /// </summary>
    private bool IsOpen => !isEnded && Parent is not Container { IsOpen: false };

    /// <summary>An instance that the scope shares is looked up once: every step of a visual action asks for some.</summary>
    public object Resolve(Type type)
    {
        if (IsOpen && shared.TryGetValue(type, out var known))
            return known;

        var service = new TypedService(type);
        var instance = Resolve(service);
        // Only an outermost call caches. A transient is cached only if it is marked constant,
        // because its factory gives the same object each time; any other must be made anew.
        if (resolving == 0 && services.ComponentRegistry.TryGetRegistration(service, out var registration)
            && (registration.Sharing == InstanceSharing.Shared || registration.Metadata.ContainsKey(Constant)))
        {
            shared[type] = instance;
        }

        return instance;
    }

    public bool IsRegistered(Type type) => shared.ContainsKey(type) || services.IsRegistered(type);

    public void Inject(object target) => Injector.Inject(target, this);

    public void Dispose()
    {
        if (isEnded)
            return;
        isEnded = true;
        if (Host.IsRunning)
            Host.Current.Containers.Remove(this);
        // Entry points go first, in order of registration, then the rest from newest to oldest, so
        // that among these an object ends before those its constructor took. Union drops repeats:
        // entry points A, B and made X, A, B give A, B, X. The copy lets a disposable resolve
        // something new meanwhile.
        foreach (var disposable in entryPoints.OfType<IDisposable>().Union(Enumerable.Reverse(made)).ToList())
            Host.Guard(disposable.Dispose);
        shared.Clear();
        services.Dispose();
    }

    /// <summary>Injects a scene's component once the running resolution has ended, when all that led to it exists.</summary>
    internal T InjectSoon<T>(T component) where T : Component
    {
        // Returning before injection lets the caller store the component first: when A and B need
        // each other, B's request for A finds the stored one.
        Uninjected.Enqueue((this, component));
        return component;
    }

    internal void InitializeEntryPoints(List<Registration> registrations)
    {
        var types = registrations.Where(registration => registration.HasHooks).Select(registration => registration.Type).ToList();
        // The list makes all of these exist before the first Initialize runs; the other entry
        // points are asked for only afterwards.
        var first = types.Where(type => type.IsAssignableTo(typeof(IInitializable))).Select(Resolve).ToList();
        foreach (var entryPoint in first.Cast<IInitializable>())
            Host.Guard(entryPoint.Initialize);
        entryPoints.AddRange(types.Select(Resolve));
    }

    internal void Start()
    {
        if (isStarted)
            return;
        // Set before the hooks run, so that a nested call does nothing. Until then the tick arrays
        // are empty and Tick has no effect.
        isStarted = true;
        (ticking, lateTicking) = ([.. entryPoints.OfType<ITickable>()], [.. entryPoints.OfType<ILateTickable>()]);
        foreach (var entryPoint in entryPoints.OfType<IStartable>().TakeWhile(_ => !isEnded))
            Host.Guard(entryPoint.Start);
    }

    internal void Tick()
    {
        // The end is checked on each pass, as a hook may dispose the container. The lambda
        // captures nothing, so no delegate is allocated each frame.
        for (var i = 0; i < ticking.Length && !isEnded; i++)
            Host.Guard(ticking[i], entryPoint => entryPoint.Tick());
    }

    internal void LateTick()
    {
        for (var i = 0; i < lateTicking.Length && !isEnded; i++)
            Host.Guard(lateTicking[i], entryPoint => entryPoint.LateTick());
    }

    private static void Translate(Registration registration, ContainerBuilder target)
    {
        if (registration.Factory is { } factory)
        {
            var builder = RegistrationBuilder.ForDelegate(registration.Type, (context, _) => factory(context.Resolve<IResolver>()));
            Bind(builder, registration);
            target.RegisterCallback(registry => RegistrationBuilder.RegisterSingleComponent(registry, builder));
            return;
        }

        var constructed = target.RegisterType(registration.Type)
            .OnActivating(made => made.Context.Resolve<IResolver>().Inject(made.Instance));
        foreach (var argument in registration.Arguments)
            constructed.WithParameter((parameter, _) => parameter.ParameterType.IsInstanceOfType(argument), (_, _) => argument);
        Bind(constructed, registration);
    }

    private static void Bind<TActivator>(
        IRegistrationBuilder<object, TActivator, SingleRegistrationStyle> builder, Registration registration)
    {
        builder.As([.. registration.Contracts]).ExternallyOwned();
        if (registration.IsConstant)
            builder.WithMetadata(Constant, true);
        if (registration.Lifetime == Lifetime.Transient)
            return;
        if (registration.Lifetime == Lifetime.Single)
            builder.SingleInstance();
        else
            builder.InstancePerLifetimeScope();
        builder.OnActivating(made =>
        {
            // The resolver in this context is the container that keeps the instance: the
            // registering one for Single, the asking one for Scoped. Listing it there ties its end
            // to that scope.
            if (made.Instance is IDisposable disposable)
                ((Container)made.Context.Resolve<IResolver>()).made.Add(disposable);
        });
    }

    private object Resolve(Service service)
    {
        object instance;
        resolving++;
        try
        {
            instance = services.ResolveService(service);
        }
        finally
        {
            resolving--;
        }

        // A failed resolution never gets here and leaves its components queued for the next
        // outermost one. Injecting may queue more, so this runs until none is left, dropping those
        // already injected or whose owner has ended.
        while (resolving == 0 && Uninjected.TryDequeue(out var next))
        {
            if (!next.Component.IsInjected && !next.Owner.isEnded)
                next.Owner.Inject(next.Component);
        }

        return instance;
    }
}
