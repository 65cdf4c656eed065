namespace Tidecall.Game.App;

/// <summary>What lives as long as one connected session.</summary>
public sealed class LoaderScope : BaseLifetimeScope
{
    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() =>
    [
        new LoaderDependenciesDeclaration(),
        new PlayerDependenciesDeclaration(),
    ];
}
