/*
 * Models the umbrella ray: a canopy sheet with scalloped hem, gold rib tips, a face, two horns,
 * and a handle that swings as its own limb. The canopy's shape, its panels and the rib tips all
 * follow from Ribs and must stay in step.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A dark manta folded like an umbrella, whose tail is the handle.</summary>
public sealed class BrollyRay : Foe
{
    private const int Ribs = 8;

    private static readonly Blob Canopy = new(V(0, 1.3f, 0), V(1.2f, 1.15f, 1.15f));

    public BrollyRay(Fineness fineness) : base(fineness, V(0, 1.5f, 0), new Motion(V(3, 10, 8), V(-25, -50, 0), V(48, 0, 0)))
    {
        var (indigo, violet) = (Hex(0x4436B5), Hex(0x6E52E0));
        // Four columns for each rib let the mesh meet every rib and every middle between two ribs
        // exactly.
        Put(Sheet(Ribs * 4, Fine(6, 4), (u, v) =>
            {
                // Slack is 0 at a rib and 1 halfway between two, so the hem rises from -12 to 1
                // degree there and the cloth sinks in by 0.02.
                var slack = MathF.Abs(MathF.Cos(u * Ribs * MathF.PI));
                return Canopy.At(u * 360, float.Lerp(-12 + 13 * slack, 89, v), -0.02f * slack);
            }, 0.06f)
            .PaintFaces((point, _) => ((Slice(point, Ribs * 2) + 1) / 2 % 2 == 0 ? violet : indigo) * (0.65f + point.Y * 0.2f)).Wet(0.4f),
            Cone(0.11f, 0.55f).Move(Canopy.At(0, 90, -0.05f)).Tone(Gold));
        // The half step puts the balls where slack is 0, at the hem's lowest points.
        Put(Enumerable.Range(0, Ribs).Select(rib => Ball(0.11f).Move(Canopy.At((rib + 0.5f) * 360 / Ribs, -15)).Tone(Gold)));
        Glare(Body, Canopy.At(25, 30, -0.08f), 0.27f, indigo * 0.85f, slant: 14, white: Hex(0xFFF59A));
        Maw(Body, Canopy, 11, new(0.2f, 0.085f), 3, Hex(0xD9408F));

        var root = Canopy.At(30, 58, -0.05f);
        LimbPair("Horn", Body, root, new Motion(V(8, 0, 8), V(-20, 0, 0), V(25, 0, 0), Beats: 2),
            Tube([root, root + V(0.14f, 0.25f, 0.2f), root + V(0.04f, 0.55f, 0.25f)], [0.13f, 0.1f, 0.03f], 6, 5).Tone(Hex(0x9A86FF)));
        // The handle turns against the body: 25 - 25 = 0 degrees at the wind-up, 48 - 70 = -22 at
        // the strike.
        Limb("Handle", Body, V(0, 1.6f, 0), new Motion(V(6, 25, -8), V(25, 0, 0), V(-70, 0, 0), Lag: 0.25f)).Put(
            Tube([V(0, 2, 0), V(0, 1.2f, 0), V(0, 0.5f, 0), V(0.12f, 0.17f, 0), V(0.42f, 0.17f, 0), V(0.52f, 0.52f, 0)],
                [0.08f, 0.09f, 0.11f], 8, 14).Tone(Gold).Lit(0.3f));
    }

    protected override float Bob => 0.16f;

    protected override Vector2 Wash => new(0.8f, 0.8f);
}
