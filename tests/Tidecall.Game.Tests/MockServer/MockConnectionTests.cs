/*
 * Resolves the connection from a session scope that is set up with the shipped build
 * configuration, in place of the settings the other server tests make up. The parser and the
 * logger come from an outer scope, which is added to the host first. Destroying the session's
 * object ends its server.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class MockConnectionTests
{
    [Fact]
    public void TheShippedSettingsGiveASessionItsServerUntilItEnds()
    {
        using var host = new TestHost();
        host.Add(new SceneObject()).Add(new OuterScope());
        var session = new SessionScope();
        host.Add(new SceneObject()).Add(session);
        var connection = session.Resolver.Resolve<IConnectionManager>();

        // The time limit of 0.35 s also bounds the delay that the shipped settings may impose.
        var player = host.Finish(connection.SendRequestAsync<GetPlayerReply>(new GetPlayerRequest()), seconds: 0.35f);
        Assert.Matches("^LocalPlayer_[0-9a-f]{5}$", player!.PlayerId);

        session.Object.Destroy();
        host.Frames();
        var late = connection.SendRequestAsync(new Ping());
        host.Run(1);
        // A request after the end stays pending: it neither completes nor reports a problem.
        Assert.False(late.IsCompleted);
        Assert.Empty(host.Problems);
    }

    private sealed class OuterScope : Scope
    {
        protected override void Configure(ScopeBuilder builder)
        {
            builder.Register<JsonParserService>();
            builder.RegisterInstance<Logger>(new EngineLogger());
        }
    }

    private sealed class SessionScope : BaseLifetimeScope
    {
        protected override IEnumerable<BaseDependenciesDeclaration> GetDeclarations() =>
            [new MockConnectionDependenciesDeclaration(BuildConfigurations.ConnectionBuildConfig.GetConfig()!)];
    }
}
