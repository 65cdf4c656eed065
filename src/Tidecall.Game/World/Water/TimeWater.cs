/*
 * Wraps the scaled time at Cycle before narrowing it, so the shaders' float stays fine in long
 * sessions.
 */
namespace Tidecall.Game.World;

/// <summary>Drives the water's clock.</summary>
public sealed class TimeWater : Component
{
    public float Cycle { get; init; } = SeaWaves.Period;

    protected override void OnUpdate() =>
        RenderWorld.Current.Globals.SetFloat(Shaders.Globals.WaterTime, (float)(Clock.Seconds(TimeBase.Scaled) % Cycle));
}
