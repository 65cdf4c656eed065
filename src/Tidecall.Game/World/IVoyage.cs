using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.World;

/// <summary>All that the sea needs of the game around it, so that it can also be sailed without a session.</summary>
public interface IVoyage
{
    /// <summary>The main plot has entered another region.</summary>
    event Action RegionChanged;

    IBundleService<EnvironmentBundleData> Environments { get; }

    IBundleService<EntityBundleData> Entities { get; }

    /// <summary>That of the current stage.</summary>
    RegionEntry CurrentRegion { get; }

    /// <summary>The environment of the current stage's region.</summary>
    EnvironmentEntry CurrentEnvironment { get; }

    /// <summary>The current region comes after that one, so a portal leads there.</summary>
    bool IsBeyond(RegionEntry region);

    /// <summary>A battle is being fought or about to be, or the server is asked for one.</summary>
    bool IsFightUnderWay { get; }

    /// <summary>The number of the last stage whose boss has fallen.</summary>
    int StagesBeaten { get; }

    IReadOnlyList<TeamMemberSummary> Team { get; }

    /// <summary>The mechanic that says whether the main game can be played.</summary>
    ValueStack<bool> GameAvailability { get; }

    /// <summary>The first boss at the current battle spot.</summary>
    SceneObject? Boss { get; }

    /// <summary>Hands the finished fleet to the battles.</summary>
    void StartBattles(List<Boat> boats);

    /// <summary>Asks for the popup that tells of the current region, unless he knows it. It comes when the sea is in front.</summary>
    void AnnounceRegion();
}

/// <summary>What is heard of the sea.</summary>
public interface ISeaSounds
{
    void OnEnvironmentReady(EnvironmentBundleData environment);

    void OnEnvironmentSwitch(EnvironmentBundleData current, EnvironmentBundleData next);

    void OnEnvironmentDispose(EnvironmentBundleData environment);

    void OnBoatingScopeDisposed();

    /// <summary>At every setting of the state, changed or not.</summary>
    void OnFleetStateChanged(Player.State state);

    void OnCoinsThrown();
}
