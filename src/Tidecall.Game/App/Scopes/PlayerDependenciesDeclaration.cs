/*
 * Registers the services around the player's state, and delegates that let other code use them
 * without holding the services themselves. The delegates are of two kinds: one pair reads and
 * writes selectedCharacterId, which is kept in this object, and the others resolve their service
 * when they are invoked.
 */
using Tidecall.Game.Analytics;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;

namespace Tidecall.Game.App;

/// <summary>The player-state services. Their order here is the order of their hooks, and later ones rely on earlier ones.</summary>
public sealed class PlayerDependenciesDeclaration : BaseDependenciesDeclaration
{
    /// <summary>
    /// Shared by the getter and the setter registered below. It is null until the setter is first
    /// called, and a new session starts with null again, since LoaderScope creates a new
    /// declaration.
    /// </summary>
    private string? selectedCharacterId;

    public override void Configure(BaseLifetimeScope root, ScopeBuilder builder)
    {
        builder.Register<StateServiceContext>();
        builder.RegisterEntryPoint<PlayerService>();
        builder.RegisterEntryPoint<InventoryService>();
        builder.RegisterEntryPoint<CharacterService>();
        builder.RegisterEntryPoint<RewardsService>();
        builder.RegisterEntryPoint<TutorialService>();
        builder.RegisterEntryPoint<MainStageService>();
        builder.RegisterEntryPoint<EquipmentService>();
        builder.RegisterEntryPoint<SkillsService>();
        builder.RegisterEntryPoint<EnemyService>();
        builder.RegisterEntryPoint<CharacterStatsService>();
        builder.RegisterEntryPoint<CharacterStateStatsTracker>();
        builder.RegisterEntryPoint<MechanicsAvailabilityService>();
        builder.RegisterEntryPoint<TeamService>();
        builder.RegisterEntryPoint<SeaTurns>();
        builder.RegisterEntryPoint<BattleService>();
        builder.RegisterEntryPoint<QuickBattleService>();
        builder.RegisterEntryPoint<TimeEventService>();
        builder.RegisterEntryPoint<DailyGoalsService>();
        builder.RegisterEntryPoint<TappableBlockerService>();
        builder.RegisterEntryPoint<NotificationSchedulerService>();
        builder.RegisterEntryPoint<EventSchedulerService>();
        builder.RegisterEntryPoint<RedDotService>();
        builder.RegisterEntryPoint<PlaytimeTrackingService>();
        builder.RegisterInstance<GetSelectedCharacterId>(() => selectedCharacterId);
        builder.RegisterInstance<SetSelectedCharacterId>(id => selectedCharacterId = id);
        // The factory returns the Resolve method itself and not its result. A service can
        // therefore take this delegate in its constructor before the tracker exists, as long as it
        // calls it later.
        builder.Register<GetCharacterStateStatsTracker>(di => di.Resolve<CharacterStateStatsTracker>);
        // PlayerService is looked up at each call here too, and likewise for the state below.
        builder.Register<InitializePlayerStateWithCharacter>(di => character => di.Resolve<PlayerService>().InitCharacterState(character));
        builder.Register<InitializePlayerState>(di => state => di.Resolve<PlayerService>().SetState(state));
        builder.Register<NewCharacterService>();
    }
}
