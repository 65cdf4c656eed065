namespace Tidecall.Engine;

/// <summary>Makes the camera on its object show the live virtual camera, easing over when another becomes live, and shakes it.</summary>
public sealed class CameraBrain : Component, IStepped
{
    private readonly Curve ease = Curve.EaseInOut();
    private Camera camera = null!;
    private CameraBlend? blend;

    public float BlendDuration { get; init; } = 0.8f;

    /// <summary>The camera of the highest priority; among equals the one switched on last.</summary>
    public VirtualCamera? Live { get; private set; }

    /// <summary>What is shown, before any shake.</summary>
    public CameraState State { get; private set; }

    void IStepped.Step(float deltaTime)
    {
        if (FindLive() is not { } live)
            return;

        // A camera that made its own way here, or that takes over where such a one ended, needs no easing.
        var cuts = Live is null || live.CutsIn || (Live.CutsIn && live.State == State);
        if (live != Live)
            blend = cuts ? null : new CameraBlend(State, live, ease, BlendDuration);
        Live = live;

        blend?.Tick(deltaTime);
        if (blend is { IsComplete: true })
            blend = null;
        State = blend?.State ?? live.State;

        var shake = Vector3.Zero;
        foreach (var impulse in RenderWorld.Current.Impulses)
            shake += impulse.OffsetAt(State.Position);
        (Object.Position, Object.Rotation) = (State.Position + shake, State.Rotation);
        (camera.FieldOfView, camera.FarPlane) = (State.FieldOfView, State.FarPlane);
    }

    protected override void OnCreated() => camera = Object.Require<Camera>();

    protected override void OnEnabled() => RenderWorld.Current.CameraBrains.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.CameraBrains.Remove(this);

    private static VirtualCamera? FindLive()
    {
        VirtualCamera? live = null;
        foreach (var candidate in RenderWorld.Current.VirtualCameras)
        {
            if (candidate.Exists() && (live is null || candidate.Priority >= live.Priority))
                live = candidate;
        }

        return live;
    }
}
