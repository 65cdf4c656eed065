namespace Tidecall.Engine;

/// <summary>Keeps its object in the middle of its active targets, for cameras to follow or look at.</summary>
public sealed class CameraTargetGroup : Component, IStepped
{
    /// <summary>A fixed number of slots, which may be empty.</summary>
    public SceneObject?[] Targets { get; init; } = [];

    /// <summary>About how many seconds it lags behind them.</summary>
    public float Damping { get; init; }

    /// <summary>The half sizes of a group that its cameras see whole from their plain offsets; zero for no limit.</summary>
    public Vector3 Frame { get; init; }

    /// <summary>How far a target reaches from its position.</summary>
    public float Radius { get; init; }

    /// <summary>How many times farther its cameras stand back to see every target: 1 or more.</summary>
    public float Pullback { get; private set; } = 1;

    void IStepped.Step(float deltaTime)
    {
        Bounds? box = null;
        foreach (var target in Targets)
        {
            if (!target.Exists() || !target.ActiveInHierarchy)
                continue;

            var point = new Bounds(target.Position, new Vector3(Radius));
            box = box?.Including(point) ?? point;
        }

        if (box is not { } bounds)
            return;

        var needed = 1f;
        for (var axis = 0; axis < 3; axis++)
            needed = Frame[axis] > 0 ? MathF.Max(needed, bounds.Extents[axis] / Frame[axis]) : needed;

        var share = Damping > 0 ? 1 - MathF.Exp(-deltaTime / Damping) : 1;
        Object.Position = Vector3.Lerp(Object.Position, bounds.Center, share);
        Pullback = float.Lerp(Pullback, needed, share);
    }

    protected override void OnEnabled() => RenderWorld.Current.Observers.Add(this);

    protected override void OnDisabled() => RenderWorld.Current.Observers.Remove(this);
}
