namespace Tidecall.Engine;

/// <summary>A band along the way its object has just come. It starts at the object and ends at the oldest point.</summary>
public sealed class TrailRenderer : RibbonRenderer, IStepped
{
    private const int MaxPoints = 64;
    private const float MinStep = 0.1f;

    private readonly List<(Vector3 Position, float Born)> points = [];
    private float time;

    /// <summary>For how many seconds a point stays.</summary>
    public float Lifetime { get; init; } = 0.3f;

    public override void Draw(WorldDrawList list)
    {
        Span<Vector3> path = stackalloc Vector3[points.Count];
        for (var i = 0; i < path.Length; i++)
            path[i] = points[^(i + 1)].Position;
        DrawRibbon(list, path);
    }

    void IStepped.Step(float deltaTime)
    {
        time += deltaTime;
        while (points.Count > 0 && (points.Count == MaxPoints || time - points[0].Born > Lifetime))
            points.RemoveAt(0);

        var position = Object.Position;
        if (points.Count == 0 || Vector3.Distance(points[^1].Position, position) >= MinStep)
            points.Add((position, time));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        RenderWorld.Current.Observers.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RenderWorld.Current.Observers.Remove(this);
        points.Clear();
        time = 0;
    }
}
