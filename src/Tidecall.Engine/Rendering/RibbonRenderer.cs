namespace Tidecall.Engine;

/// <summary>The look that lines and trails share.</summary>
public abstract class RibbonRenderer : Renderer
{
    public EffectShape Shape { get; init; } = EffectShape.Band;

    [Authored]
    public float Width { get; set; } = 0.2f;

    /// <summary>What the width is multiplied by from the start (0) to the end (1).</summary>
    public Curve? Widths { get; init; }

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>What the colour is multiplied by from the start (0) to the end (1).</summary>
    public Gradient? Colors { get; init; }

    /// <summary>0 covers what lies behind, 1 only adds light.</summary>
    public float Light { get; init; } = 0.5f;

    protected void DrawRibbon(WorldDrawList list, ReadOnlySpan<Vector3> path)
    {
        if (path.Length < 2)
            return;

        var previous = EndAt(list.View, path, 0);
        for (var i = 1; i < path.Length; i++)
        {
            var next = EndAt(list.View, path, i);
            list.AddRibbon(Shape, previous, next);
            previous = next;
        }
    }

    private RibbonEnd EndAt(in CameraView view, ReadOnlySpan<Vector3> path, int index)
    {
        var t = index / (float)(path.Length - 1);
        var way = path[Math.Min(index + 1, path.Length - 1)] - path[Math.Max(index - 1, 0)];
        var side = view.Across(path[index], way) * (Width / 2 * (Widths?.Evaluate(t) ?? 1));
        return new RibbonEnd(path[index], side, QuadVertex.Paint(Color * (Colors?.Evaluate(t) ?? Color.White), Light), t);
    }
}
