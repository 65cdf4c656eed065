using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>The loader scope's first block when the game plays against a real server.</summary>
public sealed class ServerConnectionDependenciesDeclaration : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterEntryPoint<TimeSyncRequestExecutor>();
        builder.RegisterEntryPoint<ConnectionManager<ServerError>>();
    }
}
