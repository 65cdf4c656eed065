namespace Tidecall.Game.Shell;

/// <summary>One block of a scope's registrations.</summary>
public abstract class BaseDependenciesDeclaration
{
    public abstract void Configure(BaseLifetimeScope root, ScopeBuilder builder);

    /// <summary>Called when the scope ends, before its services are disposed.</summary>
    public virtual void OnDestroy()
    {
    }
}
