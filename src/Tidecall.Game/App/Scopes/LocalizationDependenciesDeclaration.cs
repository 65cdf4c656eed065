/*
 * Registers the localisation services and, once the container is built, initialises the phrases
 * with the constructor's parameters and adds the game's formats.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Shell;

namespace Tidecall.Game.App;

public sealed class LocalizationDependenciesDeclaration(LocalizationService.Parameters parameters) : BaseDependenciesDeclaration
{
    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        // Registered under both types, because the callback below asks for the interface.
        builder.Register<LocalizationService>().AsSelf().As<ILocalizationService>();
        builder.RegisterEntryPoint<PhraseLocalizationService>();
        builder.OnBuilt(di =>
        {
            di.Resolve<PhraseLocalizationService>().Initialize(parameters);
            di.Resolve<ILocalizationService>().RegisterGameFormats(di.Resolve<Logger>());
        });
        builder.Register<OfflineLocalizationHelper>();
    }
}
