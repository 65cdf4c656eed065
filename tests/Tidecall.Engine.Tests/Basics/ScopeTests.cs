/*
 * Checks how scopes and containers build, share and dispose services, and how a scene's components
 * are injected. The scene test loads a scene whose SeaScope registers everything, then replaces it
 * and reads both sequences from the Probe calls. The other tests nest two containers directly,
 * with no scene. First and Second report their own initializing and disposing, and First also
 * throws to show that one failure does not stop the rest.
 */
namespace Tidecall.Engine.Tests;

public sealed class ScopeTests : IDisposable
{
    private readonly TestHost host = new();

    private interface INamed;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_scene_is_built_injected_and_woken_and_its_scope_ends_last()
    {
        Scenes.Define("Sea",
            new SceneObject { new SceneObject("scope") { new SeaScope() }, new SceneObject { new Boat(), new Wind() }, Probe.On("a") });
        Scenes.Define("Empty", new SceneObject());

        host.Finish(Scenes.Add("Sea"));
        // Second is registered after the "after" callback, yet initializes before it: the entry
        // points run together at the place of the first one. The components wake only when the
        // scope is built.
        Assert.StartsWith("before First.initialize Second.initialize after a.created a.enabled a.started", Probe.Take());
        var boat = Scenes.Find<Boat>()!;
        // Boat and Wind need each other, so both must exist before either is injected.
        Assert.Same(boat, boat.Wind.Boat);
        Assert.Equal([typeof(First), typeof(Second)], boat.All.Select(service => service.GetType()));
        // The one problem is the exception from First.Initialize; Second was initialized all the
        // same, and First is still disposed later.
        Assert.Single(host.Problems);

        Probe.Take();
        host.Finish(Scenes.Replace("Empty"));
        // Components go first, so they can still use their services while they are disabled and
        // destroyed. The scope then calls OnEnding before it disposes the services.
        Assert.Equal("a.disabled a.destroyed ending First.dispose Second.dispose", Probe.Take());
        Assert.Null(Scope.Innermost);
    }

    [Fact]
    public void Single_services_are_shared_downwards_and_scoped_ones_end_with_who_asked()
    {
        var outer = new Container(null, builder =>
        {
            builder.Register<First>();
            builder.Register(_ => new Second(), Lifetime.Scoped);
            // A factory may return null, and TryResolve passes that on as a plain null.
            builder.RegisterWithInject<Wind>(_ => null);
        });
        var inner = new Container(outer, _ => { });

        Assert.Same(inner.Resolve<First>(), outer.Resolve<First>());
        Assert.NotSame(inner.Resolve<Second>(), outer.Resolve<Second>());
        Assert.Null(inner.TryResolve<Wind>());
        inner.Dispose();
        inner.Dispose();
        // Only the Second that inner asked for is disposed, and once despite two calls. The other
        // Second and the shared First belong to outer, which is still open.
        Assert.Equal("Second.dispose", Probe.Take());
    }

    [Fact]
    public void Only_shared_services_are_remembered_and_none_beyond_its_scope()
    {
        var outer = new Container(null, builder =>
        {
            builder.RegisterInstance(new First());
            builder.Register(_ => new Second(), Lifetime.Transient);
        });
        var inner = new Container(outer, _ => { });
        // This first lookup may allocate to remember the service; the measured one below must find
        // it without allocating.
        var first = inner.Resolve<First>();

        var before = GC.GetAllocatedBytesForCurrentThread();
        var again = inner.Resolve<First>();
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        Assert.Same(first, again);
        Assert.NotSame(inner.Resolve<Second>(), inner.Resolve<Second>());

        outer.Dispose();
        // Inner has already resolved First, but what it remembers must not outlast the container
        // that owns the service.
        Assert.Null(inner.TryResolve<First>());
    }

    private sealed class SeaScope : Scope
    {
        protected override void Configure(ScopeBuilder builder)
        {
            builder.OnBuilt(_ => Probe.Calls.Add("before"));
            builder.RegisterEntryPoint<First>();
            builder.OnBuilt(_ => Probe.Calls.Add("after"));
            builder.RegisterEntryPoint<Second>();
            builder.RegisterInScene<Boat>();
            builder.RegisterInScene<Wind>();
        }

        protected override void OnEnding() => Probe.Calls.Add("ending");
    }

    private sealed class Boat : Component
    {
        [Inject] public Wind Wind { get; private set; } = null!;

        [Inject] public IReadOnlyList<INamed> All { get; private set; } = [];
    }

    private sealed class Wind : Component
    {
        [Inject] public Boat Boat { get; private set; } = null!;
    }

    private class Second : INamed, IInitializable, IDisposable
    {
        /// <summary>
        /// GetType gives the runtime class, so the derived First reports under its own name through
        /// the same code.
        /// </summary>
        public virtual void Initialize() => Probe.Calls.Add($"{GetType().Name}.initialize");

        public void Dispose() => Probe.Calls.Add($"{GetType().Name}.dispose");
    }

    private sealed class First : Second
    {
        public override void Initialize()
        {
            // The base call records "First.initialize" before the exception, so the sequence shows
            // that it was tried.
            base.Initialize();
            throw new IOException();
        }
    }
}
