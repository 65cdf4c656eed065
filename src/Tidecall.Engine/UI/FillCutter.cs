namespace Tidecall.Engine;

/// <summary>Adds upright quads to a mesh, leaving out what a partly filled image doesn't show.</summary>
internal readonly struct FillCutter(UiMesh mesh, Rect area, ImageFill fill, float amount)
{
    private const int MostCorners = 8;

    public void Add(Vector2 min, Vector2 max, Vector4 uv)
    {
        if (max.X <= min.X || max.Y <= min.Y)
            return;

        if (amount >= 1)
        {
            mesh.AddQuad(min, max, uv, Color.White);
            return;
        }

        var quad = new Rect(min, max - min);
        if (fill is ImageFill.Clockwise or ImageFill.CounterClockwise)
        {
            // Only a sector of up to half a turn is convex.
            AddSector(quad, uv, 0, Math.Min(amount, 0.5f));
            if (amount > 0.5f)
                AddSector(quad, uv, 0.5f, amount);
            return;
        }

        var growth = fill switch
        {
            ImageFill.FromLeft => Vector2.UnitX,
            ImageFill.FromRight => -Vector2.UnitX,
            ImageFill.FromBottom => Vector2.UnitY,
            _ => -Vector2.UnitY,
        };
        AddBehind(quad, uv, area.Center + growth * area.Size * (amount - 0.5f), [growth]);
    }

    private void AddSector(Rect quad, Vector4 uv, float from, float to) =>
        AddBehind(quad, uv, area.Center, [-Heading(from), Heading(to)]);

    /// <summary>The direction in which the sweeping edge moves after so much of a turn.</summary>
    private Vector2 Heading(float turn)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        return new Vector2(fill == ImageFill.Clockwise ? cos : -cos, -sin);
    }

    /// <summary>Adds the part of the quad that lies behind all the lines through a point, each given by its normal.</summary>
    private void AddBehind(Rect quad, Vector4 uv, Vector2 point, ReadOnlySpan<Vector2> normals)
    {
        Span<Vector2> corners = stackalloc Vector2[MostCorners];
        Span<Vector2> kept = stackalloc Vector2[MostCorners];
        (corners[0], corners[1], corners[2], corners[3]) = (quad.Min, new(quad.Min.X, quad.Max.Y), quad.Max, new(quad.Max.X, quad.Min.Y));
        var count = 4;
        foreach (var normal in normals)
        {
            var keptCount = 0;
            for (var i = 0; i < count; i++)
            {
                Vector2 a = corners[i], b = corners[(i + 1) % count];
                float beyondA = Vector2.Dot(a - point, normal), beyondB = Vector2.Dot(b - point, normal);
                if (beyondA <= 0)
                    kept[keptCount++] = a;
                if (beyondA * beyondB < 0)
                    kept[keptCount++] = Vector2.Lerp(a, b, beyondA / (beyondA - beyondB));
            }

            kept.CopyTo(corners);
            count = keptCount;
        }

        for (var i = 1; i < count - 1; i += 2)
            mesh.AddQuad(Vertex(corners[0]), Vertex(corners[i]), Vertex(corners[i + 1]), Vertex(corners[Math.Min(i + 2, count - 1)]));

        UiVertex Vertex(Vector2 position)
        {
            var share = (position - quad.Min) / quad.Size;
            return new UiVertex(position, new Vector2(float.Lerp(uv.X, uv.Z, share.X), float.Lerp(uv.W, uv.Y, share.Y)), uint.MaxValue);
        }
    }
}
