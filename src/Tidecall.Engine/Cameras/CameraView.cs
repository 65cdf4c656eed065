namespace Tidecall.Engine;

/// <summary>A camera's sight of the world at one moment.</summary>
public readonly struct CameraView
{
    /// <summary>So far from the camera the world is flat; beyond, it curves away.</summary>
    public const float FlatRange = 20;

    /// <param name="spread">Half the picture's width and height at a distance of 1.</param>
    public CameraView(Vector3 position, Quaternion rotation, Vector2 spread, float near, float far, float curvature)
    {
        (Position, Spread, Near, Far, Curvature) = (position, spread, near, far, curvature);
        Right = Vector3.Transform(Vector3.UnitX, rotation);
        Up = Vector3.Transform(Vector3.UnitY, rotation);
        Forward = Vector3.Transform(Vector3.UnitZ, rotation);
    }

    public Vector3 Position { get; }

    public Vector3 Right { get; }

    public Vector3 Up { get; }

    public Vector3 Forward { get; }

    public Vector2 Spread { get; }

    public float Near { get; }

    public float Far { get; }

    public float Curvature { get; }

    /// <summary>From the world to the graphics card's clip space. Here, and only here, the left-handed world is mirrored.</summary>
    public Matrix4x4 ViewProjection => Matrix4x4.CreateLookToLeftHanded(Position, Forward, Up) * new Matrix4x4(
        1 / Spread.X, 0, 0, 0,
        0, 1 / Spread.Y, 0, 0,
        0, 0, (Far + Near) / (Far - Near), 1,
        0, 0, -2 * Far * Near / (Far - Near), 0);

    /// <summary>How far the curve of the world lowers a point.</summary>
    public float SinkAt(Vector3 point)
    {
        var beyond = MathF.Max(0, new Vector2(point.X - Position.X, point.Z - Position.Z).Length() - FlatRange);
        return Curvature * beyond * beyond;
    }

    public float DepthOf(Vector3 point) => Vector3.Dot(Seen(point), Forward);

    /// <summary>From (0, 0) at the picture's lower left to (1, 1); z is the depth, negative behind the camera.</summary>
    public Vector3 ToViewport(Vector3 point)
    {
        var seen = Seen(point);
        var depth = Vector3.Dot(seen, Forward);
        var flat = new Vector2(Vector3.Dot(seen, Right), Vector3.Dot(seen, Up)) / (Spread * depth);
        return new Vector3(depth == 0 ? Vector2.Zero : (flat + Vector2.One) / 2, depth);
    }

    /// <summary>Whether any of a ball lies between the picture's sides.</summary>
    public bool Sees(Vector3 center, float radius)
    {
        var seen = Seen(center);
        var depth = Vector3.Dot(seen, Forward);
        var reach = Spread * depth + Vector2.SquareRoot(Vector2.One + Spread * Spread) * radius;
        return depth > -radius && MathF.Abs(Vector3.Dot(seen, Right)) <= reach.X && MathF.Abs(Vector3.Dot(seen, Up)) <= reach.Y;
    }

    /// <summary>The direction that is square both to a way and to the line of sight.</summary>
    public Vector3 Across(Vector3 point, Vector3 way)
    {
        var across = Vector3.Cross(way, point - Position);
        return across.LengthSquared() > 1e-12f ? Vector3.Normalize(across) : Right;
    }

    public (Vector3 Right, Vector3 Up) Axes(Facing facing, in Matrix4x4 owner) => facing switch
    {
        Facing.Flat => (Vector3.UnitX, Vector3.UnitZ),
        Facing.Object => (Vector3.Normalize(owner.X.AsVector3()), Vector3.Normalize(owner.Y.AsVector3())),
        _ => (Right, Up),
    };

    private Vector3 Seen(Vector3 point) => point - Position - Vector3.UnitY * SinkAt(point);
}
