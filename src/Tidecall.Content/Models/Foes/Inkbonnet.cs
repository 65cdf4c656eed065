/*
 * Assembles a small figure from shapes placed around the Head blob. The constructor lays down the
 * body, face and frill, then hangs a bonnet and three pairs of arms on Body as limbs with their
 * own motions. Frill supplies the curve for the beads.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A small violet squid in its own bonnet.</summary>
public sealed class Inkbonnet : Foe
{
    private static readonly Blob Head = new(V(0, 1.3f, 0.05f), V(0.82f, 0.85f, 0.72f));

    public Inkbonnet(Fineness fineness) : base(fineness, V(0, 1, 0), new Motion(V(2, 4, 5), V(-20, 0, 0), V(16, 0, 0)))
    {
        var (violet, lilac, pink) = (Hex(0x8A3FE0), Hex(0xD2AEFF), Hex(0xFF9EC8));
        Put(Ball(Head, 6).Paint(Hex(0xB07CF5), lilac).Wet(0.3f).Lit(0.5f),
            Lathe(12, (0.55f, -0.1f), (0.62f, 0.3f), (0.5f, 0.75f)).Tone(violet));
        Pair(Head.Wrap(Spot(0.14f, 0.09f, 0.02f), 42, -16).Paint(Hex(0xFF7FB8)),
            Cone(0.22f, 0.46f, 8).Size(1, 1, 0.5f).Move(0, -0.46f, 0).Turn(0, 0, 84).Move(0, 0.5f, 0.74f).Tone(pink));
        Put(Ball(0.13f).Move(0, 0.5f, 0.8f).Tone(Hex(0xFFE0EE)));
        Put(Beads(13, 0.2f, White, Frill));
        Glare(Body, Head.At(24, 12, -0.1f), 0.26f, violet, slant: 16);
        Pout(Body, Head, -20, 0.1f, Hex(0x9A2A8F));

        // The cone and its two plates are shaped about the origin, then share the same Turn and
        // Move. Change both chains together, or the plates come away from the bonnet.
        Limb("Bonnet", Body, Head.Center, new Motion(V(3, 0, -3), V(-8, 0, 0), V(8, 0, 0), Lag: 0.25f))
            .Put(Lathe(14, (0.3f, -0.75f), (0.8f, -0.35f), (0.9f, 0.15f), (0.72f, 0.75f), (0.38f, 1.3f), (0, 1.7f)).Size(1, 1, 0.75f)
                .Paint(violet, Hex(0xE08CFF)).Smooth(70).Turn(-14).Move(Head.Center - V(0, 0, 0.22f)).Wet(0.3f))
            .Pair(Plate(0.1f, 0.04f, new(0.05f, 1.62f), new(0.85f, 1.2f), new(0.5f, 0.85f)).Turn(-14).Move(Head.Center - V(0, 0, 0.22f))
                .Tone(violet));

        for (var arm = 0; arm < 3; arm++)
        {
            // Gives bearings of 32, 84 and 136 degrees. One tube is modelled facing forward and
            // turned to each, while Lag rises by 0.25 per pair, so the arms move one after
            // another.
            var around = 32 + arm * 52;
            LimbPair($"Arm{arm}", Body, Toward(around) * 0.5f + V(0, 0.3f, 0),
                new Motion(V(8, 8, 9), V(-14, 0, 22), V(10, 0, -14), Lag: arm * 0.25f),
                Tube([V(0, 0.4f, 0.35f), V(0, 0.12f, 0.9f), V(0, 0.22f, 1.32f), V(0, 0.62f, 1.42f), V(0, 0.72f, 1.18f)],
                    [0.22f, 0.19f, 0.13f, 0.03f], 8, 10)
                    .Paint(point => Mix(violet, pink, point.Y * point.Z * 1.1f)).Turn(0, around).Wet(0.4f));
        }
    }

    protected override float Lunge => -0.35f;

    protected override float Puff => 1.16f;

    /// <summary>Round the face, from under one cheek to under the other.</summary>
    private static Vector3 Frill(float t)
    {
        // The angle runs from -2.6 to 2.6 radians, about 149 degrees either way from the top. Z is
        // 0.06 above the head and about 0.36 at the two ends, so the frill comes forward under the
        // cheeks.
        var (sin, cos) = MathF.SinCos((t - 0.5f) * 5.2f);
        return Head.Center + V(sin * 0.88f, cos * 0.88f, 0.22f - 0.16f * cos);
    }
}
