/*
 * Registers two dispatching services and resolves the input one as soon as the container is built,
 * so that it exists without anyone asking for it.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

public sealed class MainServicesDependenciesDeclaration : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterOnNewObject<InputEventsDispatchingService>(nameof(InputEventsDispatchingService));
        builder.RegisterEntryPoint<ScreenManagerDispatchingService>();
        builder.OnBuilt(di => di.Resolve<InputEventsDispatchingService>());
    }
}
