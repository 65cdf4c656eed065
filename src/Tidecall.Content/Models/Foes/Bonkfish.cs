/*
 * Models the mallet-headed fish and the boss made from it. The Bonkfish constructor builds the
 * body, face and fins, then hangs the mallet on the body as a limb of its own. MajorBonkfish lets
 * that constructor run first, then adds a helmet to the mallet and medals to the body, and grows
 * the whole.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A blue fish with a mallet for a forehead.</summary>
public class Bonkfish : Foe
{
    protected const string Mallet = "Mallet";

    protected static readonly Blob Fish = new(V(0, 0.72f, 0), V(1.02f, 0.92f, 1.15f));
    protected static readonly Vector3 MalletMiddle = V(0, 2.02f, 0.2f);

    public Bonkfish(Fineness fineness) : base(fineness, Fish.Center, new Motion(V(4, 0, 4), V(-34, 0, 0), V(58, 0, 0)))
    {
        var (blue, steel) = (Hex(0x3F74F0), Hex(0xDDE4FF));
        // The pale belly gives way between heights 0.3 and 0.63, where the outer weight goes from
        // 0 to 1; the inner one deepens the blue from 0.6 to 1.6, nearly the top of the fish.
        Put(Ball(Fish, 7).Paint(point => Mix(Hex(0xEAF0FF), Mix(Hex(0x6FB6FF), blue, point.Y - 0.6f), (point.Y - 0.3f) * 3)).Wet(0.4f));
        Glare(Body, Fish.At(27, 24, -0.1f), 0.28f, blue * 0.85f, slant: 16);
        Maw(Body, Fish, -10, new(0.42f, 0.17f), 4, Hex(0xD9305A));
        Fins(Fish, 0.72f, Hex(0xF59A1E), Hex(0xFFD84A));

        Shape[] head =
        [
            Lathe(12, (0.47f, -0.9f), (0.51f, 0), (0.47f, 0.9f))
                .PaintFaces((point, _) => Hex(0xF0AE4E) * (Slice(point, Fine(12, 8)) % 2 == 0 ? 1 : 0.88f)),
            .. Sides.Select(side => Lathe(12, (0.55f, 0.8f), (0.57f, 1.15f), (0.48f, 1.25f)).Size(1, side, 1).Paint(steel).Wet(0.7f)),
        ];
        // The head is built upright around the origin, so it must be laid on its side before it is
        // moved. As a child of the body the mallet adds its own angles: 58 + 20 = 78 degrees at
        // the strike.
        Limb(Mallet, Body, V(0, 1.4f, 0.1f), new Motion(V(3, 0, -4), V(-16, 0, 0), V(20, 0, 0), Lag: 0.125f))
            .Put(Rod(V(0, 1.3f, 0.1f), MalletMiddle, 0.3f, 8).Tone(blue))
            .Put(head.Select(shape => shape.Turn(0, 0, 90).Move(MalletMiddle)));
    }
}

/// <summary>A Bonkfish with a helmet on its mallet and medals on its chin.</summary>
public sealed class MajorBonkfish : Bonkfish
{
    public MajorBonkfish(Fineness fineness) : base(fineness)
    {
        // The barrel's top is at 2.02 + 0.51 = 2.53, so a brim at 2.38 sits a little way down over
        // it.
        var brim = MalletMiddle + V(0, 0.36f, 0);
        Shape[] helmet =
        [
            Lathe(16, (0.76f, 0), (0.74f, 0.06f), (0.64f, 0.1f), (0.58f, 0.35f), (0.36f, 0.58f), (0, 0.66f)).Tone(White).Wet(0.6f),
            Ring(0.64f, 0.05f).Move(0, 0.13f, 0).Paint(Gold),
            Lathe(8, (0.16f, 0.6f), (0.07f, 0.74f), (0.11f, 0.84f), (0, 1.25f)).Tone(Gold).Wet(0.6f),
            Plate(0.08f, 0.03f, new(0, 0.22f), new(0.15f, 0), new(0, -0.2f), new(-0.15f, 0)).Turn(-22).Move(0, 0.36f, 0.58f).Tone(Gold),
        ];
        // Foe.Sink looks for this part by name and throws if a boss has none.
        Part(Prize, Mallet, brim).Put(helmet.Select(shape => shape.Move(brim)));
        foreach (var (around, ribbon) in new[] { (40, Coral), (51, Gold), (62, Hex(0x3BF0DC)) })
        {
            At(Body).Put(
                Fish.Wrap(Box(0.15f, 0.22f, 0.04f), around, -2, 0.02f).Paint(ribbon).Ink(0.4f),
                Fish.Wrap(Spot(0.1f, 0.1f, 0.05f), around, -14, 0.02f).Paint(Gold).Wet(0.7f).Ink(0.4f));
        }
        Grow(2.1f);
    }

    protected override (Vector3, float)? Face => (V(0, 1.8f, 0), 3.75f);

    protected override bool IsBoss => true;
}
