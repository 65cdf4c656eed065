/*
 * Models the barnacle: a faceted shell with a snowy rim and a fringe of icicles, and a head that
 * moves on its own inside it. Eyes, mouth and feelers hang on the head rather than on the shell,
 * so they follow its turns. The overrides at the end keep it nearly rooted to its place.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A blue barnacle with an icicle fringe, and somebody cold inside.</summary>
public sealed class Brrnacle : Foe
{
    private const int Plates = 12;

    public Brrnacle(Fineness fineness) : base(fineness, V(0, 0.8f, 0), new Motion(V(0, 0, 1.5f), V(-10, 0, 0), V(14, 0, 0), Beats: 4))
    {
        var (ice, peach) = (Hex(0xA8E4FF), Hex(0xFFCBA8));
        Put(Turned(Plates, (1.2f, -0.4f), (1.38f, 0.2f), (1.2f, 0.85f), (0.86f, 1.35f))
            .PaintFaces((point, _) => Mix(Hex(0x5F8CF0), ice, point.Y * 0.5f + (Slice(point, Plates) % 2 == 0 ? 0.55f : 0.1f))).Flat()
            .Wet(0.4f));
        // Six waves run around the rim. With twelve icicles 30 degrees apart, the long even ones
        // meet its crests and the short odd ones its troughs.
        Put(Ring(0.9f, 0.19f, 24).Map(point => point + V(0, 0.05f * MathF.Cos(MathF.Atan2(point.X, point.Z) * 6), 0)).Move(0, 1.32f, 0)
            .Tone(White));
        // Turning by 152 tips the cone to hang 28 degrees outward from straight down. It must be
        // moved to the rim before the last turn, which carries it around the shell.
        Put(Enumerable.Range(0, Plates).Select(icicle => Cone(0.13f, icicle % 2 == 0 ? 0.72f : 0.45f, 5).Paint(White, ice)
            .Turn(152).Move(0, 1.26f, 1.02f).Turn(0, icicle * 360f / Plates).Wet(0.8f).Ink(0.6f)));

        var head = new Blob(V(0, 1.72f, 0.08f), V(0.7f, 0.66f, 0.64f));
        Limb("Head", Body, V(0, 1.2f, 0), new Motion(V(3, 12, 0), V(-22, 0, 0), V(18, 0, 0)))
            .Put(Ball(head, 5).Tone(peach).Lit(0.4f))
            .Pair(head.Wrap(Spot(0.13f, 0.08f, 0.02f), 50, -2).Paint(Hex(0xFF7F8F)));
        Glare("Head", head.At(27, 24, -0.09f), 0.25f, Hex(0x4F8FF0), slant: 12);
        Maw("Head", head, -6, new(0.2f, 0.08f), 3, Hex(0x7F8FE8));
        for (var feeler = 0; feeler < 3; feeler++)
        {
            // From pair to pair the root goes down the head, at 78, 54 and 30 degrees, while the
            // lean grows from 8 to 28 to 48.
            var root = head.At(110, 78 - feeler * 24, -0.05f);
            LimbPair($"Feeler{feeler}", "Head", root, new Motion(V(10, 0, 9), V(-35, 0, 0), V(55, 0, 0), Beats: 2, Lag: feeler * 0.25f),
                Tube([V(0, 0, 0), V(0, 0.45f, 0), V(0.1f, 0.8f, 0.1f), V(0.26f, 0.9f, 0.3f)], [0.1f, 0.08f, 0.06f, 0.02f], 6, 7)
                    .Paint(peach, Hex(0xFF8F8F)).Turn(0, 0, -8 - feeler * 20).Move(root));
        }
    }

    protected override float Lunge => 0.1f;

    protected override float Bob => 0.03f;

    protected override Vector2 Wash => new(1.8f, 1.8f);
}
