namespace Tidecall.Engine;

/// <summary>A band through points that faces the camera: a rope, a ray, a bolt of lightning.</summary>
public sealed class LineRenderer : RibbonRenderer, IVerified
{
    private const int MaxPieces = 1000;

    private const float FlickersPerSecond = 18;

    /// <summary>The objects that it runs through, in order.</summary>
    public SceneObject[] Points { get; init; } = [];

    /// <summary>Into how many pieces the way between two points is cut.</summary>
    public int Pieces { get; init; } = 1;

    /// <summary>How far the cuts flicker off the straight way.</summary>
    [Authored]
    public float Jitter { get; set; }

    /// <summary>How far the middle between two points hangs down; below 0 it arches up.</summary>
    [Authored]
    public float Sag { get; set; }

    public void Verify()
    {
        InvalidDataException.ThrowIf(Pieces is < 1 or > MaxPieces);
        InvalidDataException.ThrowIf(Points.Length > MaxPieces / Pieces);
    }

    public override void Draw(WorldDrawList list)
    {
        if (Points.Length < 2)
            return;

        Span<Vector3> path = stackalloc Vector3[(Points.Length - 1) * Pieces + 1];
        var dice = new Dice(HashCode.Combine(Object.Id, (int)(Clock.Time * FlickersPerSecond)));
        for (var i = 0; i < path.Length - 1; i++)
        {
            var t = i % Pieces / (float)Pieces;
            path[i] = Vector3.Lerp(Points[i / Pieces].Position, Points[i / Pieces + 1].Position, t);
            if (t > 0)
                path[i] += dice.Direction() * Jitter - Vector3.UnitY * (Sag * 4 * t * (1 - t));
        }

        path[^1] = Points[^1].Position;
        DrawRibbon(list, path);
    }
}
