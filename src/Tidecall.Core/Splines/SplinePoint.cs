namespace Tidecall.Core;

/// <summary>How the two handles of an anchor follow each other.</summary>
public enum BezierControlPointMode { Free, Aligned, Mirrored }

/// <summary>Whatever has a space of its own inside the world.</summary>
public interface IPointSpace
{
    Vector3 PointToWorld(Vector3 local);
}

public sealed class SplinePoint : IData
{
    private const float LeastRadius = 0.001f;

    public SplinePoint()
    {
    }

    public SplinePoint(Vector3 position) => Position = position;

    public SplinePoint(Vector3 position, float size) => (Position, Radius, Scale) = (position, size, Vector3.Zero);

    [Authored]
    public Vector3 Position { get; set; }

    [Authored]
    public float Radius { get; set => field = value > 0 ? value : LeastRadius; } = 0.1f;

    [Authored]
    public Vector3 Scale { get; set; } = Vector3.One;
}
