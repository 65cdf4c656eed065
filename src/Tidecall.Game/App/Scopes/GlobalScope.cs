/*
 * Passes the scene list, the build information and the typewriter settings, all set at
 * initialisation, to the one declaration of the process-wide scope.
 */
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>What lives as long as the process.</summary>
public sealed class GlobalScope : BaseLifetimeScope
{
    public ScenesList Scenes { get; init; } = new();

    public BuildInfo BuildInfo { get; init; } = null!;

    public TypewriterConfig TypewriterConfig { get; init; } = new();

    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() =>
        [new GlobalDependenciesDeclaration(Scenes, BuildInfo, TypewriterConfig)];
}
