using Tidecall.Game.Navigation;

namespace Tidecall.Game.App;

public sealed class MainServicesDependenciesDeclaration : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterEntryPoint<ScreenManagerDispatchingService>();
    }
}
