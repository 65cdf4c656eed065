/*
 * Joins the interface's own services and the two dispatching services into one scope.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>The services of the interface.</summary>
public sealed class MainScope : BaseLifetimeScope
{
    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() =>
    [
        new MainDependenciesDeclaration(),
        new MainServicesDependenciesDeclaration(),
    ];
}
