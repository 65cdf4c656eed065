/*
 * Draws a sprite as one quad: its half size is scaled by the lengths of the object's world axes,
 * then laid along the axes that Facing selects.
 */
namespace Tidecall.Engine;

/// <summary>A sprite in the 3D world, centred on its object.</summary>
public sealed class SpriteRenderer : Renderer
{
    [Authored]
    public Sprite? Sprite { get; set; }

    [Authored]
    public Color Color { get; set; } = Color.White;

    /// <summary>In metres, scaled with the object.</summary>
    [Authored]
    public Vector2 Size { get; set; } = Vector2.One;

    public Facing Facing { get; init; } = Facing.Object;

    public override Bounds Bounds => new Bounds(Vector3.Zero, new Vector3(Size / 2, 0)).Transformed(Object.LocalToWorld);

    public override void Draw(WorldDrawList list)
    {
        if (Sprite is null || Color.A <= 0)
            return;

        var world = Object.LocalToWorld;
        var half = Size / 2 * new Vector2(world.X.Length(), world.Y.Length());
        // Widens the quad by the margin on both sides: size 100 with margin 10 gives a factor of
        // 1.2.
        if (Sprite.Margin > 0)
            half *= (Sprite.Size + new Vector2(2 * Sprite.Margin)) / Sprite.Size;

        var (right, up) = list.View.Axes(Facing, world);
        // Must precede the quad, because it starts the new run at the current picture count.
        list.UsePicture(Sprite.Texture, this, Material.TransparentQueue);
        list.Pictures.Add(world.Translation, right * half.X, up * half.Y, Sprite.Uv, QuadVertex.Paint(Color, 0));
    }
}
