/*
 * Builds an upright, clawed figure in its constructor around the Chest blob, which places the
 * chain, jewel, mouth and side whiskers. Feelers and tail are separate limbs, so they can move
 * apart from Body.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A burgundy lobster that stands on its dignity, with a chain of office.</summary>
public sealed class Lordster : Foe
{
    private static readonly Blob Chest = new(V(0, 1.55f, 0), V(0.74f, 0.92f, 0.66f));

    public Lordster(Fineness fineness) : base(fineness, V(0, 1, 0), new Motion(V(2, 5, 2), V(-14, 0, 0), V(20, 0, 0)))
    {
        var (wine, rose) = (Hex(0xC21F52), Hex(0xFF7F94));
        Put(Ball(Chest, 6).Paint(wine * 0.9f, Hex(0xE83A64)).Wet(0.45f), Chest.Plant(Cone(0.13f, 0.45f), 0, 36, -0.05f).Tone(rose));
        // Three shrinking rings at heights 0.8, 0.44 and 0.08, each scaled 0.07 narrower and set
        // 0.08 further back than the one above.
        Put(Enumerable.Range(0, 3).Select(ring => Lathe(12, (0.5f, -0.22f), (0.68f, -0.12f), (0.6f, 0.2f)).Size(1 - ring * 0.07f, 1, 0.9f)
            .Paint(rose * 0.9f, wine).Move(0, 0.8f - ring * 0.36f, -ring * 0.08f).Wet(0.3f)));
        Pair(Rod(V(0.2f, 2.3f, 0.15f), V(0.27f, 2.6f, 0.28f), 0.07f).Tone(wine),
            Chest.Wrap(Tube([V(0, 0, 0), V(0.22f, -0.06f, 0), V(0.52f, 0.1f, 0)], [0.06f, 0.1f, 0], 6, 6), 0, 22, 0.07f).Tone(Bone));
        // The chain spans 95 degrees to either side and sags from elevation 8 at its ends to -24
        // in the middle.
        Put(Beads(11, 0.085f, Gold, t => Chest.At((t - 0.5f) * 190, 8 - 32 * MathF.Sin(t * MathF.PI), 0.04f)));
        // Both discs share one spot, just below the chain. Offsets of 0.08 and 0.14 keep the jewel
        // in front of its gold setting.
        Put(Chest.Wrap(Spot(0.21f, 0.21f, 0.09f), 0, -38, 0.08f).Paint(Gold).Wet(0.7f).Ink(0.6f),
            Chest.Wrap(Spot(0.11f, 0.11f, 0.07f), 0, -38, 0.14f).Paint(Hex(0x3BF0DC)).Glow(0.4f));
        Glare(Body, V(0.27f, 2.68f, 0.3f), 0.23f, wine, slant: 6);
        Maw(Body, Chest, 7, new(0.17f, 0.07f), 2, rose);
        Claws([V(0.6f, 1.55f, 0.1f), V(1.1f, 1.3f, 0.35f), V(1.25f, 1.5f, 0.55f)], 1.2f, wine, rose);
        Legs(V(0.55f, 0.7f, 0.1f), 0.85f, wine * 0.85f);

        // Serves as the feeler's pivot and as its tube's first point, so the root stays put while
        // it swings.
        var brow = V(0.12f, 2.4f, -0.1f);
        LimbPair("Feeler", Body, brow, new Motion(V(8, 0, 6), V(-20, 0, 0), V(30, 0, 0), Lag: 0.375f),
            Tube([brow, V(0.3f, 3.1f, -0.2f), V(0.85f, 3.5f, -0.3f), V(1.4f, 3.35f, -0.4f)], [0.055f, 0.04f, 0.015f], 5, 9)
                .Paint(wine, rose));
        Limb("Tail", Body, V(0, 0, -0.4f), new Motion(V(8, 0, 0), V(20, 0, 0), V(-15, 0, 0)))
            .Put(Fan(0.95f, 48, 4, 0.1f).Turn(0, 0, 90).Paint(wine, rose).Turn(-50).Move(0, 0, -0.7f));
    }

    protected override float Lunge => 1.5f;

    protected override float Bob => 0.05f;
}
