/*
 * Builds the sailor with hammer and shield, and gives the poses of its attack. The constructor
 * adds body, clothes, face, hair and gear in turn, with colours and some measures chosen by
 * gender; Helmet and RoundShield return shapes made around their own origin, which the constructor
 * then puts in place. WindUp, Strike and Deck are read later by SailorMoves.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>The widest: a horned helmet, a round shield on the back, a hammer.</summary>
public sealed class Shellguard : Sailor
{
    private static readonly Vector3 Green = Hex(0x35C46A), Moss = Hex(0x1F8F5A), Steel = Hex(0xB9C4E8);

    public Shellguard(Fineness fineness, Gender gender) : base(fineness, gender, bulk: 1.3f)
    {
        var (skin, hair) = IsFemale ? (Hex(0xFFCBA4), Hex(0xFFD866)) : (Hex(0xE0A070), Hex(0xB5512A));
        Limbs(Green, Gold, skin, Hex(0x6B4A3A), Leather);
        Skirt(Moss, Gold, IsFemale ? 0.24f : 0.38f, IsFemale ? 0.14f : 0.06f);
        Coat(Green, Moss, Leather);
        // Tilted before it is moved, so that it leans on the shoulder instead of swinging around
        // the figure's origin.
        Pair(Lathe(12, (0.22f, 0), (0.215f, 0.06f), (0.15f, 0.15f), (0, 0.2f)).Tone(Gold).Wet(0.6f).Turn(0, 0, -32)
            .Move(Shoulder + V(0.03f, -0.01f, 0)));
        Face(skin, IsFemale ? Hex(0x2FB673) : Hex(0x9A5B24), hair * 0.7f, frown: 10, mouthLift: IsFemale ? 0 : 0.05f);
        Put(HairCap(hair, crown: 50));
        if (IsFemale)
            Pair(Plait(hair, Coral, 0.115f, V(0.38f, 1.42f, -0.06f), V(0.44f, 1.2f, 0.14f), V(0.33f, 0.98f, 0.33f), V(0.3f, 0.7f, 0.39f)));
        else
            Beard(hair, 0.17f);

        Wear(12, Helmet());
        // The part's pivot is on the body's axis and the shield 0.42 behind it, so turning the
        // part carries the shield around the body. The -82 stands the face-up shield almost
        // upright, facing backwards.
        Part(Shield, Chest, V(0, 0.8f, 0)).Put(RoundShield().Select(shape => shape.Turn(-82).Move(0, 0.74f, -0.42f)));
        // The point given first is at 1.05, the height of the hammer's head; move them together.
        Hold(V(0, 1.05f, 0),
            Rod(V(0, -0.3f, 0), V(0, 1.3f, 0), 0.05f).Tone(Wood),
            Ball(0.08f).Move(0, -0.32f, 0).Tone(Gold),
            Box(0.36f, 0.38f, 0.62f, 0.07f).Move(0, 1.05f, 0).Tone(Steel).Wet(0.5f),
            Box(0.41f, 0.43f, 0.14f, 0.03f).Move(0, 1.05f, 0).Tone(Gold).Wet(0.5f));
    }

    public override Vector3 Backdrop => Hex(0xC4EE9A);

    /// <summary>
    /// A dunk sinks by this much and 3 more, so it follows the height of the ride's seat.
    /// </summary>
    public override float Deck => Mossback.Seat;

    /// <summary>
    /// Chest and head turn against each other, 26 and -20, to keep the face forward. Shield at 125
    /// brings the shield off the back, and Strike keeps it near there.
    /// </summary>
    public override Pose WindUp => new()
    {
        Chest = V(-14, 26, 0), Head = V(6, -20, 0), ArmR = V(-60, 0, 105), Weapon = V(-55, 0, -18), ArmL = V(-50, 0, -15), Shield = 125,
    };

    /// <summary>
    /// The weapon goes from -55 to 66 about X between WindUpTime and StrikeTime, 121 degrees in
    /// 0.12 s.
    /// </summary>
    public override Pose Strike => new()
    {
        Hips = V(8, -8, 0), Chest = V(16, -20, 0), Head = V(-18, 22, 0), ArmR = V(-72, 0, 12), Weapon = V(66, 14, 0), ArmL = V(0, 0, -25),
        Shield = 115,
    };

    /// <summary>
    /// The horns are given for one side and placed on both by OnSide; their last radius of 0 closes
    /// them to a point.
    /// </summary>
    private IEnumerable<Shape> Helmet() =>
    [
        Lathe(16, (0.43f, 0), (0.41f, 0.14f), (0.3f, 0.29f), (0.14f, 0.36f), (0, 0.38f)).Tone(Green).Wet(0.5f).Smooth(60),
        Lathe(16, (0.42f, -0.025f), (0.465f, -0.01f), (0.46f, 0.08f), (0.41f, 0.095f)).Tone(Gold).Wet(0.5f),
        Tube([V(0, 0.06f, 0.43f), V(0, 0.29f, 0.3f), V(0, 0.38f, 0), V(0, 0.29f, -0.3f), V(0, 0.06f, -0.43f)], [0.035f], 6, 10, 1.6f,
            V(0, 0, 1)).Tone(Gold),
        .. Sides.Select(side => Tube([V(0.33f, 0.15f, 0), V(0.58f, 0.22f, 0.02f), V(0.66f, 0.42f, 0.05f), V(0.58f, 0.62f, 0.08f)],
            [0.12f, 0.11f, 0.075f, 0], 8, 8).Paint(Hex(0xE8C08A), White).OnSide(side)),
    ];

    /// <summary>Lies face up: a turtle's plates in a golden rim.</summary>
    private IEnumerable<Shape> RoundShield() =>
    [
        Lathe(18, (0.52f, -0.02f), (0.42f, 0.08f), (0, 0.14f)).Tone(Moss),
        Ring(0.54f, 0.055f, 20).Paint(Gold).Wet(0.6f),
        Lathe(8, (0.16f, 0.11f), (0.12f, 0.2f), (0, 0.24f)).Tone(Gold).Wet(0.7f).Smooth(60),
        .. Enumerable.Range(0, 6).Select(plate =>
            Turned(6, (0.16f, 0), (0.11f, 0.05f), (0, 0.06f)).Paint(Green, Hex(0x9BF07A)).Turn(11).Move(0, 0.085f, 0.33f)
                .Turn(0, plate * 60).Ink(0)),
    ];
}
