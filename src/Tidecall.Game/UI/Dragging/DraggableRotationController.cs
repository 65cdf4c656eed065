namespace Tidecall.Game.UI;

/// <summary>Lets drags spin objects about the vertical axis.</summary>
public sealed class DraggableRotationController : Component
{
    private DragSpin? spin;
    private (SceneObject Object, float Yaw)[] rotated = [];

    public DragInputReader DragRotationInput { get; init; } = null!;

    /// <summary>Degrees for a unit of drag.</summary>
    public float SwipeToRotationRatio { get; init; } = 180;

    public float RotationInertiaDeceleration { get; init; } = 40;

    public void Setup(params SceneObject[] argObjectsToRotate)
    {
        spin?.Reset();
        rotated = [.. argObjectsToRotate.Select(item => (item, item.LocalEuler.Y))];
    }

    /// <summary>Turns the objects back to where they stood at <see cref="Setup"/>.</summary>
    public void SetInitialRotation()
    {
        spin?.Reset();
        Apply();
    }

    public void Reset() => Setup();

    protected override void OnCreated() => spin = new DragSpin(DragRotationInput, SwipeToRotationRatio, RotationInertiaDeceleration);

    protected override void OnUpdate()
    {
        spin!.Tick();
        Apply();
    }

    protected override void OnDestroyed() => spin?.Dispose();

    private void Apply()
    {
        foreach (var (item, yaw) in rotated)
            item.LocalEuler = item.LocalEuler with { Y = yaw + (spin?.Degrees ?? 0) };
    }
}
