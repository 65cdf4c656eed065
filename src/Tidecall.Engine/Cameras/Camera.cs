namespace Tidecall.Engine;

/// <summary>Draws the 3D world from its object's place, into the window or into a texture, while it is switched on.</summary>
public sealed class Camera : Component
{
    public static Camera? Main => RenderWorld.Current.MainCamera;

    /// <summary>The upright angle.</summary>
    [Authored]
    public float FieldOfView { get; set; } = 40;

    /// <summary>A picture narrower than this (width over height) shows more above and below instead of less at the sides.</summary>
    public float NarrowestAspect { get; init; }

    public float NearPlane { get; init; } = 0.8f;

    [Authored]
    public float FarPlane { get; set; } = 420;

    /// <summary>How fast the world curves away: a point sinks by this times the square of its distance.</summary>
    public float Curvature { get; init; }

    /// <summary>A mask of <see cref="RenderLayers"/>.</summary>
    [Authored]
    public int Layers { get; set; } = RenderLayers.World;

    [Authored]
    public RenderTexture? Target { get; set; }

    /// <summary>What lies behind everything, <see cref="Color.Clear"/> for a transparent ground. Without it the sky is drawn.</summary>
    public Color? Background { get; init; }

    /// <summary>Its own light, in place of the sky's.</summary>
    public Atmosphere? Atmosphere { get; init; }

    /// <summary>The looks it can take, of which <see cref="SetupIndex"/> chooses one; outside the list the picture stays plain.</summary>
    public RenderSetup[] Setups { get; init; } = [];

    [Authored]
    public int SetupIndex { get; set; }

    public RenderSetup? Setup => SetupIndex >= 0 && SetupIndex < Setups.Length ? Setups[SetupIndex] : null;

    public Vector2 PixelSize => Target is null ? Device.Current.ScreenSize : new Vector2(Target.Width, Target.Height);

    public CameraView View => ViewFor(PixelSize.X / PixelSize.Y);

    public CameraView ViewFor(float aspect)
    {
        var height = MathF.Tan(float.DegreesToRadians(FieldOfView) / 2) * MathF.Max(1, NarrowestAspect / aspect);
        return new CameraView(Object.Position, Object.Rotation, new Vector2(height * aspect, height), NearPlane, FarPlane, Curvature);
    }

    /// <summary>Pixels from the lower left; z is the depth, negative behind the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point) => View.ToViewport(point) * new Vector3(PixelSize, 1);

    /// <summary>The line of sight through a pixel. It is straight, so it is exact only as far as the world is flat.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var view = View;
        var flat = (pixel / PixelSize * 2 - Vector2.One) * view.Spread;
        return new Ray(view.Position, Vector3.Normalize(view.Forward + view.Right * flat.X + view.Up * flat.Y));
    }

    protected override void OnEnabled() => RenderWorld.Current.Cameras.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Cameras.Remove(this);
}
