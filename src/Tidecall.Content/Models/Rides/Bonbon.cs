/*
 * Builds the whole ride in its constructor from two shells, a pearl and a saddle. The base
 * constructor runs first and sets SeatHeight, which Saddle reads. Both shells come from Valve with
 * the hinge at the origin, so each is flipped or turned before it is moved to Hinge; the other way
 * round it would swing away from its joint.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>An open scallop whose pearl looks out over the bow.</summary>
public sealed class Bonbon : Ride
{
    public const float Seat = 0.5f;

    private const int Ribs = 7;
    private const float Spread = 150;

    private static readonly Vector3 Rose = Hex(0xFF7FA8), Blush = Hex(0xFFC2D4), Nacre = Hex(0xFFF6F4), Hinge = V(0, 0.42f, -1.25f);

    public Bonbon(Fineness fineness) : base(fineness, Seat)
    {
        Put(Valve(2.85f, 0.8f).Size(1, -1, 1).Move(Hinge + V(0, 0.12f, 0)),
            Box(1.1f, 0.3f, 0.4f, 0.1f).Move(Hinge + V(0, 0.03f, -0.02f)).Tone(Gold).Wet(0.5f),
            Ball(0.95f, 0.26f, 1.15f).Move(0, 0.2f, 0.2f).Tone(Hex(0xFF9A8A)));
        Put(Saddle(0.6f, Hex(0x34D1C4)));

        // The lid leans far back: the sea's cameras must see the rider over it.
        Limb("Lid", Body, Hinge, new Motion(V(6, 0, 0))).Put(Valve(1.6f, 0.22f).Turn(-128).Move(Hinge));

        var pearl = new Blob(V(0, 0.68f, 1.08f), new Vector3(0.38f));
        Limb("Pearl", Body, pearl.Center - V(0, 0.3f, 0), new Motion(V(0, 8, 9), Lag: 0.25f))
            .Put(Ball(pearl, 5).Paint(Hex(0xE2CCF5), White).Wet(0.9f).Lit(0.4f), pearl.Wrap(Lip(0.09f, 0.04f, 0.016f), 0, -10))
            .Pair(pearl.Wrap(Spot(0.06f, 0.04f, 0.01f), 44, -8).Paint(Rose));
        Gaze("Pearl", pearl, 26, 12, 0.085f, Hex(0xB04FC8));
    }

    /// <summary>A ribbed shell that spreads ahead from its hinge at the origin and bulges upwards.</summary>
    private Shape Valve(float length, float depth)
    {
        // Falls from 1 straight ahead to about 0.34 at the edges, 75 degrees out. Past 90 degrees
        // the cosine is negative and Pow would give NaN.
        static float Reach(float degrees) => MathF.Pow(MathF.Cos(degrees * Degree), 0.8f);

        return Sheet(Ribs * 2, Fine(6, 4), (u, v) =>
        {
            // Two cells to a rib put the sheet's cuts right on troughs and crests: u = 0 gives rib
            // -1, u = 1/14 gives 1.
            var (degrees, rib) = ((u - 0.5f) * Spread, -MathF.Cos(u * Ribs * MathF.Tau));
            var flat = Toward(degrees) * V(0.95f, 0, 1) * length * Reach(degrees) * (0.04f + v * (0.93f + 0.03f * rib));
            return flat + V(0, depth * MathF.Sin(v * MathF.PI * 0.97f) * Reach(degrees) + 0.04f * v * rib, 0);
        }, 0.09f).PaintFaces((point, normal) =>
        {
            // Finds the angle again by undoing the 0.95 of the layout, which works only while the
            // hinge is still at the origin.
            var degrees = MathF.Atan2(point.X / 0.95f, point.Z) / Degree;
            var outward = new Vector2(point.X, point.Z).Length() / length / Reach(Math.Clamp(degrees, -80, 80));
            var stripe = (int)((degrees / Spread + 0.5f) * Ribs * 2) % 2 == 0 ? Rose : Blush;
            return Mix(Nacre, stripe, normal.Y > 0 ? outward * 2 : outward * outward * 1.1f);
        }).Smooth(30).Wet(0.3f);
    }
}
