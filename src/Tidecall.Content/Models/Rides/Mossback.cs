/*
 * Builds a turtle in its constructor: a turned shell with plates and a planted rim, then flippers,
 * feet, neck and head as limbs. The shell is 1.2 times as long as it is wide, and plates and tufts
 * lie on ellipses of nearly the same proportion. Head hangs from Neck, so it takes on the neck's
 * motion and adds its own.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A golden turtle with a garden on the rim of its shell.</summary>
public sealed class Mossback : Ride
{
    public const float Seat = 0.98f;

    private static readonly Vector3 Skin = Hex(0x4ED6A0), Pale = Hex(0x9CF5B8), Belly = Hex(0xFFF0B8), Amber = Hex(0xE08A1E);

    public Mossback(Fineness fineness) : base(fineness, Seat)
    {
        Put(Lathe(14, (1.26f, -0.28f), (1.3f, 0.1f), (1.14f, 0.5f), (0.82f, 0.8f), (0.4f, 0.9f)).Size(1, 1, 1.2f).Tone(Amber * 0.85f),
            Ring(1.3f, 0.14f, 22).Size(1, 1, 1.2f).Move(0, 0.14f, 0).Tone(Hex(0xFFE6A8)));
        // The half step of 18 degrees puts a seam, not a plate, straight ahead. The number of
        // plates must stay even, or two of one colour would meet where the round closes.
        Put(Enumerable.Range(0, 10).Select(plate => Turned(6, (0.37f, -0.1f), (0.355f, 0.06f), (0.22f, 0.13f), (0, 0.15f))
            .Turn(52, plate * 36 + 18).Move(Toward(plate * 36 + 18) * V(1.05f, 0, 1.27f) + V(0, 0.52f, 0))
            .Paint(Amber, plate % 2 == 0 ? Gold : Hex(0xFFE070)).Smooth(30).Wet(0.3f).Ink(0.6f)));
        Put(Saddle(0.8f, Hex(0x4CCB5F)));
        for (var tuft = 0; tuft < 8; tuft++)
        {
            // The angles run from 72 to 72 + 7 * 31 = 289 degrees, which leaves the rim free
            // around the neck.
            var place = Toward(72 + tuft * 31) * V(1.24f, 0, 1.48f) + V(0, 0.3f, 0);
            Put(Ball(0.19f, 0.13f, 0.19f, 2).Rough(0.03f, 6, tuft).Move(place).Paint(Hex(0x2E9E5B), Hex(0x7BE36B)));
            if (tuft % 2 == 1) Put(Ball(0.07f, 1).Move(place + V(0, 0.15f, 0)).Paint(tuft % 4 == 1 ? Hex(0xFF7FA8) : Cream));
        }

        LimbPair("Flipper", Body, V(1.05f, 0.08f, 0.85f), new Motion(V(0, 20, 9)),
            Ball(0.72f, 0.12f, 0.4f).Map(point => point - V(0, 0, 0.5f * point.X * point.X)).Turn(0, 12).Move(1.5f, 0.14f, 1)
                .Paint(point => Mix(Pale, Skin * 0.9f, (point.X - 1) * 0.9f)).Wet(0.3f));
        LimbPair("Foot", Body, V(0.8f, 0, -1.2f), new Motion(V(0, 18, 0), Lag: 0.5f),
            Ball(0.4f, 0.1f, 0.25f, 3).Turn(0, 50).Move(1.05f, 0.06f, -1.5f).Tone(Skin));

        var head = new Blob(V(0, 0.88f, 2.1f), V(0.46f, 0.41f, 0.5f));
        Limb("Neck", Body, V(0, 0.25f, 1.35f), new Motion(V(5, 0, 0), Lag: 0.25f))
            .Put(Tube([V(0, 0.12f, 1.2f), V(0, 0.32f, 1.7f), V(0, 0.7f, 1.98f)], [0.36f, 0.29f, 0.28f], 8, 6).Paint(Belly, Skin));
        // The joint is the last point of the neck's tube and lies inside the head, so the head
        // hides the tube's end as it turns.
        Limb("Head", "Neck", V(0, 0.7f, 1.98f), new Motion(V(-4, 7, 3), Lag: 0.375f)).Put(
            Ball(head, 5).Paint(point => Mix(Belly, Mix(Skin, Pale, (point.Y - 0.9f) * 2), (point.Y - 0.66f) * 7)).Wet(0.25f),
            head.Wrap(Lip(0.22f, 0.08f, 0.02f), 0, -16),
            head.Plant(Ball(0.12f, 0.04f, 0.12f, 2), 60, 62, 0.02f).Paint(Hex(0xFF7FA8)),
            Ball(0.05f, 1).Move(head.At(60, 62, 0.06f)).Paint(Gold).Ink(0));
        Gaze("Head", head, 36, 16, 0.125f, Hex(0xB5702E));
    }
}
