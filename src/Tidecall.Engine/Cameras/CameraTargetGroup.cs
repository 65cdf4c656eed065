namespace Tidecall.Engine;

/// <summary>Keeps its object in the middle of its active targets, for cameras to follow or look at.</summary>
public sealed class CameraTargetGroup : Component, IStepped
{
    /// <summary>A fixed number of slots, which may be empty.</summary>
    public SceneObject?[] Targets { get; init; } = [];

    /// <summary>About how many seconds it lags behind them.</summary>
    public float Damping { get; init; }

    /// <summary>How much of their way from the origin it goes along each axis.</summary>
    public Vector3 Share { get; init; } = Vector3.One;

    void IStepped.Step(float deltaTime)
    {
        Bounds? box = null;
        foreach (var target in Targets)
        {
            if (!target.Exists() || !target.ActiveInHierarchy)
                continue;

            var point = new Bounds(target.Position, Vector3.Zero);
            box = box?.Including(point) ?? point;
        }

        if (box is { Center: var center })
            Object.Position = Vector3.Lerp(Object.Position, center * Share, Damping > 0 ? 1 - MathF.Exp(-deltaTime / Damping) : 1);
    }

    protected override void OnEnabled() => RenderWorld.Current.Observers.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Observers.Remove(this);
}
