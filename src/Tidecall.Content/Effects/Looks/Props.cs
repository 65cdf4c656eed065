/*
 * Models the solid objects that effects show, built from simple shapes in code. Most methods list
 * their shapes for Solid, which puts them on a fresh rig and turns them into a prop without a
 * shadow; Dome needs another material and does this itself. The name given to a prop matters
 * beyond display, as clips find the part to move by it.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Effects;

/// <summary>The solid things that effects carry. What flies points ahead.</summary>
internal static class Props
{
    private static readonly Vector3 Steel = Hex(0x9FB4E8), Sea = Hex(0x2FC8F0);

    /// <summary>
    /// The origin is near the head and the shaft trails behind it. The blade is drawn upright in x
    /// and y, and Turn(90) tips its point forward along z.
    /// </summary>
    public static SceneObject Harpoon() => Solid("Harpoon", rig =>
    [
        rig.Rod(V(0, 0, -1.9f), V(0, 0, 0.1f), 0.075f).Tone(Wood),
        rig.Rod(V(0, 0, -0.25f), V(0, 0, 0.1f), 0.13f).Tone(Gold),
        rig.Plate(0.14f, 0.04f, new(0, 0.95f), new(0.42f, -0.15f), new(0, 0.1f), new(-0.42f, -0.15f)).Paint(Steel, White)
            .Turn(90).Glow(0.2f),
    ]);

    /// <summary>
    /// The pairs are radius and height, turned in five flat sides; the long end at 0.9 points ahead
    /// after the turn.
    /// </summary>
    public static SceneObject Icicle() =>
        Solid("Icicle", _ =>
            [ShapeMaker.Turned(5, (0, -0.7f), (0.3f, -0.4f), (0, 0.9f)).Paint(Hex(0x8FDBFF), White).Flat().Turn(90).Glow(0.3f)]);

    /// <summary>Stands on the end of its handle.</summary>
    public static SceneObject Hammer() => Solid("Hammer", rig =>
    [
        rig.Rod(V(0, 0, 0), V(0, 2.6f, 0), 0.14f).Tone(Wood),
        rig.Rod(V(-0.85f, 2.8f, 0), V(0.85f, 2.8f, 0), 0.68f, 10).Tone(Hex(0x3FBF6A)),
        .. Sides.Select(side => rig.Rod(V(side * 0.7f, 2.8f, 0), V(side, 2.8f, 0), 0.76f, 10).Tone(Gold).Wet(0.5f)),
    ]);

    /// <summary>
    /// Each layer is its height, colour and thickness. The lowest spans -0.38 to -0.14, where the
    /// next begins. All get the same turn after their move, so the stack tilts as one.
    /// </summary>
    public static SceneObject Sandwich() => Solid("Snack", rig =>
    [
        .. new[] { (-0.26f, Hex(0xF2B866), 0.24f), (-0.07f, Coral, 0.14f), (0.06f, Hex(0x6CD04A), 0.12f), (0.26f, Hex(0xFFD590), 0.24f) }
            .Select(layer => rig.Box(1.3f, layer.Item3, 1, 0.05f).Move(0, layer.Item1, 0).Turn(-20, 25, 10).Tone(layer.Item2)),
    ]);

    /// <summary>
    /// Has the same name as the Sandwich, so one clip path fits both.
    /// </summary>
    public static SceneObject Fish() => Solid("Snack", rig =>
    [
        rig.Ball(0.8f, 0.42f, 0.2f, 3).Tone(Hex(0xFF9A4A)),
        rig.Plate(0.12f, 0.03f, new(0.6f, 0), new(1.25f, 0.45f), new(1.25f, -0.45f)).Tone(Coral),
        rig.Ball(0.1f).Move(-0.45f, 0.1f, -0.16f).Paint(Dark),
    ]);

    /// <summary>
    /// Each puff is x, y and radius. Auras.Rain scales this prop by the name Cloud.
    /// </summary>
    public static SceneObject Cloud() => Solid("Cloud", rig =>
        new[] { (0f, 0.2f, 0.85f), (-0.9f, 0, 0.62f), (0.9f, 0, 0.66f), (-1.45f, -0.15f, 0.38f), (1.5f, -0.15f, 0.36f) }
            .Select(puff => rig.Ball(puff.Item3, 2).Move(puff.Item1, puff.Item2, 0).Paint(Hex(0x5A5690), Hex(0xB9B4E6)).Smooth()));

    public static SceneObject Bulb() => Solid("Bulb", rig =>
        [rig.Ball(0.42f, 3).Move(0, 0.3f, 0).Paint(Lamp, Cream).Glow(0.7f), rig.Rod(V(0, -0.3f, 0), V(0, 0, 0), 0.2f).Tone(Steel)]);

    /// <summary>
    /// The outline runs from the centre of the underside, out to the rim at 1.45 and back to the
    /// centre at the top, which closes the shape.
    /// </summary>
    public static SceneObject Lid() => Solid("Lid", rig =>
        [rig.Lathe(14, (0, -0.1f), (1.4f, -0.1f), (1.45f, 0.08f), (0.4f, 0.6f), (0, 0.65f)).Tone(Navy), rig.Ring(1.42f, 0.1f).Tone(Gold)]);

    /// <summary>One half of a claw, which curls up from the origin on this side.</summary>
    public static SceneObject Pincer(int side) => Solid(side < 0 ? "Left" : "Right", rig =>
    [
        rig.Tube([V(0.9f, -1, 0), V(2.1f, 1.2f, 0), V(1.8f, 3.2f, 0), V(0.1f, 4.4f, 0)], [0.9f, 0.85f, 0.55f, 0], 8, 9).OnSide(side)
            .Paint(point => Mix(Sea, White, point.Y / 3.4f - 0.25f)).Wet(0.8f).Glow(0.2f).Ink(0.6f),
    ]);

    /// <summary>A breaker as wide as the fleet, which curls toward it.</summary>
    public static SceneObject Breaker() => Solid("Breaker", rig =>
    {
        // The wave in profile, from its foot at z = 3 over the crest to the lip at z = -1.3.
        Vector3[] curl = [V(0, -0.4f, 3), V(0, 0.9f, 1.4f), V(0, 2.2f, 0.3f), V(0, 2.5f, -0.7f), V(0, 1.9f, -1.3f)];
        // Makes the wave high in the middle and low at both ends, with a ripple of a tenth. The
        // floor of 0.02 keeps the root valid when rounding makes the sine slightly negative at u =
        // 1.
        float Height(float u) => MathF.Sqrt(MathF.Max(0.02f, MathF.Sin(u * MathF.PI))) * (1 + 0.1f * MathF.Sin(u * 25));
        // Here u runs across the wave, from x = -10 to 10, and v along the curl. The square term
        // sets both ends 2 units back, so the middle leads.
        Vector3 Place(float u, float v) => Along(curl, v) * V(1, Height(u), 1) + V((u - 0.5f) * 20, 0, MathF.Pow(u - 0.5f, 2) * 8);
        // The sheet is the water; the balls are foam set near the lip at v = 0.88. Their radii
        // repeat as 0.5, 0.77, 0.68 and 0.59, which looks uneven without any randomness.
        return
        [
            rig.Sheet(20, 6, Place, 0.3f).Paint(point => Mix(Hex(0x1390E0), Hex(0x6CF5E8), point.Y / 2.2f)).Smooth()
                .Wet(0.6f).Ink(0).Lit(0.3f),
            .. Enumerable.Range(0, 24).Select(index => rig.Ball(0.5f + index * 7 % 4 * 0.09f, 1).Move(Place((index + 0.5f) / 24, 0.88f))
                .Paint(Hex(0xC8F6FF), White).Smooth().Ink(0).Lit(0.2f).Glow(0.15f)),
        ];
    });

    /// <summary>A see-through ball around a sailor.</summary>
    public static SceneObject Dome(Color color)
    {
        var rig = new Rig(Fineness.CloseUp);
        rig.Put(rig.Ball(1.9f, 4).Paint(color.ToVector3()).Smooth().Ink(0));
        // Unlit with a rim, unlike the props from Solid. Auras grows it by the name Dome.
        return rig.ToProp(
            "Dome", material: new Material { Shader = Shaders.Unlit, Values = { [Shaders.Rim] = 1f, [Shaders.Light] = 0.2f } });
    }

    /// <summary>
    /// Turns off the shadow pass, so that passing effects cast no shadows on the scene.
    /// </summary>
    private static SceneObject Solid(string name, Func<Rig, IEnumerable<Shape>> shapes)
    {
        var rig = new Rig(Fineness.CloseUp);
        return rig.Put(shapes(rig)).ToProp(name, material: new Material { DisabledPasses = [Shaders.ShadowPass] });
    }
}
