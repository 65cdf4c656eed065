using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.MockServer;

/// <summary>Builds the mock server in a scope beside the loader's, and gives the game its connection and its time from there.</summary>
public sealed class MockConnectionDependenciesDeclaration(ConnectionConfig connectionConfig) : BaseDependenciesDeclaration
{
    private Container? mockServerScope;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        mockServerScope = new Container(builder.Parent, new MockServerScope(connectionConfig).Install);
        builder.RegisterInstance(mockServerScope.Resolve<ITimeSyncRequestExecutor>());
        builder.RegisterInstance(mockServerScope.Resolve<IConnectionManager>());
    }

    public override void OnDestroy()
    {
        Env.SetMockServerDi(null, MockServerScope.EnvPriority);
        mockServerScope?.Dispose();
    }
}
