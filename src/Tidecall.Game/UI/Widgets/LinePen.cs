/*
 * Builds a stroke in two passes. Stroke first makes a separate quad for each segment and optional
 * cap, then walks them in order while Join shifts the corners where neighbours meet. Join relies
 * on Quad's corner order: 0 and 1 at the start, 2 and 3 at the end, with 1 and 2 on one side.
 */
namespace Tidecall.Game.UI;

/// <summary>Writes thick lines into a mesh: a quad for each segment and cap, and one for each bevel.</summary>
internal sealed class LinePen(UiMesh mesh, Sprite? sprite, float thickness, JoinType joins, bool hasCaps)
{
    private const float SmallestMiterAngle = MathF.PI / 12, SmallestBevelAngle = MathF.PI / 6;

    private readonly Vector4 uv = sprite?.Uv ?? new Vector4(0, 0, 1, 1);
    /// <summary>
    /// Borders as shares of the sprite's width: a width of 32 with borders of 8 gives 0.25 and
    /// 0.75. Without a sprite both are 0.5.
    /// </summary>
    private readonly float bodyStart = sprite?.Border.X / sprite?.Size.X ?? 0.5f, bodyEnd = 1 - sprite?.Border.Z / sprite?.Size.X ?? 0.5f;

    public void Stroke(IReadOnlyList<LineSegment> segments, bool joined)
    {
        if (segments.Count == 0)
            return;

        var quads = segments.Select(segment => Quad(segment.Start, segment.End, bodyStart, bodyEnd)).ToList();
        if (hasCaps)
        {
            var (first, last) = (segments[0], segments[^1]);
            quads.Insert(0, Quad(first.Start - Unit(first.End - first.Start) * thickness / 2, first.Start, 0, bodyStart));
            quads.Add(Quad(last.End, last.End + Unit(last.End - last.Start) * thickness / 2, bodyEnd, 1));
        }

        mesh.UsePicture(sprite?.Texture);
        for (var i = 0; i < quads.Count; i++)
        {
            // Has to precede AddQuad, because Join still moves this quad's end; its start was
            // settled one round earlier.
            if (joined && i + 1 < quads.Count)
                Join(quads[i], quads[i + 1]);
            mesh.AddQuad(quads[i][0], quads[i][1], quads[i][2], quads[i][3]);
        }
    }

    private static Vector2 Unit(Vector2 way) => way == Vector2.Zero ? way : Vector2.Normalize(way);

    private UiVertex[] Quad(Vector2 start, Vector2 end, float fromShare, float toShare)
    {
        var side = Unit(new Vector2(start.Y - end.Y, end.X - start.X)) * thickness / 2;
        var (left, right, white) = (float.Lerp(uv.X, uv.Z, fromShare), float.Lerp(uv.X, uv.Z, toShare), Color.White.Pack());
        return
        [
            new(start - side, new Vector2(left, uv.W), white), new(start + side, new Vector2(left, uv.Y), white),
            new(end + side, new Vector2(right, uv.Y), white), new(end - side, new Vector2(right, uv.W), white),
        ];
    }

    private void Join(UiVertex[] a, UiVertex[] b)
    {
        var (back, ahead) = (a[1].Position - a[2].Position, b[2].Position - b[1].Position);
        var (p, q) = (Unit(back), Unit(ahead));
        // Pi for a straight line, near 0 for a fold back. A way without length gives 0, which
        // makes reach infinite, so no corner moves.
        var angle = p == Vector2.Zero || q == Vector2.Zero ? 0 : MathF.Acos(Math.Clamp(Vector2.Dot(p, q), -1, 1));
        var sign = p.X * q.Y - p.Y * q.X >= 0 ? 1 : -1;
        // How far corners slide along their edges to meet: a right angle at thickness 4 gives 4 /
        // (2 * 1) = 2.
        var reach = thickness / (2 * MathF.Tan(angle / 2));
        var fits = reach < back.Length() / 2 && reach < ahead.Length() / 2;
        var isMiter = joins == JoinType.Miter && fits && angle > SmallestMiterAngle;
        var movesInnerCorner = fits && angle > SmallestBevelAngle;

        if (isMiter || (movesInnerCorner && sign < 0))
            b[1].Position = a[2].Position -= p * reach * sign;
        // For a bevel only the inner corner moves, and sign tells which side that is; a miter
        // moves both.
        if (isMiter || (movesInnerCorner && sign > 0))
            b[0].Position = a[3].Position += p * reach * sign;
        if (!isMiter)
            mesh.AddQuad(a[2], a[3], b[0], b[1]);
    }
}
