namespace Tidecall.Game.World;

/// <summary>Whoever leads the fleet into its battles.</summary>
public interface IFleetBattles
{
    /// <summary>The first boss at the current battle spot.</summary>
    SceneObject? Boss { get; }

    void Setup(List<Boat> boats);

    /// <summary>The sea goes before the fight in it has ended.</summary>
    void LeaveFight();

    /// <summary>Ends the current battle, reward and all, and clears the scene of it.</summary>
    Task ForceStopBattle();
}
