/*
 * Builds the ice pieces from the shared shapes of Land, mostly on a floe. Ice gives a shape its
 * snow and its blue shades by height, and Floe and Pine build on Shape and Put for the methods
 * above them. Pieces with a seed repeat exactly for the same seed, and their loops draw random
 * numbers in a fixed order, so an added draw changes what comes after it.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>The pieces of the ice at dusk.</summary>
internal sealed class LanternFloes(Fineness fineness) : Land(fineness)
{
    private static readonly Vector3 DeepIce = Hex(0x2F8FD8), PaleIce = Hex(0x8FDBFF);

    public void Berg(int seed)
    {
        var random = new Random(seed);
        Put(Floe(4.7f, seed));
        for (var peak = 0; peak < 4; peak++)
        {
            // The first peak is tall and stands in the middle; the other three are 1.6 to 4.4 high
            // and stand 2.3 away from it, 109 degrees apart.
            var (height, radius) = peak == 0 ? (6.5f, 2.5f) : (1.6f + random.NextSingle() * 2.8f, 1.7f);
            // Ice comes before turning and moving, as it shades by the height over the shape's own
            // origin. Adding the peak to the seed gives each peak other dents.
            Put(Ice(Lathe(7, (radius * 1.15f, -1), (radius * 1.05f, height * 0.25f), (radius * 0.82f, height * 0.66f),
                (radius * 0.4f, height * 0.92f), (0, height))
                    .Rough(0.5f, 0.5f, seed + peak))
                .Turn(random.Next(-5, 6)).Move(Toward(seed * 57 + peak * 109) * (peak == 0 ? 0 : 2.3f)));
        }
    }

    public void Crystals(int seed)
    {
        var random = new Random(seed);
        Put(Floe(3, seed));
        for (var shard = 0; shard < 7; shard++)
        {
            // The first shard stands almost upright in the centre. The six others are smaller,
            // lean by 26 degrees and stand 1.1 away; one heading serves both the lean and the
            // offset, so they spread as a cluster.
            var (radius, height, lean, away) = shard == 0 ? (0.75f, 4.6f, 4, 0) : (0.42f, 1.8f + random.NextSingle() * 1.6f, 26, 1.1f);
            var heading = shard * 52 + seed * 57;
            Put(Lathe(6, (radius * 0.8f, -0.6f), (radius, height * 0.55f), (radius * 0.62f, height * 0.82f), (0, height))
                .Turn(lean, heading).Flat().Move(Toward(heading) * away).Paint(Hex(0x6A3BFF), Hex(0xFF9BF0)).Glow(0.55f).Wet(0.6f));
        }
    }

    public void Pines(int seed)
    {
        var random = new Random(seed);
        Put(Ice(Lathe(12, (4.6f, -0.7f), (4.7f, 0.6f), (4, 1.1f), (2.4f, 1.7f), (0, 2)).Rough(0.45f, 0.45f, seed)));
        // The first pine stands in the middle and four stand around it at steps of 77 degrees.
        // Their feet at 1.3 lie inside the mound, which peaks near 2, so no trunk hovers over the
        // slope.
        for (var pine = 0; pine < 5; pine++)
            Pine(Toward(pine * 77 + seed * 57) * (pine == 0 ? 0 : 2.2f) + V(0, 1.3f, 0.4f), 3.2f + random.NextSingle() * 1.6f);
        LampPost(V(-1.6f, 1, -2.9f), 3, heading: 240);
    }

    public void Arch()
    {
        Put(Ice(Span(rough: 0.6f)));
        // The icicles repeat three lengths, and the sine follows the underside of the arch: they
        // hang from 5.18 at one end, 5.6 near the middle and 4.9 at the other end.
        Put(Enumerable.Range(0, 6).Select(icicle => Lathe(5, (0, -1.1f - icicle % 3 * 0.4f), (0.2f, 0.3f)).Flat()
            .Move(-2 + icicle * 0.75f, 5 + MathF.Sin(icicle * 0.6f + 0.3f) * 0.6f, 0).Paint(PaleIce, Snow)));
    }

    public void FrozenFerry()
    {
        // The ferry is built level and upright, so that its parts line up by plain numbers and the
        // funnel's stripe goes by the funnel's own height. The tilt is given to all of it together
        // below.
        Shape[] ferry =
        [
            Hull(Coral).Size(2.5f, 2.6f, 2.6f),
            Ball(1.95f, 0.3f, 4.2f, 3).Move(0, 1.9f, -0.3f).Paint(Snow),
            Box(2.5f, 1.6f, 4.2f, 0.15f).Move(0, 2.8f, -0.8f).Tone(Cream),
            Box(2.9f, 0.4f, 4.6f, 0.18f).Move(0, 3.75f, -0.8f).Paint(Snow),
            Lathe(10, (0.62f, 0), (0.58f, 0.9f), (0.56f, 1.4f), (0.54f, 1.8f), (0, 1.8f))
                .PaintFaces((at, _) => at.Y > 1.75f ? Snow : at.Y is > 0.9f and < 1.4f ? Oilskin : Slate).Turn(-10).Move(0, 3.8f, -1),
            .. Enumerable.Range(0, 3)
            .Select(window => Box(2.6f, 0.6f, 0.7f).Move(0, 2.95f, -2.1f + window * 1.3f).Paint(Lamp).Glow(0.8f).Ink(0)),
        ];
        // The list comes first, the heading second: the other way round, the ferry would tip about
        // the axes of the scene. The floe is not in the array and stays level.
        Put(ferry.Select(shape => shape.Turn(-7, 0, 8).Turn(0, 245).Move(0, -0.2f, 0)));
        Put(Floe(5.8f, 9), Ice(Boulder(1.4f, 1.5f, 1.2f, 3)).Move(3.6f, 0.6f, -2.4f), Ice(Boulder(1, 1, 1, 5)).Move(-2, 0.6f, 3));
    }

    public void Igloo()
    {
        // The dome's profile is a quarter circle of radius 2.6 in steps of 18 degrees; the Max
        // keeps rounding at the top from crossing the axis. Comparing the parity of slice and band
        // makes blocks that differ from their neighbours both beside and above.
        Put(
            Floe(4.8f, 4),
            Turned(12, [.. Enumerable.Range(0, 6).Select(ring => Toward(0, ring * 18) * 2.6f).Select(at => (MathF.Max(0, at.Z), at.Y))])
                .Smooth(20)
                .PaintFaces((at, _) => Slice(at, 12) % 2 == 0 == IsOddBand(at.Y, 0.72f) ? Snow : Hex(0xD5E8FF)).Move(0, 0.4f, 0.5f),
            Rod(V(0, 0.6f, -1), V(0, 0.6f, -3), 1.15f, 10).Paint(Hex(0xD5E8FF), Snow),
            Ball(0.75f, 0.95f, 0.25f, 3).Move(0, 0.55f, -3.05f).Paint(Hex(0xFF9A2E), Hex(0xFFF0A0)).Glow(0.9f).Ink(0),
            Tube([V(1.1f, 2.2f, 0.8f), V(1.2f, 3.3f, 0.8f), V(1.6f, 3.7f, 0.8f), V(1.6f, 4.3f, 0.8f)], [0.24f], 6, 6).Tone(Iron),
            Cone(0.5f, 0.4f, 8).Move(1.6f, 4.35f, 0.8f).Tone(Coral));
        Put(Enumerable.Range(0, 3)
            .Select(puff => Ball(0.3f + puff * 0.14f).Move(1.8f + puff * 0.45f, 5.2f + puff * 0.8f, 0.8f).Paint(Snow).Ink(0).Windy(0.5f)));
        Pine(V(-3, 0.3f, 1.9f), 3.4f);
        // The glow in the entrance is no LampPost, so its halo has to be added here, right at the
        // front of the glowing ball.
        Lights.Add(V(0, 0.9f, -3.3f));
    }

    public void SnowedLighthouse()
    {
        Put(
            Floe(4.8f, 7),
            Ice(Boulder(3.2f, 2.4f, 3, 11)).Move(0, 0.3f, 0),
            Ring(1.2f, 0.26f, 12).Move(0, 8.1f, 0).Paint(Snow),
            Ball(1.9f, 0.9f, 1.7f, 3).Rough(0.2f, 1).Move(0.4f, 2.3f, 0.3f).Paint(Snow));
        // These heights include TowerFoot: the icicles hang at 7.9 from the gallery, which lies
        // about 5.9 up the tower, and the snow ring rests on it at 8.1. They must move if
        // TowerFoot changes.
        Put(Enumerable.Range(0, 7).Select(icicle => Lathe(5, (0, -0.7f - icicle % 3 * 0.3f), (0.16f, 0)).Flat()
            .Move(Toward(icicle * 51) * 1.28f + V(0, 7.9f, 0)).Paint(PaleIce, Snow)));
        Lighthouse(Hex(0x6A5BD6), Snow);
        LampPost(V(-2.6f, 0.4f, -2.8f), 2.8f, heading: 230);
    }

    private static Shape Ice(Shape shape)
    {
        // The top of the bounds, not their size, since the shade is measured from the origin. The
        // shape must therefore come unmoved and reach above 0, or the division below gives wrong
        // shades.
        var height = shape.Bounds.Center.Y + shape.Bounds.Extents.Y;
        return shape.Flat().Wet(0.35f)
            .PaintFaces((at, normal) => normal.Y > 0.55f ? Snow : Mix(DeepIce, PaleIce, at.Y / height * 0.9f + 0.12f + normal.X * 0.2f));
    }

    /// <summary>
    /// The bevels have fixed widths, so small and large floes have the same edge. The top is at
    /// 0.5, before roughening.
    /// </summary>
    private Shape Floe(float radius, int seed) =>
        Ice(Lathe(11, (radius - 0.1f, -0.6f), (radius, 0.35f), (radius - 0.3f, 0.48f), (0, 0.5f)).Rough(0.35f, 0.4f, seed));

    private void Pine(Vector3 foot, float height)
    {
        Put(Rod(foot - V(0, 0.4f, 0), foot + V(0, 0.8f, 0), 0.18f).Paint(Hex(0x6A4A6A)));
        // Each tier is 0.4 of the height tall but starts only 0.24 above the one before, so they
        // overlap. At height 4 they start at 0.55, 1.51 and 2.47 over the foot, and the last,
        // closed to a point, ends at 4.07.
        for (var tier = 0; tier < 3; tier++)
        {
            var radius = 1.15f - tier * 0.3f;
            Put(Lathe(9, (radius * 0.4f, 0), (radius, -0.12f), (radius * 0.52f, height * 0.2f), (tier == 2 ? 0 : radius / 4, height * 0.4f))
                .PaintFaces((at, _) => at.Y > height * 0.11f ? Snow : Hex(0x2C8C93)).Move(foot + V(0, 0.55f + tier * height * 0.24f, 0)));
        }
    }
}
