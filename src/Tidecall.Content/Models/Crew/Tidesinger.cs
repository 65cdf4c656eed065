/*
 * Builds the sailor with long hair, shell crown and conch, and gives the poses of its attack. The
 * constructor adds body, clothes and face, then one of two hairstyles, then the gear; Tress makes
 * the long strands for both styles, and Crown and Conch return shapes that Wear and Hold put in
 * place. SailorMoves takes WindUp, Strike and Deck from here.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A waterfall of hair, a shell crown, a conch.</summary>
public sealed class Tidesinger : Sailor
{
    private static readonly Vector3 Turquoise = Hex(0x22D3C5), Foam = Hex(0xFFFDF6), Pink = Hex(0xFF8FAE);

    public Tidesinger(Fineness fineness, Gender gender) : base(fineness, gender, bulk: 1)
    {
        var (skin, hair) = IsFemale ? (Hex(0xFFD5B8), Turquoise) : (Hex(0xB97A50), Hex(0x17B0B8));
        Limbs(Foam, Turquoise, skin, Turquoise * 0.85f, Gold * 0.92f);
        Skirt(Foam, Turquoise, IsFemale ? 0.1f : 0.38f, IsFemale ? 0.22f : 0.07f);
        Coat(Foam, Hex(0xA6EEF0), Pink);
        Pair(Ball(0.15f, 0.12f, 0.15f, 3).Move(Shoulder + V(0.02f, 0.01f, 0)).Tone(Gold));

        Face(skin, Hex(0x17A8E0), hair * 0.6f, frown: -6);
        Put(HairCap(hair));
        if (IsFemale)
        {
            Pair(Lock(hair, new(2, 58), new(48, 14), 0.12f),
                Tress(hair, V(0.36f, 1.6f, 0.04f), V(0.45f, 1.3f, 0.08f), V(0.36f, 0.9f, 0.2f), 0.1f));
            // Strands -2 to 2 fan out from 0.12 apart at the root to 0.25 at the tip. The squared
            // terms bring the outer ones forward around the back, and they end higher: at 0.6,
            // against 0.36 for the middle one.
            At(Tail).Put(Enumerable.Range(-2, 5).Select(strand => Tress(
                hair, V(strand * 0.12f, 1.62f, -0.24f), V(strand * 0.18f, 1.1f, -0.42f + strand * strand * 0.035f),
                V(strand * 0.25f, 0.36f + Math.Abs(strand) * 0.12f, -0.56f + strand * strand * 0.03f), 0.19f)));
        }
        else
        {
            // Put, not Pair: the two locks differ, so the parting is uneven.
            Put(Lock(hair, new(30, 60), new(-46, 18), 0.14f), Lock(hair, new(26, 58), new(58, 12), 0.09f));
            // The golden ball hides the root of the ponytail. Everything on Tail moves with the
            // wind and swish of the poses.
            At(Tail).Put(
                Ball(0.12f).Move(0, 1.52f, -0.43f).Tone(Gold),
                Tress(hair, V(0, 1.58f, -0.46f), V(0, 1.2f, -0.64f), V(0.06f, 0.45f, -0.62f), 0.24f));
        }

        Wear(8, Crown());
        // The point lies just above the conch's rim at 0.66; a longer conch needs a higher one.
        Hold(V(0, 0.7f, 0), Conch());
    }

    public override Vector3 Backdrop => Hex(0xFFD0C4);

    public override float Deck => Bonbon.Seat;

    public override Pose WindUp => new()
    {
        Chest = V(-16, 8, 0), Head = V(-14, 0, 0), ArmR = V(-65, 0, 30), Weapon = V(30, 0, -25), ArmL = V(-10, 0, -55),
    };

    /// <summary>
    /// The right arm goes on from -65 to -108 and the left spreads from -55 to -95, while the
    /// head's 18 makes up for the chest's -14.
    /// </summary>
    public override Pose Strike => new()
    {
        Chest = V(8, -14, 0), Head = V(-8, 18, 0), ArmR = V(-108, 0, -32), Weapon = V(64, 22, 0), ArmL = V(15, 0, -95),
    };

    /// <summary>
    /// Adds a point at 0.65 of the way from middle to tip and pushes it forward by 0.06, which
    /// bends the lower half. The strand is thickest at the middle and closes to nothing at the tip:
    /// 0.19 gives 0.133, 0.19, 0.1425 and 0.
    /// </summary>
    private Shape Tress(Vector3 hair, Vector3 root, Vector3 middle, Vector3 tip, float thickness) =>
        Tube([root, middle, Vector3.Lerp(middle, tip, 0.65f) + V(0, 0, 0.06f), tip], [thickness * 0.7f, thickness, thickness * 0.75f, 0],
            8, 9).Paint(Mix(hair, Foam, 0.55f), hair).Lit(0.6f);

    /// <summary>
    /// The side shells are moved out to the ring first and then turned by 66 degrees around the
    /// head, so they face outward where they sit.
    /// </summary>
    private IEnumerable<Shape> Crown() =>
    [
        Ring(0.33f, 0.04f).Move(0, 0.1f, 0).Tone(Gold).Wet(0.5f),
        Fan(0.46f, 58, 5).Turn(0, 0, 90).Paint(Pink, Foam).Turn(-8).Move(0, 0.1f, 0.27f),
        Ball(0.075f, 3).Move(0, 0.16f, 0.35f).Tone(Foam).Wet(0.9f).Glow(0.15f),
        .. Sides.Select(side => Fan(0.27f, 46).Turn(0, 0, 90).Paint(Pink, Foam).Turn(10).Move(0, 0.1f, 0.31f).Turn(0, side * 66)),
    ];

    /// <summary>
    /// The profile is radius and height, and the radius shrinks slightly at three places, such as
    /// 0.125 to 0.115. Faces there look a little upward, so the test on normal.Y paints them as
    /// bands between the whorls. The second shape is the throat, narrowing from the rim down to
    /// 0.42 and made to face up so that it shows from above; the ring covers the seam where both
    /// meet at radius 0.35.
    /// </summary>
    private IEnumerable<Shape> Conch() =>
    [
        Lathe(12, (0.03f, -0.2f), (0.075f, -0.05f), (0.07f, 0), (0.125f, 0.13f), (0.115f, 0.18f), (0.18f, 0.32f), (0.17f, 0.38f),
            (0.23f, 0.52f), (0.35f, 0.66f))
            .Cut(point => point.Y > 0.655f)
            .PaintFaces((point, normal) => normal.Y > 0 ? Hex(0xF2906B) : Mix(Hex(0xFFD9B8), Foam, point.Y * 2)),
        Turned(Fine(12, 8), (0.35f, 0.66f), (0.2f, 0.55f), (0, 0.42f)).Cut(point => point.Y > 0.655f).Facing(0, 1, 0)
            .Paint(Hex(0xD1356B), Pink).Ink(0),
        Ring(0.35f, 0.03f, 12).Move(0, 0.66f, 0).Paint(Pink).Ink(0.6f),
        Ball(0.055f).Move(0, -0.22f, 0).Tone(Gold),
    ];
}
