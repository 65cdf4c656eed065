/*
 * Registers the parts of the mock server with the container. The connection manager receives the
 * handlers as a list of MockRequestHandler, so a new handler answers nothing until it is added
 * here.
 */
using Tidecall.Game.Net;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.MockServer;

/// <summary>The services of the mock server. The logger and the JSON setting come from the scope around it.</summary>
public sealed class MockServerScope(ConnectionConfig connectionConfig)
{
    /// <summary>
    /// The container is set and later cleared in Env under this same priority.
    /// </summary>
    public const int EnvPriority = 1;

    public void Install(ScopeBuilder builder)
    {
        // Rolled once for the scope, so all requests of one connection wait equally long.
        var delay = TimeSpan.FromSeconds(Rng.Range(connectionConfig.MockServerDelayMin, connectionConfig.MockServerDelayMax));

        builder.RegisterInstance(connectionConfig);
        builder.Register<MockServerTimeSyncRequestExecutor>().As<ITimeSyncRequestExecutor>();
        builder.Register<MockConnectionManager>().As<IConnectionManager>().WithArgument(delay);
        builder.Register<MockServerTimeProvider>().As<ITimeProvider>();
        // An entry point, so that the container runs Initialize and loads the saved states.
        builder.RegisterEntryPoint<MockPlayerStateStorage>();

        Handler<MockLoginHandler>();
        Handler<MockAuthLinkingHandler>();
        Handler<MockCharacterHandler>();
        Handler<MockTrackingHandler>();
        Handler<MockInventoryHandler>();
        Handler<MockGoalsHandler>();
        Handler<MockTutorialHandler>();
        Handler<MockBattleHandler>();
        Handler<MockClientStorageHandler>();
        Handler<MockTeamStatusHandler>();
        Handler<MockPurchaseHandler>();

        builder.Register<MockModelFactory>();
        builder.Register<MockItemsFactoryService>();
        builder.Register<MockEquipItemFactory>();
        builder.OnBuilt(di => Env.SetMockServerDi(di, EnvPriority));

        // Registered under two types: the base type puts it in the connection manager's list, and
        // its own lets another handler ask for it, as MockPurchaseHandler does with
        // MockInventoryHandler.
        void Handler<T>() where T : MockRequestHandler => builder.Register<T>().AsSelf().As<MockRequestHandler>();
    }
}
