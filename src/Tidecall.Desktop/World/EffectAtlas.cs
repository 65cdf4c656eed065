/*
 * Computes a texture of 512 by 512 texels that holds sixteen pictures in a grid of four by four.
 * For each texel, Load finds the cell and the place within it, then asks BrightnessOf for the
 * colour and CoverOf for the alpha. Shapes are built from soft edges: a product keeps what lies
 * inside all of them, and Max joins pieces. The formula runs on several threads at once, so it
 * must not touch shared state.
 */
using static System.MathF;
using static Tidecall.Desktop.FormulaTexture;

namespace Tidecall.Desktop;

/// <summary>A picture for each <see cref="EffectShape"/>. Red is its brightness, alpha its shape.</summary>
internal static class EffectAtlas
{
    public static uint Load() => FormulaTexture.Load(512, repeats: false, at =>
    {
        // The point (0.6, 0.3) becomes (2.4, 1.2): column 2 of row 1, so shape 6, at x -0.2 and y
        // -0.6. The numeric values of the shapes thus fix their cells.
        at *= 4;
        var shape = (EffectShape)((int)at.Y * 4 + (int)at.X);
        var (x, y) = (at.X % 1 * 2 - 1, at.Y % 1 * 2 - 1);
        var brightness = BrightnessOf(shape, x, y);
        return new Color(brightness, brightness, brightness, CoverOf(shape, x, y));
    });

    // x and y run from -1 to 1, y downward.
    private static float CoverOf(EffectShape shape, float x, float y)
    {
        // Step with its larger bound first falls from 1 to 0 as the value grows: a Drop is solid
        // up to radius 0.80, half clear at 0.85 and gone at 0.90.
        var (radius, angle) = (Length(x, y), Atan2(y, x));
        return shape switch
        {
            EffectShape.Halo => Pow(Max(0, 1 - radius), 2.2f),
            EffectShape.Drop => Step(0.90f, 0.80f, radius),
            EffectShape.Ring => Step(0.96f, 0.86f, radius) * Step(0.66f, 0.80f, radius),
            EffectShape.Star => Max(Step(1.00f, 0.90f, Sqrt(Abs(x)) + Sqrt(Abs(y))), 0.30f * Pow(Max(0, 1 - radius * 1.3f), 2)),
            EffectShape.Streak => Pow(Step(1, 0.2f, Abs(x)) * Step(0.95f, 0, Abs(y)), 2),
            EffectShape.Puff => Step(0.72f, 0.62f, radius - 0.12f * Sin(angle * 5) - 0.05f * Sin(angle * 3 + 1)),
            EffectShape.Cross => Max(Box(x, y, 0.26f, 0.78f), Box(x, y, 0.78f, 0.26f)),
            EffectShape.Bubble => Max(
                Step(0.92f, 0.84f, radius) * (0.25f + 0.75f * Step(0.6f, 0.84f, radius)), Step(0.20f, 0.12f, Length(x + 0.35f, y + 0.35f))),
            EffectShape.Beam => Step(1, 0, Abs(x)) * Step(1, -0.9f, y),
            EffectShape.Slash =>
                Step(1.30f, 1.22f, Length(x, y + 0.55f)) * Step(0.85f, 1.22f, Length(x, y + 0.55f)) * Step(0.98f, 0.55f, Abs(x)),
            EffectShape.Note => Max(
                Step(0.42f, 0.35f, Length((x + 0.25f) * 0.85f, y - 0.48f + x * 0.25f)),
                Max(Box(x - 0.1f, y + 0.18f, 0.1f, 0.66f), Box(x - 0.35f, y + 0.62f - x * 0.55f, 0.32f, 0.17f))),
            EffectShape.Snowflake => Snowflake(radius, angle),
            EffectShape.Shard => Step(0.94f, 0.86f, Abs(x) * 1.9f + Abs(y)),
            EffectShape.Spiral => Step(0.05f, 0.4f, Sin(radius * 15 - angle)) * Step(0.92f, 0.78f, radius),
            EffectShape.Band => Step(0.95f, 0.15f, Abs(x)),
            _ => Step(0.95f, 0.75f, Abs(x)),
        };
    }

    /// <summary>
    /// Shading stays subtle and leaves the outline to the alpha. As y points down, a Puff is
    /// brightest at its top, 1 above y -0.2 and 0.86 below 0.25.
    /// </summary>
    private static float BrightnessOf(EffectShape shape, float x, float y) => shape switch
    {
        EffectShape.Drop => 0.90f + 0.10f * Step(0.62f, 0.50f, Length(x + 0.12f, y + 0.16f)),
        EffectShape.Puff => 0.86f + 0.14f * Step(0.25f, -0.2f, y),
        EffectShape.Shard => 0.78f + 0.22f * Step(0.04f, -0.04f, x),
        EffectShape.Rope => 0.65f + 0.35f * Step(0.8f, 0.2f, Abs(x)),
        _ => 1,
    };

    private static float Snowflake(float radius, float angle)
    {
        // The remainder folds six arms into one, and Abs folds that arm in half: 70 and 50 degrees
        // both become 10.
        var (across, along) = SinCos(Abs(IEEERemainder(angle, PI / 3)));
        (across, along) = (across * radius, along * radius);
        // The second box is a twig that leaves the arm at 0.48 and slants outward. The folding
        // repeats it on both sides of all six arms.
        return Max(Box(across, along, 0.08f, 0.88f), Box(along - 0.48f - across * 0.8f, across, 0.08f, 0.26f));
    }

    /// <summary>
    /// The edge is 0.08 wide and centred on the given size, so the box is half clear there and ends
    /// 0.04 further out.
    /// </summary>
    private static float Box(float x, float y, float halfWidth, float halfHeight) =>
        Step(0.04f, -0.04f, Abs(x) - halfWidth) * Step(0.04f, -0.04f, Abs(y) - halfHeight);

    private static float Length(float x, float y) => Sqrt(x * x + y * y);
}
