using Tidecall.Game.Localization;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

public sealed class LocalizationDependenciesDeclaration(LocalizationService.Parameters parameters) : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterEntryPoint<PhraseLocalizationService>();
        builder.OnBuilt(di =>
        {
            var service = di.Resolve<PhraseLocalizationService>();
            service.Initialize(parameters);
            service.RegisterGameFormats(di.Resolve<Logger>());
        });
        builder.Register<OfflineLocalizationHelper>();
    }
}
