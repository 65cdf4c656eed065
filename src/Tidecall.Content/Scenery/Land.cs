/*
 * Supplies the building blocks from which the pieces of a sea are put together: ground, rocks,
 * plants, lamps, a boat and a lighthouse. The methods that return a Shape only make it, standing
 * at the origin unless they take a place, and the caller moves it and passes it to Put; those that
 * return nothing put their shapes themselves. Looks that vary come from a seed, so the same
 * arguments give the same piece. Colours that depend on height are painted before a shape is
 * moved, because they count from its own origin.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>One piece of scenery under construction, with the ground, rocks and plants that all seas share.</summary>
internal class Land(Fineness fineness) : Rig(fineness)
{
    /// <summary>The heights over the water at which a lighthouse stands and has its lamp.</summary>
    public const float TowerFoot = 2, TowerLamp = TowerFoot + 6.57f;

    protected static readonly Vector3 Sand = Hex(0xFFE3A6), WetSand = Hex(0xE8B878), Grass = Hex(0x4CCB5F), LightGrass = Hex(0xB4EF62);
    protected static readonly Vector3 Rock = Hex(0xC3B2DC), DarkRock = Hex(0x6A5BA6), Stone = Hex(0xF2DFC0), Iron = Hex(0x4A3B63);
    protected static readonly Vector3 Snow = Hex(0xFFF8FF), Slate = Hex(0x3A4E96);

    /// <summary>Where the piece has a warm light, which gets a halo.</summary>
    public List<Vector3> Lights { get; } = [];

    /// <summary>1 for every other band of this height.</summary>
    protected static bool IsOddBand(float height, float band) => (int)MathF.Floor(height / band + 100) % 2 == 1;

    /// <summary>
    /// Here u runs around the mound and v from its rim to its peak. The rim lies 0.7 under the
    /// origin, so that no edge shows at the ground line.
    /// </summary>
    protected Shape Mound(float radiusX, float height, float radiusZ, int seed, float rough = 0.5f) =>
        Grid(Fine(22, 13), Fine(7, 4), true, (u, v) =>
    {
        var around = Toward(u * 360);
        // The noise is read at a point on a circle, so the outline meets itself where u goes from
        // 1 back to 0; the seed shifts that circle to other noise. The cosine draws the reach in
        // from full at the rim to nothing at the peak.
        var reach = (1 + rough * 0.35f * Noise(around * 1.3f + V(seed * 3.1f, 0, 0))) * MathF.Cos(v * MathF.PI / 2);
        // At v = 0 this gives -0.7 and at v = 1 the full height. The Max keeps Pow from a negative
        // base, which would give NaN.
        var y = -0.7f + (height + 0.7f) * MathF.Pow(MathF.Max(0, MathF.Sin(v * MathF.PI / 2)), 1.25f);
        return V(around.X * radiusX * reach, y, around.Z * radiusZ * reach);
    });

    /// <summary>
    /// The wet edge ends at 0.18 whatever the height of the beach, as it belongs to the water line
    /// and not to the slope.
    /// </summary>
    protected Shape Beach(float radiusX, float height, float radiusZ, int seed) =>
        Mound(radiusX, height, radiusZ, seed).Paint(at => at.Y < 0.18f ? WetSand : Mix(Sand * 0.96f, Sand * 1.03f, at.Y));

    /// <summary>
    /// The mix is 0 at half the height and 1 at the top, so the light grass lies on the upper half.
    /// </summary>
    protected Shape Meadow(float radiusX, float height, float radiusZ, int seed) =>
        Mound(radiusX, height, radiusZ, seed, rough: 0.8f).Paint(at => Mix(Grass * 0.85f, LightGrass, at.Y / height * 2 - 1));

    /// <summary>
    /// Roughness follows the smallest radius, so that a flat boulder keeps its shape. The underside
    /// is levelled after roughening: with y = 2 nothing lies below -1. Without a paint, the lifted
    /// product is null too and both rock colours take over; a top colour covers only faces that
    /// look well upwards.
    /// </summary>
    protected Shape Boulder(float x, float y, float z, int seed, Vector3? paint = null, Vector3? top = null) => Ball(x, y, z)
        .Rough(0.3f * MathF.Min(x, MathF.Min(y, z)), 1.6f / MathF.Max(x, z), seed)
        .Map(at => at with { Y = MathF.Max(at.Y, -y / 2) })
        .Flat()
        .PaintFaces((at, normal) => top is { } cover && normal.Y > 0.66f
            ? cover * (0.9f + 0.12f * normal.Y)
            : Mix(paint * 0.65f ?? DarkRock, paint ?? Rock, 0.25f + at.Y / y * 0.5f + normal.X * 0.12f));

    /// <summary>One layer of a cliff, standing on the origin: warm on top, dark under.</summary>
    protected Shape Ledge(float radius, float height, int seed) =>
        Lathe(9, (radius * 0.92f, 0), (radius * 1.04f, height * 0.25f), (radius, height * 0.8f), (radius * 0.86f, height), (0, height))
            .Map(at => at + at with { Y = 0 } * 0.16f * Noise(V(at.X / radius * 1.7f, seed * 3.7f, at.Z / radius * 1.7f)))
            .Smooth(28)
            .PaintFaces((at, normal) =>
                normal.Y > 0.45f ? Hex(0xE6D3EA) : Mix(DarkRock, Rock, at.Y / height * 0.75f + 0.12f + seed % 2 * 0.14f));

    protected Shape Turf(float radius, int seed) =>
        Lathe(11, (radius * 0.8f, -0.45f), (radius * 1.02f, -0.1f), (radius * 0.92f, 0.3f), (radius * 0.5f, 0.5f), (0, 0.55f))
            .Rough(0.16f, 1.3f, seed).Paint(Grass * 0.85f, LightGrass).Smooth(50);

    protected Shape Bush(Vector3 at, int seed) =>
        Ball(0.55f, 0.45f, 0.55f, 2).Rough(0.12f, 2, seed).Flat().Move(at).Paint(Hex(0x2FA45C), Hex(0x8CE45E));

    /// <summary>
    /// Both feet end at -1, under the origin, and the tube is thinnest near the crown. The points
    /// and the radii belong together in pairs.
    /// </summary>
    protected Shape Span(float rough) => Tube(
        [V(-4.2f, -1, 0), V(-3.9f, 3.2f, 0.2f), V(-1.6f, 6.6f, 0), V(1.8f, 6.3f, 0.3f), V(3.9f, 3.2f, 0), V(4.3f, -1, 0.2f)],
        [1.9f, 1.45f, 1.1f, 1.2f, 1.5f, 2.1f], 10, 18).Rough(rough, 0.7f, 3).Flat();

    /// <summary>
    /// The lean is the distance by which the crown stands off the foot, not an angle. The trunk
    /// covers 15% of it by 40% of the height and 55% by 75%, which bends it most near the top.
    /// </summary>
    protected void Palm(Vector3 foot, float height, float lean, float heading, int seed)
    {
        var (random, away) = (new Random(seed), Toward(heading) * lean);
        var top = foot + away + V(0, height, 0);
        Vector3[] trunk =
            [foot - V(0, 0.3f, 0), foot + away * 0.15f + V(0, height * 0.4f, 0), foot + away * 0.55f + V(0, height * 0.75f, 0), top];
        Put(Tube(trunk, [0.36f, 0.25f, 0.2f, 0.17f], 7, 9).PaintFaces((at, _) => Hex(0xB77745) * (IsOddBand(at.Y, 0.45f) ? 1.12f : 0.86f)));
        // Leaves start 51.4 degrees apart and turn by less than 22 more, so neighbours keep at
        // least 29 degrees between them.
        for (var leaf = 0; leaf < 7; leaf++)
        {
            var (length, drop) = (2.4f + random.NextSingle() * 0.7f, 1.7f + random.NextSingle() * 1.2f);
            // Painted while its base is still at the origin, since the colour goes by the distance
            // from there; turning and moving follow.
            Put(Sheet(2, 6, (u, v) =>
                {
                    // Half the width of the leaf: 0.24 at the base, 0.59 a third of the way along
                    // and 0.04 from about three quarters on, where the Min stops the sine.
                    var width = MathF.Sin(MathF.Min(1, v * 1.15f + 0.12f) * MathF.PI) * 0.55f + 0.04f;
                    // The leaf rises first and then falls: with a drop of 2 its tip ends 0.9 under
                    // the crown. The last term of the height folds both edges down from the
                    // midrib.
                    return V((u - 0.5f) * 2 * width, 1.1f * v - drop * v * v - MathF.Abs(u - 0.5f) * width * 0.75f, v * length);
                }, 0.045f)
                .Smooth(18).Paint(at => Mix(Hex(0x1F9A5C), LightGrass, at.Length() / length * 1.05f - 0.1f)).Windy(0.3f)
                .Turn(0, leaf * 360 / 7f + random.NextSingle() * 22).Move(top));
        }

        Put(Enumerable.Range(0, 3).Select(nut => Ball(0.22f).Move(top + Toward(nut * 120, -40) * 0.32f).Paint(Hex(0x7A4630), Wood)));
    }

    protected void LampPost(Vector3 foot, float height, float heading)
    {
        var (top, arm) = (foot + V(0, height, 0), Toward(heading) * 0.75f);
        // The lamp hangs 0.75 under the top at the end of the arm: a foot at 1.3 and a height of
        // 3.2 put it at 3.75. Lights gets the same point, so the halo follows the glass.
        var lamp = top + arm - V(0, 0.75f, 0);
        Put(
            Tube([foot, top - V(0, 0.4f, 0), top + arm * 0.45f, top + arm - V(0, 0.2f, 0)], [0.13f, 0.1f, 0.07f], 6, 6).Paint(Iron),
            Lathe(8, (0, -0.32f), (0.24f, -0.3f), (0.35f, -0.08f), (0.3f, 0.3f)).Move(lamp).Paint(Hex(0xFFB52E), Hex(0xFFF0A0)).Glow(1)
                .Ink(0),
            Lathe(8, (0.42f, 0.28f), (0.2f, 0.48f), (0, 0.6f)).Move(lamp).Paint(Iron));
        Lights.Add(lamp);
    }

    /// <summary>The glass of a lighthouse's lamp, lit, to be put around the dark one.</summary>
    public void BurningLamp() =>
        Put(Lathe(10, (0.72f, -0.45f), (0.78f, 0), (0.76f, 0.47f)).Paint(Hex(0xFFC23A), Hex(0xFFFAD0)).Glow(1).Ink(0));

    /// <summary>A striped tower with its gallery and roof; its lamp is out, like all three.</summary>
    protected void Lighthouse(Vector3 stripe, Vector3 roof)
    {
        // Heights here count from the tower's foot, and the lift by TowerFoot comes last. It
        // brings the dark glass from 6.1 to 7.1 up to 8.1 to 9.1, around TowerLamp at 8.57. The
        // stripes are 1.2 high like the steps of the profile, so the colours change along its
        // edges.
        Shape[] tower =
        [
            Lathe(14, (1.35f, 0), (1.25f, 1.2f), (1.16f, 2.4f), (1.07f, 3.6f), (0.98f, 4.8f), (0.92f, 5.8f))
                .PaintFaces((at, _) => IsOddBand(at.Y, 1.2f) ? stripe : Hex(0xFFFBF0)),
            Lathe(14, (0.9f, 5.7f), (1.35f, 5.85f), (1.38f, 6.05f), (0.6f, 6.1f)).Paint(Slate),
            Lathe(10, (0.66f, 6.1f), (0.7f, 7), (0.6f, 7.1f)).Paint(Hex(0x38406E), Hex(0x8FA6D8)).Wet(0.8f),
            Lathe(12, (0.7f, 7.05f), (1.05f, 7.1f), (0.55f, 7.7f), (0.1f, 8.15f), (0, 8.2f)).Tone(roof),
            Box(0.7f, 1.1f, 0.3f, 0.1f).Move(0, 0.75f, -1.22f).Tone(Wood),
        ];
        Put(tower.Select(shape => shape.Move(0, TowerFoot, 0)));
    }

    /// <summary>A rowing boat's shell, 3.6 long, with its keel on the origin.</summary>
    protected Shape Hull(Vector3 paint) => Sheet(6, 8, (u, v) =>
    {
        var (girth, across) = (MathF.Sqrt(MathF.Max(0.02f, MathF.Sin(v * 2.6f + 0.5f))), (u - 0.5f) * MathF.PI);
        // Across runs from -90 to 90 degrees, from rim over keel to rim. The rim lies at 0.8 and
        // rises to 1 at the far end, where the girth has shrunk to a fifth.
        return V(MathF.Sin(across) * 0.85f * girth, 0.8f - MathF.Cos(across) * 0.8f * girth + v * v * 0.2f, v * 3.6f - 1.8f);
    }, 0.09f).PaintFaces((at, _) => at.Y > 0.58f ? Cream : paint);
}
