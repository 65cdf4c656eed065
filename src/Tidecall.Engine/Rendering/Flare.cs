namespace Tidecall.Engine;

/// <summary>One picture of the effect atlas at its object's place: the halo of a lamp, a ring on the water, a beam.</summary>
public sealed class Flare : Renderer
{
    public EffectShape Shape { get; init; }

    public Facing Facing { get; init; }

    /// <summary>Half its width, scaled with the object.</summary>
    [Authored]
    public float Size { get; set; } = 1;

    /// <summary>With <see cref="Facing.Along"/>: how far it reaches ahead of the object.</summary>
    [Authored]
    public float Length { get; set; } = 1;

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>0 covers what lies behind, 1 only adds light.</summary>
    public float Light { get; init; } = 1;

    public override Bounds Bounds => new(Object.Position, new Vector3(Size * Object.LocalToWorld.X.Length()));

    public override void Draw(WorldDrawList list)
    {
        var world = Object.LocalToWorld;
        var (at, size) = (world.Translation, Size * world.X.Length());
        var reach = Facing == Facing.Along ? world.Z.AsVector3() * Length : default;
        if (!list.View.Sees(at, size * 1.5f + reach.Length()))
            return;

        var paint = QuadVertex.Paint(Color.WithAlpha(Color.A * (1 - list.HazeAt(at))), Light);
        if (Facing == Facing.Along)
        {
            var side = list.View.Across(at, reach) * size;
            list.AddRibbon(Shape, new RibbonEnd(at, side * 0.12f, paint, 0), new RibbonEnd(at + reach, side, paint, 1));
            return;
        }

        var (right, up) = list.View.Axes(Facing, world);
        list.AddEffect(Shape, at, right * size, up * size, paint);
    }
}
