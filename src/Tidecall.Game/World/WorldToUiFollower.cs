using Tidecall.Game.Shell;

namespace Tidecall.Game.World;

/// <summary>Keeps a rectangle over a point of the world. The rectangle must be anchored in the middle of a whole-screen canvas.</summary>
public class WorldToUiFollower : Component
{
    private Vector3? overrideOffset;
    private CameraManager? cameras;

    public UiRect Container { get; init; } = null!;

    /// <summary>In the world, from the target.</summary>
    public Vector3 Offset { get; init; }

    /// <summary>Without one, the canvas above the container.</summary>
    public Canvas? ParentCanvas { get; init; }

    /// <summary>Its own object is scaled with the distance from the camera.</summary>
    public bool AutoScale { get; init; }

    public Vector3 MinObjectScale { get; init; } = new(0.8f);

    public Vector3 MaxObjectScale { get; init; } = new(1.2f);

    public float MinCameraDistance { get; init; } = 5;

    public float MaxCameraDistance { get; init; } = 30;

    public SceneObject? Target { get; private set; }

    public static void UpdatePosition(UiRect rTransform, Vector3 worldPosition, CameraManager cameraManager, UiRect? parentCanvas = null)
    {
        var pixel = cameraManager.CurrentCamera.WorldToScreen(worldPosition).AsVector2();
        var canvas = parentCanvas ?? rTransform.GetAbove<Canvas>()?.UiRect;
        if (canvas != null)
            rTransform.AnchoredPosition = (pixel / Device.Current.ScreenSize - new Vector2(0.5f)) * canvas.Size;
    }

    /// <summary>Null stops the following.</summary>
    public void SetTarget(SceneObject? target) => Target = target;

    /// <summary>Comes on top of <see cref="Offset"/>.</summary>
    public void OverrideOffset(Vector3? offset) => overrideOffset = offset;

    protected override void OnLateUpdate()
    {
        if (!Target.Exists())
            return;

        if (!cameras.Exists())
            cameras = Env.Di.TryResolve<CameraManager>();
        if (!cameras.Exists())
            return;

        var point = Target.Position + Offset + overrideOffset.GetValueOrDefault();
        UpdatePosition(Container, point, cameras, ParentCanvas?.UiRect);
        if (!AutoScale)
            return;

        var (distance, range) = (Vector3.Distance(cameras.CurrentCamera.Object.Position, point), MaxCameraDistance - MinCameraDistance);
        var share = range == 0 ? 0 : Math.Clamp((distance - MinCameraDistance) / range, 0, 1);
        Object.LocalScale = Vector3.Lerp(MinObjectScale, MaxObjectScale, share);
    }
}
