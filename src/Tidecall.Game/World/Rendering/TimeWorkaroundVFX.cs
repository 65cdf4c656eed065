namespace Tidecall.Game.World;

/// <summary>Gives shaders a time that never grows large.</summary>
public sealed class TimeWorkaroundVFX : Component
{
    protected override void OnUpdate() => RenderWorld.Current.Globals.SetFloat("_Time2", (float)(Clock.Seconds(TimeBase.Scaled) % 60));
}
