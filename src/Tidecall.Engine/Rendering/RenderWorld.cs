namespace Tidecall.Engine;

/// <summary>Everything of the 3D world that is switched on, and the global shader values.</summary>
public sealed class RenderWorld
{
    public RenderWorld()
    {
        var host = Host.Current;
        host.On(Phase.Particles, ParticleSystems.Step);
        host.On(Phase.Constraints, Constraints.Step);
        host.On(Phase.Constraints, Observers.Step);
        host.On(Phase.Cameras, AdvanceImpulses);
        host.On(Phase.Cameras, CameraBrains.Step);
    }

    public static RenderWorld Current => Host.Current.Get<RenderWorld>();

    public ShaderValues Globals { get; } = new();

    /// <summary>Reads an input axis by name for camera controls. A desktop has none of its own, so the default answers 0.</summary>
    public Func<string, float> ReadCameraAxis { get; set; } = PlatformAxis;

    /// <summary>Fetches what was drawn into a texture, laid out as <see cref="Texture.Pixels"/>. Null without a window.</summary>
    public Func<RenderTexture, byte[]>? ReadPixels { get; set; }

    public List<Camera> Cameras { get; } = [];

    public List<Volume> Volumes { get; } = [];

    /// <summary>The camera that draws into the window: of those without a target, the one switched on last.</summary>
    public Camera? MainCamera => Cameras.FindLast(static camera => camera.Target is null);

    /// <summary>The light and air of the sky that was switched on last.</summary>
    public Atmosphere? Atmosphere => Skies.Count > 0 ? Skies[^1].Atmosphere : null;

    internal List<Renderer> Renderers { get; } = [];

    internal List<BoxCollider> Colliders { get; } = [];

    internal List<Sky> Skies { get; } = [];

    internal List<VirtualCamera> VirtualCameras { get; } = [];

    internal List<Impulse> Impulses { get; } = [];

    internal StepList ParticleSystems { get; } = new();

    internal StepList Constraints { get; } = new();

    internal StepList CameraBrains { get; } = new();

    /// <summary>What looks at the finished poses of a frame: trails, target groups and trigger volumes.</summary>
    internal StepList Observers { get; } = new();

    public static float PlatformAxis(string name) => 0;

    private void AdvanceImpulses()
    {
        foreach (var impulse in Impulses)
            impulse.Advance(Clock.DeltaTime);
        Impulses.RemoveAll(static impulse => impulse.IsExpired);
    }
}
