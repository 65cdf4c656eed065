namespace Tidecall.Game.Attic;

/// <summary>Keeps a piece of scenery active only while it scrolls between two lines.</summary>
public sealed class TriggerEnvironmentVFX : Component
{
    public SceneObject Obj { get; init; } = null!;

    public float PositionToTurnOn { get; init; }

    public float PositionToTurnOff { get; init; }

    protected override void OnUpdate() => Obj.Active = PositionToTurnOff < Obj.Position.Z && Obj.Position.Z < PositionToTurnOn;
}
