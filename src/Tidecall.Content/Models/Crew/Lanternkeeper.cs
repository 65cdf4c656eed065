/*
 * Dresses the shared sailor's body in a wider build and adds a light that hangs from the weapon.
 * The body is made first, then the head, the hat and the weapon, since bare calls to Put and Pair
 * add to the part opened last. The lantern is a part of its own below the weapon, so it can swing
 * while the crook is held still.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>All round: a rain hat, an oilskin coat, and a lantern that swings from a crook.</summary>
public sealed class Lanternkeeper : Sailor
{
    public Lanternkeeper(Fineness fineness, Gender gender) : base(fineness, gender, bulk: 1.16f)
    {
        var (skin, hair) = IsFemale ? (Hex(0xD9976A), Hex(0x5A2E22)) : (Hex(0xF5B088), Hex(0xFFF6EA));
        Limbs(Oilskin, Leather, skin, Hex(0x6B4A3A), Leather);
        // The hem sets Stride: 0.2 gives 0.6 for the woman, 0.3 gives 0.9 for the man.
        Skirt(Oilskin, IsFemale ? Coral : Hex(0xE89A1E), IsFemale ? 0.2f : 0.3f, IsFemale ? 0.2f : 0.14f);
        Coat(Oilskin, Hex(0xE89A1E), Leather);
        Put(Lathe(14, (0.45f, 0.86f), (0.39f, 1), (0.15f, 1.1f)).Size(1, 1, 0.84f).Tone(Oilskin).Smooth(60),
            Box(0.38f, 0.32f, 0.18f, 0.07f).Move(0, 0.66f, -0.35f).Tone(Leather),
            Box(0.09f, 0.1f, 0.04f).Move(0, 0.68f, -0.445f).Paint(Gold));

        // The man's smile ends up 0.054 off the skull, just outside the 0.052 at which the beard
        // lies.
        Face(skin, IsFemale ? Hex(0xD98A2B) : Hex(0x4A6BD8), hair, frown: -10, mouthLift: IsFemale ? 0 : 0.05f);
        Put(HairCap(hair, crown: 50));
        if (IsFemale)
        {
            Pair(Ball(0.18f, 3).Move(0.47f, 1.22f, -0.06f).Tone(hair), Ball(0.075f).Move(0.4f, 1.33f, 0.07f).Paint(Coral));
            Pair(Lock(hair, new(0, 50), new(12, 25), 0.07f), Lock(hair, new(26, 48), new(48, 18), 0.08f));
        }
        else
        {
            Beard(hair, 0.27f);
            // This covers the smaller ball that Face puts at nearly the same spot.
            Put(Ball(0.065f, 3).Move(Skull.At(0, -10, 0.03f)).Tone(Hex(0xF5836A)).Ink(0.5f));
        }

        // The Map pulls down and back what lies behind the middle and below 0.08. A rim point at z
        // -0.66 and y -0.1 gets 0.66 * 0.18 = 0.119 of the offset: 0.05 down and 0.11 back.
        Wear(16,
            Lathe(22, (0.38f, 0), (0.66f, -0.1f), (0.68f, -0.065f), (0.45f, 0.06f), (0.43f, 0.18f), (0.33f, 0.33f), (0.14f, 0.4f),
                (0, 0.41f))
                .Map(point => point + V(0, -0.4f, -0.9f) * MathF.Max(0, -point.Z) * MathF.Max(0, 0.08f - point.Y)).Tone(Oilskin).Wet(0.3f),
            Lathe(22, (0.462f, 0.055f), (0.447f, 0.16f)).Tone(Leather));

        // The crook's end, measured from the grip. Tube, lantern and light all use it, so they
        // move together when it changes.
        var hook = V(0.44f, 1.56f, 0.1f);
        Hold(hook - V(0, 0.43f, 0),
            Tube([V(0, -0.55f, 0), V(0, 0.2f, 0), V(0, 0.95f, 0), V(0.03f, 1.55f, 0), V(0.25f, 1.76f, 0.06f), hook], [0.042f], 6, 20)
                .Tone(Wood * 0.85f));
        // The pivot is the hook itself. The lantern is scaled before it is moved, so its hanging
        // point stays on the hook.
        Part(Charm, Weapon, Hand + hook).Put(Lantern(Hex(0xC2622E), Lamp).Select(shape => shape.Size(1.2f).Move(Hand + hook)));
        Light("Flame", Hand + hook - V(0, 0.43f, 0), 0.7f, Lamp);
    }

    public override Vector3 Backdrop => Hex(0xA9DDF2);

    public override float Deck => Wick.Seat;

    public override Pose WindUp => new()
    {
        Hips = V(0, 18, 0), Chest = V(-6, 42, 0), Head = V(0, -44, 0), ArmR = V(0, 0, 65), Weapon = V(-18, 0, -52), ArmL = V(-55, 0, -20),
    };

    public override Pose Strike => new()
    {
        Hips = V(6, -14, 0), Chest = V(10, -26, 0), Head = V(-12, 32, 0), ArmR = V(-70, 0, 30), Weapon = V(50, 24, -10),
        ArmL = V(25, 0, -50),
    };
}
