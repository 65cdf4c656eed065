/*
 * Dresses the shared sailor's body with its own clothes, hair and weapon, and supplies the poses
 * for its attack. The constructor works through the body, then the head, then hat and weapon. A
 * bare Put or Pair adds to whichever part was opened last, so its place in that order decides what
 * it moves with.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A tall upright line: a knitted cap, a yellow scarf, a long harpoon.</summary>
public sealed class Harpooner : Sailor
{
    private static readonly Vector3 Red = Hex(0xF0443F), Denim = Hex(0x3B54A8), Wool = Hex(0xFFF8F0);

    public Harpooner(Fineness fineness, Gender gender) : base(fineness, gender, bulk: 1)
    {
        var (skin, hair) = (Hex(0xFFC9A0), IsFemale ? Hex(0xFF7338) : Hex(0x8A4F2C));
        Limbs(Red, Wool, skin, IsFemale ? Wool : Denim * 0.8f, Leather);
        // A hem at 0.28 cuts Stride to 0.84; without a skirt it stays 1.
        if (IsFemale) Skirt(Denim, Wool, 0.28f, 0.15f);
        Coat(Red, Wool, Leather);
        // Coat has left the chest open, so the ring goes there. The loose ends go to the cape
        // below, which a pose can blow about.
        Put(Ring(0.19f, 0.075f).Move(0, 1.04f, 0).Tone(Oilskin));
        At(Hips).Put(Ring(0.11f, 0.045f, 12).Turn(0, 0, 80).Move(-0.3f, 0.5f, -0.08f).Tone(Hex(0xE8C58A)));
        At(Cape).Put(ScarfEnd(-1, 0.72f), ScarfEnd(1, 0.55f));

        Face(skin, IsFemale ? Hex(0x19B6C9) : Hex(0x4A7BE8), hair * 0.6f, frown: 8);
        Put(HairCap(hair, crown: 55), Lock(hair, new(12, 52), new(-42, 20), 0.1f), Lock(hair, new(6, 52), new(44, 24)));
        if (IsFemale)
        {
            // The locks must be added before At opens the tail, or they would swing with the
            // plait.
            Pair(Lock(hair, new(60, 34), new(66, -38)));
            At(Tail).Put(Plait(hair, Oilskin, 0.19f, V(0, 1.42f, -0.3f), V(0, 1.22f, -0.54f), V(0, 0.85f, -0.6f), V(0, 0.45f, -0.66f)));
        }
        else
        {
            Pair(Lock(hair, new(72, 26), new(74, -16), 0.06f), Lock(hair, new(150, 0), new(135, -52)));
        }

        Wear(15,
            Lathe(16, (0.39f, -0.01f), (0.45f, 0.01f), (0.455f, 0.11f), (0.39f, 0.14f)).Tone(Wool).Smooth(70),
            Lathe(16, (0.462f, 0.04f), (0.464f, 0.08f)).Paint(Denim).Ink(0),
            Lathe(16, (0.41f, 0.11f), (0.42f, 0.2f), (0.35f, 0.31f), (0.19f, 0.39f), (0, 0.41f)).Tone(Red).Smooth(70),
            Ball(0.105f, 3).Move(0, 0.47f, 0).Tone(Denim));
        // The grip is 0.53 above the ground, so the shaft's lower end at -0.56 just reaches the
        // soles. The blade's point is at 1.46 + 0.66 = 2.12, and the muzzle lies slightly below it
        // at 2.05.
        Hold(V(0, 2.05f, 0),
            Rod(V(0, -0.56f, 0), V(0, 1.45f, 0), 0.036f).Tone(Hex(0x9A5B34)),
            Lathe(8, (0.045f, 1.2f), (0.072f, 1.24f), (0.062f, 1.42f), (0.04f, 1.48f)).Tone(Gold).Wet(0.5f),
            Plate(0.075f, 0.028f, new(0, 0.66f), new(0.12f, 0.34f), new(0.22f, -0.04f), new(0.05f, 0.1f), new(0.04f, -0.04f),
                new(-0.04f, -0.04f), new(-0.05f, 0.1f), new(-0.22f, -0.04f), new(-0.12f, 0.34f)).Move(0, 1.46f, 0)
                    .Paint(Hex(0x9FB4E8), White).Wet(0.8f));
    }

    public override Vector3 Backdrop => Hex(0x8FD4F7);

    public override float Deck => Tusker.Seat;

    /// <summary>
    /// The head turns against hips and chest so that the face stays on the foe: about 12 + 30 - 34
    /// = 8 degrees remain.
    /// </summary>
    public override Pose WindUp => new()
    {
        Hips = V(-6, 12, 0), Chest = V(-8, 30, 0), Head = V(4, -34, 0), ArmR = V(10, 0, 100), Weapon = V(68, -36, 0), ArmL = V(-75, 0, -25),
    };

    public override Pose Strike => new()
    {
        Hips = V(10, -10, 0), Chest = V(10, -22, 0), Head = V(-14, 26, 0), ArmR = V(-85, 0, 28), Weapon = V(66, 30, 0),
        ArmL = V(30, 0, -40),
    };

    /// <summary>
    /// From v = 0 at the neck to 1 at the tip, the middle moves from 0.12 to 0.38 sideways and the
    /// width grows from 0.13 to 0.21. The side also shifts the sine, so the two ends don't wave
    /// alike.
    /// </summary>
    private Shape ScarfEnd(int side, float length) => Sheet(1, 6, (u, v) =>
            V(side * (0.12f + 0.26f * v) + (u - 0.5f) * (0.13f + 0.08f * v), 1.04f - 0.36f * v + 0.06f * MathF.Sin(v * 6 + side),
                -0.16f - v * length),
            0.035f)
        .Tone(Oilskin).Windy(0.25f);
}
