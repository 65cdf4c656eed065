using Tidecall.Battle;

namespace Tidecall.Game.Battles;

/// <summary>The battle simulation, advanced by the game's frames.</summary>
public sealed class BattleManager(Logger logger) : BattleManagerCore(logger, TelemetryType.Hash), ITickable
{
    public void Tick() => OnTick(Clock.DeltaTime);
}
