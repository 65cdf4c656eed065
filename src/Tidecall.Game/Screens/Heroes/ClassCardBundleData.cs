namespace Tidecall.Game.Screens;

/// <summary>The card of a class, and how hero and ride pose on it. Poses are normalised times of attack and idling.</summary>
public sealed class ClassCardBundleData : Asset
{
    public CardBackgroundView CardTemplate { get; init; } = null!;

    public Color FogColor { get; init; } = Color.White;

    public TransformMarker FrontMarker { get; init; } = new();

    public float NormalizedFrontFramePose { get; init; }

    public TransformMarker BackMarker { get; init; } = new();

    public float NormalizedBackFramePose { get; init; }

    public TransformMarker RideMarker { get; init; } = new();

    public TransformMarker RideFullscreenMarker { get; init; } = new();

    public float NormalizedRideFramePose { get; init; }

    public sealed class TransformMarker : IData
    {
        public Vector3 Position { get; init; }

        public Quaternion Rotation { get; init; } = Quaternion.Identity;

        public Vector3 Scale { get; init; } = Vector3.One;
    }
}
