namespace Tidecall.Engine;

/// <summary>Lifts and tilts its object with the swell under its parent. It owns the object's local placement.</summary>
public sealed class Floater : Component
{
    /// <summary>Width and length between the points at which the water is felt.</summary>
    public Vector2 Size { get; init; } = new(2, 3.4f);

    /// <summary>How much of the water's slope it takes on.</summary>
    public float Tilt { get; init; } = 0.6f;

    protected internal override void OnLateUpdate()
    {
        if (Object.Parent is not { } parent)
            return;

        var center = parent.Position;
        var (side, ahead) = (parent.Right * (Size.X / 2), parent.Forward * (Size.Y / 2));
        var (bow, stern) = (HeightAt(center + ahead), HeightAt(center - ahead));
        var (port, starboard) = (HeightAt(center - side), HeightAt(center + side));

        Object.Position = center + Vector3.UnitY * ((bow + stern + port + starboard) / 4);
        Object.LocalRotation =
            Quaternion.CreateFromYawPitchRoll(0, MathF.Atan2(stern - bow, Size.Y) * Tilt, MathF.Atan2(starboard - port, Size.X) * Tilt);
    }

    private static float HeightAt(Vector3 point) => SeaWaves.HeightAt(point.X, point.Z, RenderWorld.Current.Globals);
}
