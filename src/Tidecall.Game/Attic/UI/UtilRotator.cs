namespace Tidecall.Game.Attic;

/// <summary>Spins its object about the vertical axis.</summary>
public sealed class UtilRotator : Component
{
    /// <summary>Degrees a second.</summary>
    public float Speed { get; init; }

    /// <summary>Pitch and roll are held at these angles; its yaw is added every frame.</summary>
    public Vector3 OffsetRot { get; init; }

    protected override void OnStarted() => Object.Rotation = Quaternion.Identity;

    protected override void OnUpdate() => Object.Euler = OffsetRot + Vector3.UnitY * (Object.Euler.Y + Clock.DeltaTime * Speed);
}
