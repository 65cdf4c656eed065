/*
 * Builds a curling body from three tubes cut from one Spine curve, each a limb hung on the one
 * before: Body, Bend, Hook, then Head. Stretch makes each tube with its bands and spikes. Spine
 * and Girth are read by share of length, from 0 at the base to 1 at the head.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A green question mark with fan gills.</summary>
public sealed class NoodleEel : Foe
{
    private static readonly Vector3 Green = Hex(0x4FD95A), Deep = Hex(0x17A070), Orange = Hex(0xFF9A52);

    private static readonly Vector3[] Spine =
    [
        V(0, -0.7f, 0), V(-0.1f, 0.3f, 0), V(0.3f, 1.05f, -0.1f), V(0.88f, 1.7f, -0.2f), V(0.82f, 2.55f, -0.2f), V(0.1f, 2.9f, -0.1f),
        V(-0.4f, 2.5f, 0.25f),
    ];

    /// <summary>
    /// Six radii serve seven spine points. Both lists are sampled by share, so their lengths need
    /// not match.
    /// </summary>
    private static readonly float[] Girth = [0.26f, 0.32f, 0.38f, 0.38f, 0.35f, 0.33f];

    public NoodleEel(Fineness fineness) : base(fineness, V(0, 0.6f, 0), new Motion(V(2, 0, 5), V(-14, 0, 0), V(18, 0, 0)))
    {
        // Neighbouring stretches overlap by 0.04, and each joint pivots mid-overlap, at 0.36 and
        // 0.68. Without the overlap, bending would open gaps.
        Put(Stretch(0, 0.38f));
        Limb("Bend", Body, Along(Spine, 0.36f), new Motion(V(3, 0, -7), V(-16, 0, -8), V(16, 0, 6), Lag: 0.125f)).Put(Stretch(0.34f, 0.7f));
        Limb("Hook", "Bend", Along(Spine, 0.68f), new Motion(V(0, 5, 6), V(-8, -10, -14), V(0, 22, 0), Lag: 0.25f)).Put(Stretch(0.66f, 1));

        var head = new Blob(V(-0.45f, 2.3f, 0.42f), V(0.56f, 0.5f, 0.56f));
        Limb("Head", "Hook", Spine[^1], new Motion(V(4, -8, -4), V(8, 10, 16), V(-30, -20, 0), Lag: 0.375f))
            .Put(Ball(head, 5).Paint(Hex(0xD8F58A), Green).Wet(0.4f));
        Pout("Head", head, -14, 0.15f, Hex(0xF2497C));
        foreach (var side in Sides)
        {
            var root = head.At(side * 96, 0, -0.08f);
            Limb(side < 0 ? "GillL" : "GillR", "Head", root, new Motion(V(0, 16, 0), V(0, -30, 0), V(0, 40, 0), Beats: 2).OnSide(side))
                .Put(Fan(0.62f, 58, 4).Paint(point => Mix(Gold, Orange * V(1, 0.8f, 0.8f), point.Length() * 1.7f)).Turn(0, 15).OnSide(side)
                    .Move(root));
        }
        // The head sits off the centre line, so the eyes are given its X of -0.45 as their middle.
        Glare("Head", head.At(30, 28, -0.08f), 0.22f, Deep, middle: head.Center.X);
    }

    protected override float Lunge => 0.2f;

    protected override float Puff => 1.02f;

    protected override Vector2 Wash => new(0.9f, 0.9f);

    /// <summary>A length of the body, banded, with the spikes of its outer side.</summary>
    private IEnumerable<Shape> Stretch(float from, float to)
    {
        var shares = Enumerable.Range(0, 7).Select(i => float.Lerp(from, to, i / 6f)).ToArray();
        Vector3[] path = [.. shares.Select(t => Along(Spine, t))];
        // Faces within 1.08 girths of the stretch's midpoint form the dark band, and the rest grow
        // greener with height.
        yield return Tube(path, [.. shares.Select(t => Along(Girth, t))], 10, 11, up: Vector3.UnitZ)
            .PaintFaces((point, _) =>
                Vector3.Distance(point, path[3]) < Along(Girth, shares[3]) * 1.08f ? Deep : Mix(Deep, Green, 0.5f + point.Y / 4))
            .Wet(0.35f);
        // The limits keep spikes off the base and the head. The first stretch offers 0.063, 0.19
        // and 0.317 and keeps the last, the second keeps all three, and the third drops 0.943.
        foreach (var t in new[] { shares[1], shares[3], shares[5] }.Where(t => t is > 0.2f and < 0.92f))
        {
            // Crossing the direction of travel with Z always gives the same side of the curve,
            // here its outer one.
            var outward = Vector3.Normalize(Vector3.Cross(Along(Spine, t + 0.01f) - Along(Spine, t), Vector3.UnitZ));
            yield return Cone(0.17f, 0.38f, 5).Paint(Orange, Gold).Aim(outward).Move(Along(Spine, t) + outward * Along(Girth, t) * 0.85f);
        }
    }
}
