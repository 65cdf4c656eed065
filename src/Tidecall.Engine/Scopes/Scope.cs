namespace Tidecall.Engine;

/// <summary>
/// The services of a scene, on one of its root objects. It is built inside the innermost live scope before anything of its
/// scene is created, injects the whole scene, and ends after everything else in it.
/// </summary>
public abstract class Scope : Component
{
    private Container? container;

    /// <summary>The scope that was built last and still lives; it injects scenes that have none of their own.</summary>
    public static IResolver? Innermost => Host.Current.Get<LiveScopes>().LastOrDefault()?.container;

    public IResolver Resolver => container ?? throw new InvalidOperationException($"{this} is not built.");

    internal void Build()
    {
        if (container is not null)
            return;
        _ = new Container(Innermost, builder =>
        {
            builder.OnBuilt(built =>
            {
                container = (Container)built;
                Host.Current.Get<LiveScopes>().Add(this);
            });
            Configure(builder);
        }, Object.Scene);
    }

    internal void End()
    {
        if (!Host.Current.Get<LiveScopes>().Remove(this))
            return;
        Host.Guard(OnEnding);
        container!.Dispose();
    }

    protected abstract void Configure(ScopeBuilder builder);

    /// <summary>Called at the scope's end, while its services are still whole.</summary>
    protected virtual void OnEnding()
    {
    }

    protected override void OnCreated() => Build();

    protected override void OnDestroyed() => End();

    private sealed class LiveScopes : List<Scope>;
}
