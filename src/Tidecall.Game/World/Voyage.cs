using Tidecall.Game.Battles;
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;

namespace Tidecall.Game.World;

/// <summary>Whoever leads the fleet into its battles.</summary>
public interface IFleetBattles
{
    /// <summary>The first boss at the current battle spot.</summary>
    SceneObject? Boss { get; }

    void Setup(List<Boat> boats);
}

/// <summary>The voyage of a session: the team's own members, through the regions of the main plot.</summary>
public sealed class Voyage(
    EnvironmentsBundleService environments,
    EntityBundleService entities,
    MainStageService stages,
    TeamService teamService,
    MechanicsAvailabilityService mechanics,
    ScreenManager screenManager,
    IResolver resolver) : IVoyage
{
    private IFleetBattles? battles;

    public event Action RegionChanged
    {
        add => stages.OnRegionChanged += value;
        remove => stages.OnRegionChanged -= value;
    }

    public IBundleService<EnvironmentBundleData> Environments => environments;

    public IBundleService<EntityBundleData> Entities => entities;

    public EnvironmentEntry CurrentEnvironment => stages.GetCurrentStageEnvironment();

    public IReadOnlyList<TeamMemberSummary> Team => teamService.TeamCharacters;

    public ValueStack<bool> GameAvailability => mechanics.Game;

    public SceneObject? Boss => battles?.Boss;

    // The battles need the world, so they can't be asked for while this is being made.
    public void StartBattles(List<Boat> boats) => (battles = resolver.TryResolve<IFleetBattles>())?.Setup(boats);

    public void AnnounceRegion() => screenManager.EnqueueShowPopup(
        SMItem.SMPopup.RegionUnlockedPopup, new RegionUnlockedPopup.Argument(stages.CurrentRegion), TransitionType.Default,
        doNotUnwindStack: true);
}
