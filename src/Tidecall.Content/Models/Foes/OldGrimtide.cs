/*
 * Builds a long-necked figure whose glow depends on two flags: throatGlows lights the throat, and
 * isCrowned adds a crown and makes spikes, plates and frills glow. The neck is two overlapping
 * runs from NeckBetween, the upper one a limb that carries the lamp and, through BuildHead, the
 * head. A pair of coils hangs from Flinch beside them. Pose enlarges the halo when there is one.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A horned teal sea dragon that has swallowed a lamp.</summary>
public sealed class OldGrimtide : Foe
{
    private static readonly Vector3 Teal = Hex(0x14B8AE), Deep = Hex(0x0E6F8F), Fin = Hex(0xFF8A42), Ember = Hex(0xFFD84A);
    private static readonly Vector3[] Neck = [V(0, -0.6f, 0), V(0, 0.4f, 0.1f), V(0, 1.3f, -0.1f), V(0, 2.1f, -0.15f), V(0, 2.7f, 0.1f)];
    private static readonly float[] Girth = [0.72f, 0.62f, 0.52f, 0.48f];

    private readonly bool throatGlows, glowsAllOver;

    public OldGrimtide(Fineness fineness, bool throatGlows, bool isCrowned)
        : base(fineness, V(0, 0.7f, 0), new Motion(V(1.5f, 0, 3), V(-10, 0, 0), V(16, 0, 0)))
    {
        (this.throatGlows, glowsAllOver, ReturnsLight) = (throatGlows, isCrowned, isCrowned);
        // The flags are set before this because NeckBetween and Spike read them. This run ends at
        // 0.54 and the next starts at 0.48, so the joint at 0.5 stays covered.
        Put(NeckBetween(0, 0.54f));
        Limb("Neck", Body, Along(Neck, 0.5f), new Motion(V(3, 0, -5), V(-16, 0, 0), V(22, 0, 0), Lag: 0.125f)).Put(NeckBetween(0.48f, 1));

        var lamp = Along(Neck, 0.58f) + V(0, 0, 0.12f);
        Part(Prize, "Neck", lamp).Put(Lens(Fin).Select(shape => shape.Move(lamp)));
        // The halo exists only when throatGlows is set, whatever isCrowned says, and Pose relies
        // on the same test.
        if (throatGlows) Light(Halo, lamp + V(0, 0, 0.7f), isCrowned ? 1.6f : 1.1f, Ember);

        BuildHead(isCrowned);
        // Comes after BuildHead, which creates the limb named here.
        Enlarge("Head", 1.4f);
        Vector3[] coil = [V(0.98f, -0.3f, -0.3f), V(1.16f, 0.37f, -0.42f), V(1.6f, 0.65f, -0.54f), V(2.04f, 0.37f, -0.66f),
            V(2.22f, -0.3f, -0.78f)];
        // Five spikes stand along the arch at sixths of its length, turned 60, 30, 0, -30 and -60
        // degrees. Each is moved out by 0.28 before turning, so the offset swings with it. The
        // glowing spots have a count of zero unless the whole body glows.
        LimbPair("Coil", Flinch, V(1.6f, -0.3f, -0.5f), new Motion(V(8, 0, 6), V(-14, 0, 0), V(16, 0, 0), Lag: 0.375f),
        [
            Tube(coil, [0.36f, 0.34f, 0.3f], 10, 10, up: Vector3.UnitZ).Paint(Deep, Teal * 1.1f).Wet(0.35f),
            .. Enumerable.Range(1, 5).Select(i => Spike(0.36f).Move(0, 0.28f, 0).Turn(0, 0, 90 - i * 30).Move(Along(coil, i / 6f))),
            .. Enumerable.Range(1, glowsAllOver ? 3 : 0)
                .Select(i => Spot(0.12f, 0.12f, 0.06f).Move(Along(coil, i / 4f) + V(0, 0.05f, 0.3f)).Paint(Ember).Glow(0.9f)),
        ]);
        Grow(1.68f);
    }

    protected override (Vector3, float)? Face => (V(0, 2.85f, 0), 4.5f);

    protected override void Pose(SceneObject sitter)
    {
        // Without throatGlows there is no Halo to find, so the test must stay in step with the
        // constructor.
        if (throatGlows) sitter.Find(Halo)!.Require<Flare>().Size *= 1.7f;
    }

    protected override bool IsBoss => true;

    protected override float Lunge => 0.3f;

    protected override float Puff => 1.02f;

    protected override Vector2 Wash => new(2.5f, 1.3f);

    /// <summary>
    /// The base radius is 0.42 of the length, so spikes of different sizes keep one shape.
    /// </summary>
    private Shape Spike(float length) => Cone(length * 0.42f, length, 5).Paint(Fin, Ember).Glow(glowsAllOver ? 0.7f : 0);

    private IEnumerable<Shape> NeckBetween(float from, float to)
    {
        var shares = Enumerable.Range(0, 5).Select(i => float.Lerp(from, to, i / 4f)).ToArray();
        yield return Tube([.. shares.Select(t => Along(Neck, t))], [.. shares.Select(t => Along(Girth, t))], 12, 6)
            .Paint(point => Mix(Deep, Teal, 0.3f + point.Y / 3)).Wet(0.35f);
        // Adding an eighth of the run moves each share to the middle of its quarter. From 0 to
        // 0.54 that gives 0.0675, 0.2025, 0.3375 and 0.4725.
        foreach (var t in shares[..^1].Select(share => share + (to - from) / 8))
        {
            var (middle, girth) = (Along(Neck, t), Along(Girth, t));
            // With throatGlows alone, plates above share 0.4 are lit: the top one of the lower run
            // and all four of the upper.
            var glows = glowsAllOver || (throatGlows && t > 0.4f);
            yield return Ball(girth * 0.72f, 0.25f, girth * 0.42f, 4).Move(middle + V(0, 0, girth * 0.68f))
                .Tone(glows ? Ember : Hex(0xF5E6B8)).Glow(glows ? 0.75f : 0).Ink(0.5f);
            // Belly plates go to +Z and these spikes to -Z, each scaled by the local girth so that
            // they follow the taper.
            yield return Spike(0.42f).Turn(-70).Move(middle - V(0, 0, girth * 0.9f));
        }
    }

    private void BuildHead(bool isCrowned)
    {
        var skull = new Blob(V(0, 2.95f, 0.2f), V(0.74f, 0.58f, 0.68f));
        // Its paint is pale at height 2.42 and has full teal weight from 2.62, which gives a light
        // lower jaw.
        var snout = new Blob(V(0, 2.7f, 0.72f), V(0.68f, 0.46f, 0.66f));
        Limb("Head", "Neck", Neck[^1], new Motion(V(3, 6, 3), V(6, 0, 0), V(-30, 0, 0), Lag: 0.25f))
            .Put(Ball(skull, 5).Tone(Teal).Wet(0.35f), Spike(0.5f).Move(skull.At(0, 80, -0.05f)))
            .Put(Ball(snout, 6).Paint(point => Mix(Hex(0xF5E6B8), Teal * 1.1f, (point.Y - 2.42f) * 5)).Wet(0.35f))
            .Pair(
                snout.Wrap(Spot(0.07f, 0.05f, 0.03f), 20, 34).Paint(Dark),
                Tube([V(0.4f, 3.3f, 0), V(0.78f, 3.65f, -0.1f), V(0.82f, 4.1f, -0.05f), V(0.55f, 4.5f, 0.05f)],
                    [0.19f, 0.16f, 0.11f, 0], 8, 9).Paint(Hex(0xE0B070), Bone),
                Tube([snout.At(62, 14), V(1, 2.7f, 1.1f), V(1.1f, 2.25f, 1.05f), V(1.3f, 2, 1)], [0.05f, 0.035f, 0.01f], 5, 8).Paint(Bone));
        Glare("Head", skull.At(34, 34, -0.06f), 0.24f, Deep, slant: 26, white: Hex(0xFFE94A));
        Maw("Head", snout, -4, new(0.62f, 0.17f), 6, Deep, toothLength: 1.3f);
        if (isCrowned)
        {
            Put(Beads(9, 0.16f, White, t => V(0, 3.56f, 0.1f) + Toward(t * 360) * 0.4f));
            // Each crest is turned about the vertical axis in steps of 72 degrees and then moved
            // 0.1 forward, to the centre of the bead ring. Moving first would throw the circle off
            // centre.
            Put(Enumerable.Range(0, 5).Select(crest => Tube([V(0, 3.55f, 0.36f), V(0, 3.9f, 0.4f), V(0, 4.08f, 0.55f), V(0, 3.98f, 0.66f)],
                [0.13f, 0.1f, 0.07f, 0.02f], 6, 6).Paint(Hex(0x8FF0FF), White).Turn(0, crest * 72).Move(0, 0, 0.1f).Glow(0.3f)));
        }

        var cheek = skull.At(98, 0, -0.1f);
        // The fan is painted while its root is at the origin, so a point's length is its distance
        // from the root. The fin colour has full weight at 0.625.
        LimbPair("Frill", "Head", cheek, new Motion(V(0, 12, 0), V(0, -25, 0), V(0, 35, 0), Beats: 2),
            Fan(0.85f, 55, 4).Paint(point => Mix(Ember, Fin, point.Length() * 1.6f)).Turn(0, 14, 10).Move(cheek)
                .Glow(glowsAllOver ? 0.45f : 0));
    }
}
