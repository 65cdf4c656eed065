/*
 * Builds a manta in its constructor: body and head stay still, while horns, wings and tail are
 * limbs. A wing is cut in two at row 3 of 5, and WingAt is the one formula behind both pieces and
 * the joint between them. Wing paints its checks by solving that formula backwards, so a change to
 * WingAt must be made there too.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A checked manta with bows on its tail.</summary>
public sealed class Kite : Ride
{
    public const float Seat = 0.6f;

    private static readonly Vector3 Violet = Hex(0x9A74F5), Lilac = Hex(0xE2D2FF), Belly = Hex(0xF6F0FF);

    public Kite(Fineness fineness) : base(fineness, Seat)
    {
        var body = new Blob(V(0, 0.2f, 0.15f), V(0.9f, 0.4f, 1.3f));
        var head = new Blob(V(0, 0.34f, 1.05f), V(0.62f, 0.38f, 0.55f));
        Put(Ball(body, 5).Paint(Skin).Wet(0.35f), Ball(head, 5).Paint(Skin).Wet(0.35f), head.Wrap(Lip(0.2f, 0.06f, 0.02f), 0, -2));
        Put(Saddle(0.6f, Hex(0xD9408F)));
        Gaze(Body, head, 30, 24, 0.125f, Hex(0x1D9FAF));

        LimbPair("Horn", Body, V(0.42f, 0.25f, 1.3f), new Motion(V(10, 8, 0), Lag: 0.25f),
            Tube([V(0.42f, 0.22f, 1.25f), V(0.58f, 0.26f, 1.68f), V(0.38f, 0.32f, 1.98f)], [0.15f, 0.12f, 0.04f], 6, 6).Tone(Lilac));
        LimbPair("Wing", Body, V(0.55f, 0.25f, 0), new Motion(V(0, 0, 8)), Wing(0, 3));
        // The joint is the middle of the seam, as row 3 / 5 = 0.6; if one moves, the other must
        // follow.
        LimbPair("Tip", "Wing*", WingAt(0.5f, 0.6f), new Motion(V(0, 0, 18), Lag: 0.125f), Wing(3, 5));

        Vector3[] tail = [V(0, 0.25f, -1), V(0, 0.4f, -1.7f), V(0.1f, 0.75f, -2.2f), V(-0.05f, 0.85f, -2.8f)];
        Limb("Tail", Body, tail[0], new Motion(V(5, 14, 0), Lag: 0.25f)).Put(Tube(tail, [0.16f, 0.06f, 0.04f, 0.02f], 6, 9).Tone(Violet));
        foreach (var (t, paint) in new[] { (0.45f, Gold), (0.72f, Coral), (0.98f, Gold) })
            Put(Sides.Select(side => Cone(0.11f, 0.24f).Move(0, -0.24f, 0).Turn(0, 0, side * 90).Move(Along(tail, t)).Tone(paint)));
    }

    /// <summary>
    /// Belly colour at y = 0.18 gives way to the full back colour at about 0.35, where 0.17 * 6
    /// reaches 1.
    /// </summary>
    private static Vector3 Skin(Vector3 point) => Mix(Belly, Mix(Violet, Lilac, point.Z * 0.3f), (point.Y - 0.18f) * 6);

    /// <summary>
    /// The 1.02 leaves the wing 0.044 m wide at v = 1, so that Wing can divide by this width.
    /// </summary>
    private static Vector3 WingAt(float u, float v) =>
        V(0.55f + v * 1.45f, 0.24f + 0.2f * v * v + 0.14f * MathF.Sin(u * MathF.PI) * (1 - v),
            0.2f - 0.3f * v + (u - 0.5f) * 2.2f * (1.02f - v));

    /// <summary>Some of the five rows of checks, counted from the body.</summary>
    private Shape Wing(int fromRow, int toRow) => Sheet(6, toRow - fromRow, (u, v) => WingAt(u, float.Lerp(fromRow, toRow, v) / 5), 0.1f)
        .PaintFaces((point, _) =>
        {
            var v = (point.X - 0.55f) / 1.45f;
            var u = (point.Z - 0.2f + 0.3f * v) / (2.2f * (1.02f - v)) + 0.5f;
            // Column plus row picks the colour: u = 0.55 and v = 0.31 is column 3, row 1, an even
            // sum, so Violet.
            return v > 0.8f ? Gold : ((int)(u * 6) + (int)(v * 5)) % 2 == 0 ? Violet : Lilac;
        }).Wet(0.3f);
}
