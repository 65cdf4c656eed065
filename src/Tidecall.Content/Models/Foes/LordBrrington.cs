/*
 * Assembles a large figure from a Belly and a Head blob, with optional quilt and lantern. The
 * constructor adds limbs parent first and grows the whole at the end. The hasFlame flag decides
 * which limb bears the Prize name, the nightcap or the lantern, and Face reads it too. Nightcap
 * and Quilt return shapes for the constructor to place, and both colour their faces through
 * Nearest.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A walrus as big as a house, in monocle and nightcap.</summary>
public sealed class LordBrrington : Foe
{
    private static readonly Blob Belly = new(V(0, 0.6f, -0.1f), V(1.42f, 1.4f, 1.3f));
    private static readonly Blob Head = new(V(0, 2.1f, 0.25f), V(0.92f, 0.85f, 0.85f));
    private static readonly Vector3 Hide = Hex(0x9A92DE), Pale = Hex(0xE0DBFF), Stripe = Hex(0x5F8FF5);

    private readonly bool hasFlame;

    public LordBrrington(Fineness fineness, bool hasQuilt, bool hasFlame)
        : base(fineness, V(0, 0.9f, 0), new Motion(V(1.5f, 0, 2), V(-14, 0, 0), V(20, 0, 0)))
    {
        this.hasFlame = hasFlame;
        // The pale front has weight 0 at Z 0.75 and about 0.72 at the belly's foremost point, Z
        // 1.2.
        Put(Ball(Belly, 7).Paint(point => Mix(Hide * (0.8f + point.Y * 0.12f), Pale, point.Z * 1.6f - 1.2f)).Wet(0.25f),
            Ring(0.86f, 0.22f, 20, 8).Turn(10).Move(0, 1.55f, 0.14f).Tone(Hide));
        if (hasQuilt) Put(Quilt());
        LimbPair("Flipper", Body, V(1.15f, 1.1f, 0), new Motion(V(0, 5, 6), V(0, 15, 55), V(0, -50, -5), Lag: 0.25f),
            Tube([V(1.05f, 1.2f, 0), V(1.65f, 0.8f, 0.55f), V(2, 0.3f, 0.8f), V(2.2f, 0.05f, 0.95f)],
                [0.36f, 0.36f, 0.45f, 0.12f], 10, 8, 0.55f, V(0, 0, 1)).Tone(Hide * 0.92f));

        Limb("Head", Body, V(0, 1.6f, 0.2f), new Motion(V(3, 5, -2), V(-16, 0, 0), V(14, 0, 0), Lag: 0.125f))
            .Put(Ball(Head, 6).Tone(Hide * 1.08f).Lit(0.5f),
                Ball(0.19f, 0.13f, 0.13f, 3).Move(Head.At(0, 5, 0.24f)).Tone(Hex(0x3A3260)).Wet(0.7f));
        var muzzle = new Blob(V(0.29f, 1.93f, 1.02f), V(0.38f, 0.3f, 0.3f));
        Pair(Ball(muzzle).Tone(White).Lit(0.4f),
            Tube([V(0.3f, 1.8f, 1.1f), V(0.34f, 1.25f, 1.36f), V(0.28f, 0.6f, 1.42f)], [0.13f, 0.11f, 0], 8, 7).Paint(White, Hex(0xF5E2B8))
                .Wet(0.5f));
        Pair(new Vector2[] { new(5, 14), new(32, 10), new(18, -12) }
            .Select(dot => muzzle.Wrap(Spot(0.03f, 0.03f, 0.012f), dot.X, dot.Y).Paint(Dark)));

        var eye = Head.At(25, 24, -0.07f);
        Glare("Head", eye, 0.21f, Hide * 0.8f, slant: 4);
        Pout("Head", Head, -32, 0.15f, Hex(0xC2508F));
        // The cord's first point lies 0.27 to the side of the eye, just past the ring's 0.26
        // radius, so it appears to hang from the rim.
        Put(Ring(0.26f, 0.035f).Turn(82).Move(eye + V(0.02f, 0, 0.2f)).Paint(Gold).Wet(0.7f).Ink(0.5f),
            Tube([eye + V(0.27f, -0.05f, 0.2f), V(0.85f, 1.8f, 0.95f), V(0.85f, 1.35f, 0.85f)], [0.018f], 4, 6).Paint(Gold).Ink(0));

        // Without his flame it is the nightcap that he loses.
        var brim = V(0, 2.72f, 0.14f);
        // Exactly one limb may be the Prize. With a flame this one is called Cap, and HoldFlame
        // gives the name to the lantern.
        Limb(hasFlame ? "Cap" : Prize, "Head", brim, new Motion(V(2, 0, 3), V(-8, 0, 0), V(10, 0, 0), Lag: 0.375f))
            .Put(Nightcap().Select(shape => shape.Turn(-10).Move(brim)));
        if (hasFlame) HoldFlame();
        Grow(1.9f);
    }

    /// <summary>
    /// With the flame, the middle shifts 0.35 towards the lantern's side and the second number
    /// rises from 3.6 to 3.8.
    /// </summary>
    protected override (Vector3, float)? Face => hasFlame ? (V(-0.35f, 2.3f, 0), 3.8f) : (V(0, 2.3f, 0), 3.6f);

    protected override bool IsBoss => true;

    protected override float Lunge => 0.35f;

    protected override float Puff => 1.05f;

    protected override float Bob => 0.05f;

    protected override Vector2 Wash => new(2.2f, 1.8f);

    /// <summary>
    /// Returns the index of the closest place, the first one on a tie. An empty array would throw,
    /// but the callers pass 10 and 40 places.
    /// </summary>
    private static int Nearest(Vector3 point, Vector3[] places) => places.Index().MinBy(place => Vector3.Distance(place.Item, point)).Index;

    private IEnumerable<Shape> Nightcap()
    {
        Vector3[] path = [V(0, 0, 0), V(0.04f, 0.5f, 0), V(0.4f, 0.95f, 0), V(0.95f, 0.85f, 0.05f), V(1.18f, 0.35f, 0.1f)];
        float[] girth = [0.62f, 0.48f, 0.3f, 0.17f, 0.06f];
        // Ten band centres at shares 0.05, 0.15 and so on to 0.95. A face takes the colour of its
        // nearest centre, Stripe for even indexes and White for odd.
        var stripes = Enumerable.Range(0, 10).Select(stripe => Along(path, (stripe + 0.5f) / 10)).ToArray();
        var cap = Grid(Fine(14, 10), 10, true, (u, v) =>
        {
            // The cross product of the path's direction and Z gives one axis of the round section,
            // and Z itself is the other. This needs a path that never runs along Z. At the brim
            // the path rises, so side points almost along +X.
            var side = Vector3.Normalize(Vector3.Cross(Along(path, v + 0.01f) - Along(path, v - 0.01f), Vector3.UnitZ));
            return Along(path, v) + (side * MathF.Cos(u * MathF.Tau) + Vector3.UnitZ * MathF.Sin(u * MathF.Tau)) * Along(girth, v);
        });
        return
        [
            cap.Smooth(70).PaintFaces((point, _) => Nearest(point, stripes) % 2 == 0 ? Stripe : White),
            Ring(0.62f, 0.13f, 18).Tone(White),
            Ball(0.21f, 4).Move(path[^1] - V(0, 0.1f, 0)).Tone(White),
        ];
    }

    private IEnumerable<Shape> Quilt()
    {
        // Bearings run from 55 to 305 degrees, leaving the front open. The stand-off grows from
        // 0.12 at the top to 0.32 at the hem, so the cloth flares.
        static Vector3 Drape(float u, float v) => Belly.At(180 + (u - 0.5f) * 250, float.Lerp(52, -14, v), 0.12f + 0.2f * v * v);

        // Centres of a grid of ten columns and four rows. Patch 23 is column 3, row 2, at u 0.35
        // and v 0.625. As ten is not a multiple of the four paints, each row starts two colours
        // further on.
        var patches = Enumerable.Range(0, 40).Select(patch => Drape((patch % 10 + 0.5f) / 10, (patch / 10 + 0.5f) / 4)).ToArray();
        Vector3[] paints = [Coral, Cream, Oilskin, Hex(0x4FD0C4)];
        return
        [
            Sheet(10, 4, Drape, 0.1f).PaintFaces((point, _) => paints[Nearest(point, patches) % paints.Length]),
            .. new[] { 0, 1 }.Select(u => Tube([.. Enumerable.Range(0, 5).Select(i => Drape(u, i / 4f))], [0.12f], 6, 8).Tone(Coral)),
        ];
    }

    private void HoldFlame()
    {
        // The crook's end, the limb's pivot, the lantern and the light all use this point, so
        // moving it moves them together.
        var hook = V(-1.75f, 3.2f, 0.4f);
        Vector3[] crook = [V(-0.9f, 1.2f, -0.3f), V(-1.1f, 2.4f, -0.1f), V(-1.3f, 3.3f, 0.1f), V(-1.62f, 3.5f, 0), hook];
        At(Body).Put(Tube(crook, [0.06f], 6, 14).Tone(Wood));
        Limb(Prize, Body, hook, new Motion(V(6, 0, 8), V(14, 0, 0), V(-25, 0, 0), Lag: 0.25f))
            .Put(Lantern(Hex(0xA8E4FF), Hex(0xFF7A1E)).Select(shape => shape.Size(1.7f).Move(hook)));
        // Subtracting a negative Z puts the light 0.3 forward of the hook, and 0.6 below it.
        Light(Halo, hook - V(0, 0.6f, -0.3f), 1.2f, Hex(0xFFB040));
        ReturnsLight = true;
    }
}
