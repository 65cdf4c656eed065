using System.Buffers;

namespace Tidecall.Engine;

/// <summary>A band along the way its object has just come. It starts at the object and ends at the oldest point.</summary>
public sealed class TrailRenderer : RibbonRenderer, IStepped
{
    private const int MaxPoints = 64;
    private const float MinStep = 0.1f;

    // Borrowed while it is switched on, because every battle makes its shots anew.
    private (Vector3 Position, float Born)[] points = [];
    private int count;
    private float time;

    /// <summary>For how many seconds a point stays.</summary>
    public float Lifetime { get; init; } = 0.3f;

    public override void Draw(WorldDrawList list)
    {
        Span<Vector3> path = stackalloc Vector3[count];
        for (var i = 0; i < path.Length; i++)
            path[i] = points[count - 1 - i].Position;
        DrawRibbon(list, path);
    }

    void IStepped.Step(float deltaTime)
    {
        time += deltaTime;
        while (count > 0 && (count == MaxPoints || time - points[0].Born > Lifetime))
            Array.Copy(points, 1, points, 0, --count);

        var position = Object.Position;
        if (count == 0 || Vector3.Distance(points[count - 1].Position, position) >= MinStep)
            points[count++] = (position, time);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        points = ArrayPool<(Vector3, float)>.Shared.Rent(MaxPoints);
        RenderWorld.Current.Observers.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        RenderWorld.Current.Observers.Remove(this);
        ArrayPool<(Vector3, float)>.Shared.Return(points);
        (points, count, time) = ([], 0, 0);
    }
}
