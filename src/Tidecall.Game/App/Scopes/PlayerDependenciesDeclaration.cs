using Tidecall.Game.Tutorial;

namespace Tidecall.Game.App;

/// <summary>The player-state services. Their order here is the order of their hooks, and later ones rely on earlier ones.</summary>
public sealed class PlayerDependenciesDeclaration : BaseDependenciesDeclaration
{
    private string? selectedCharacterId;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.RegisterInstance<GetSelectedCharacterId>(() => selectedCharacterId);
        builder.RegisterInstance<SetSelectedCharacterId>(id => selectedCharacterId = id);
        builder.RegisterEntryPoint<TappableBlockerService>();
    }
}
