/*
 * Runs each declaration's Configure in list order, and OnDestroy on the same instances when the
 * scope ends.
 */
namespace Tidecall.Game.Shell;

/// <summary>A scene's scope, assembled from blocks in a fixed order.</summary>
public abstract class BaseLifetimeScope : Scope
{
    private List<BaseDependenciesDeclaration> declarations = [];

    protected abstract IEnumerable<BaseDependenciesDeclaration> GetDeclarations();

    protected sealed override void Configure(ScopeBuilder builder)
    {
        // Copied into a list, since a lazy sequence could make new objects when walked again.
        declarations = [.. GetDeclarations()];
        declarations.ForEach(declaration => declaration.Configure(this, builder));
    }

    protected sealed override void OnEnding() => declarations.ForEach(declaration => Host.Guard(declaration.OnDestroy));
}
