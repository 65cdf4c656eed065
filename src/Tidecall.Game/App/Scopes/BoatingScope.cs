using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>The services of the sea and its battles.</summary>
public sealed class BoatingScope : BaseLifetimeScope
{
    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() => [new BoatingDependenciesDeclaration()];
}
