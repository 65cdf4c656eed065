/*
 * Builds a boat in its constructor, with Hull as the one formula for bottom, sides and rail. The
 * bottom covers -0.6 to 0.6 across and the mirrored sides go on from 0.6 to 1, with the same steps
 * along, so that their seams meet. HalfWidth narrows hull and deck alike. Seat is the height of
 * the deck and of the things on it too, not just of the rider.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A red boat that takes itself for a narwhal: a tusk, flippers and a fluke.</summary>
public sealed class Tusker : Ride
{
    public const float Seat = 0.55f;

    private const float HalfLength = 1.7f;

    private static readonly Vector3 Red = Hex(0xF0443F), Fin = Hex(0x2FD6D0);

    public Tusker(Fineness fineness) : base(fineness, Seat)
    {
        var steps = Fine(14, 8);
        Put(Sheet(6, steps, (u, v) => Hull((u - 0.5f) * 1.2f, v), 0.1f).Tone(Cream).Smooth(50));
        Pair(
            Sheet(2, steps, (u, v) => Hull(0.6f + 0.4f * u, v), 0.1f).Tone(Red),
            Tube([.. Enumerable.Range(0, 11).Select(i => Hull(1, i / 10f))], [0.09f, 0.1f, 0.09f], 6, 20).Tone(Gold));
        // Stops at 95% of the length, because the width shrinks to nothing at the ends. Planks are
        // 1 / 3.3 = 0.3 m wide, and 5 * 3.3 = 16.5 centres one of them on x = 0.
        Put(Grid(6, steps, false, (u, v) => V((u * 2 - 1) * HalfWidth(v * 1.9f - 0.95f) * 0.88f, Seat, (v * 1.9f - 0.95f) * HalfLength))
            .Facing(0, 1, 0).PaintFaces((point, _) => Wood * (MathF.Floor((point.X + 5) * 3.3f) % 2 == 0 ? 1.12f : 0.98f)).Ink(0)
            .Lit(0.7f));
        Put(Lathe(10, (0.18f, 0), (0.23f, 0.12f), (0.23f, 0.26f), (0.18f, 0.38f)).Move(-0.42f, Seat, -1.02f)
                .PaintFaces((point, _) => MathF.Abs(point.Y - Seat - 0.19f) < 0.06f ? Gold : Wood * 0.85f),
            Ring(0.19f, 0.06f, 12).Move(0.38f, Seat + 0.06f, -1.02f).Tone(Cream));

        var head = new Blob(V(0, 0.66f, 1.6f), V(0.56f, 0.5f, 0.55f));
        Put(Ball(head, 5).Paint(point => Mix(Cream, Red * 1.04f, (point.Y - 0.42f) * 9)).Wet(0.35f),
            head.Wrap(Lip(0.24f, 0.09f, 0.022f), 0, -14),
            head.Plant(Tusk(), 0, 34, -0.04f));
        Gaze(Body, head, 36, 12, 0.135f, Hex(0x2C6AD8));

        LimbPair("Flipper", Body, V(0.85f, 0.2f, 0.5f), new Motion(V(0, 14, 14)),
            Ball(0.5f, 0.07f, 0.25f, 3).Map(point => point - V(0, 0, 0.6f * point.X * point.X)).Turn(0, 28, 10).Move(1.2f, 0.26f, 0.35f)
                .Tone(Fin));
        Limb("Fluke", Body, V(0, 0.4f, -1.55f), new Motion(V(14, 0, 0), Lag: 0.25f))
            .Put(Tube([V(0, 0.3f, -1.5f), V(0, 0.45f, -1.95f), V(0, 0.8f, -2.15f)], [0.3f, 0.18f, 0.09f], 8, 6).Tone(Red))
            .Pair(Ball(0.38f, 0.06f, 0.2f, 3).Turn(0, 30, 12).Move(0.28f, 0.86f, -2.3f).Tone(Fin));
    }

    /// <summary>
    /// Abs is needed because Pow of a negative number with a fractional exponent is NaN; Max gives
    /// a width of 0 beyond either end.
    /// </summary>
    private static float HalfWidth(float along) => 0.98f * MathF.Sqrt(MathF.Max(0, 1 - MathF.Pow(MathF.Abs(along), 2.9f)));

    /// <summary>Across runs from the keel (0) to the right rail (1), along from stern to bow.</summary>
    private static Vector3 Hull(float across, float along)
    {
        // The sine crowds the cuts towards stern and bow: along 0, 0.25 and 0.5 give s = -1, -0.71
        // and 0.
        var s = MathF.Sin((along - 0.5f) * MathF.PI);
        var (keel, rail) = (-0.3f + 0.25f * s * s * s * s, 0.68f + 0.2f * s * s);
        // Amidships, Hull(0.6, 0.5) gives x = 0.98 * 0.81 = 0.79 and y = -0.3 + 0.98 * 0.36 =
        // 0.05.
        return V(HalfWidth(s) * MathF.Sin(across * MathF.PI / 2), float.Lerp(keel, rail, MathF.Pow(MathF.Abs(across), 2)), s * HalfLength);
    }

    /// <summary>
    /// The radius reaches 0 at turn 7, 1.12 m up. A stripe is one profile step high, and is painted
    /// before Plant tilts the tusk.
    /// </summary>
    private Shape Tusk() => Lathe(8, [.. Enumerable.Range(0, 8).Select(turn => (0.15f * (1 - turn / 7f), turn * 0.16f))])
        .PaintFaces((point, _) => (int)(point.Y / 0.16f) % 2 == 0 ? White : Hex(0xE0CDB0)).Smooth(70).Wet(0.4f);
}
