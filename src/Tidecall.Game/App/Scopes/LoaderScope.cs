/*
 * Assembles the declarations of the session's scope, with the connection first. ConnectionBlock
 * reads the connection's build configuration and picks the mock or the real server by its
 * UseMockServer flag; the other declarations are the same either way.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.MockServer;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

/// <summary>What lives as long as one connected session.</summary>
public sealed class LoaderScope : BaseLifetimeScope
{
    public LocalizationService.Parameters LocalizationParameters { get; init; } = new();

    protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() =>
    [
        ConnectionBlock(),
        new LoaderDependenciesDeclaration(),
        new AssetBundleDependenciesDeclaration(),
        new PlayerDependenciesDeclaration(),
        new LocalizationDependenciesDeclaration(LocalizationParameters),
        new AudioDependenciesDeclaration(),
    ];

    private static BaseDependenciesDeclaration ConnectionBlock()
    {
        // Without a configuration there is no telling which server to use, so building the scope
        // fails here.
        var config = BuildConfigurations.ConnectionBuildConfig.GetConfig()
            ?? throw new MissingContentException("ServerConnectionConfigurations/Live");
        return config.UseMockServer ? new MockConnectionDependenciesDeclaration(config) : new ServerConnectionDependenciesDeclaration();
    }
}
