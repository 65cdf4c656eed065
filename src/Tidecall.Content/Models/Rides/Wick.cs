/*
 * Builds a lantern fish in its constructor around one large blob that is body and head at once:
 * lip, spots and gaze are placed on it by degrees. Fins, tail and rod are limbs of the body, while
 * the lantern hangs from the rod and so follows its swing as well. The point hook ties the rod's
 * end, the lantern and the light together.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A fat lantern fish with a saddle.</summary>
public sealed class Wick : Ride
{
    public const float Seat = 1.12f;

    private static readonly Vector3 Honey = Hex(0xFFB52E), Fin = Hex(0xFF6A4A), Leather = Hex(0x9A5B34);

    public Wick(Fineness fineness) : base(fineness, Seat)
    {
        var body = new Blob(V(0, 0.25f, 0.15f), V(1.08f, 0.86f, 1.42f));
        // The strap starts as a flat ring and is sized first, so that Turn makes its z scale the
        // height. 1.085 and 0.865 are just over the body's radii of 1.08 and 0.86; any less and it
        // would sink into the skin.
        Put(Ball(body, 7).Paint(point => Mix(Cream, Mix(Hex(0xFFD75E), Honey, point.Y - 0.3f), point.Y * 4)).Wet(0.4f),
            Ring(1, 0.035f, 24, 4).Size(1.085f, 3, 0.865f).Turn(90).Move(body.Center - V(0, 0, 0.15f)).Paint(Leather).Ink(0),
            body.Wrap(Lip(0.52f, 0.16f, 0.045f), 0, 2, 0.01f));
        Pair(body.Wrap(Cone(0.06f, 0.15f).Size(1, 1, 0.5f), 14, 3, 0.04f).Paint(White).Ink(0.4f));
        Pair(new (float Around, float Up, float Size)[] { (58, 14, 0.13f), (118, 30, 0.15f), (142, 24, 0.11f), (150, 42, 0.13f) }
            .Select(spot => body.Wrap(Spot(spot.Size, spot.Size, 0.02f), spot.Around, spot.Up).Paint(Hex(0xFF8A3A))));
        Put(Saddle(0.62f, Leather));
        Gaze(Body, body, 30, 27, 0.24f, Hex(0xB5702E));

        LimbPair("Fin", Body, V(1, 0.3f, 0.2f), new Motion(V(0, 22, 6), Beats: 2),
            Fan(0.75f, 36).Paint(point => Mix(Gold, Fin, point.X * 2)).Turn(-85, 30, 22).Move(0.95f, 0.3f, 0.2f));
        // Painted while the fan still lies along x, since after the turns x no longer measures the
        // way out to its edge.
        Limb("Tail", Body, V(0, 0.4f, -1.1f), new Motion(V(0, 24, 0)))
            .Put(Fan(1.05f, 42, 4, 0.12f).Paint(point => Mix(Gold, Fin, point.X * 1.5f)).Turn(0, 0, 22).Turn(0, 90).Move(0, 0.42f, -1.08f));

        var hook = V(0, 1.62f, 2.05f);
        Limb("Rod", Body, V(0, 0.9f, 1), new Motion(V(4, 0, 3)))
            .Put(Tube([V(0, 0.85f, 0.95f), V(0, 1.45f, 1.25f), V(0, 1.78f, 1.72f), hook], [0.09f, 0.055f, 0.04f], 6, 9).Tone(Honey));
        Limb("Lantern", "Rod", hook, new Motion(V(14, 0, 8), Lag: 0.25f))
            .Put(Lantern(Hex(0x2FA8C8), Lamp).Select(shape => shape.Move(hook)));
        Light("Flame", hook - V(0, 0.36f, 0), 0.7f, Lamp);
    }
}
