/*
 * Builds the sailor with the big hat, the cape and the lightning fork, and gives the poses of its
 * attack. The constructor puts body, clothes, hair and gear together; CapeAt and the hat's Brim
 * are surfaces given as formulas, so that trims and ornaments can be placed by the same formula as
 * the cloth they sit on. Bolt supplies the lightning shape for cape, hat and fork. SailorMoves
 * reads WindUp, Strike and Deck when it builds the clips.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A big hat, a cape with a bolt on it, a lightning fork.</summary>
public sealed class Stormcaller : Sailor
{
    private static readonly Vector3 Purple = Hex(0x8446E8), Night = Hex(0x5128B0), Lilac = Hex(0xC9A2FF), Spark = Hex(0xFFF27A);

    public Stormcaller(Fineness fineness, Gender gender) : base(fineness, gender, bulk: 1)
    {
        var (skin, hair) = IsFemale ? (Hex(0xF5BC98), Hex(0xE6E4FF)) : (Hex(0xE8A982), Hex(0x39306B));
        Limbs(Purple, Gold, skin, Night * 0.7f, Hex(0x4A3B63));
        Skirt(IsFemale ? Lilac : Purple, Gold, IsFemale ? 0.16f : 0.38f, IsFemale ? 0.19f : 0.08f);
        Coat(Purple, Gold * 0.9f, Night);
        Put(Lathe(14, (0.36f, 0.93f), (0.3f, 1.02f), (0.13f, 1.1f)).Size(1, 1, 0.82f).Tone(Night));
        // Both sheets come from CapeAt and meet at 0.9 of its length, so the golden hem continues
        // the folds without a gap. The bolt sits 0.05 behind the cape's middle; its 23 degrees are
        // close to the slope there, 0.36 out over 0.8 down.
        At(Cape).Put(
            Sheet(8, 5, (u, v) => CapeAt(u, v * 0.9f), 0.05f).Tone(Night * 1.15f),
            Sheet(8, 1, (u, v) => CapeAt(u, 0.9f + v * 0.1f), 0.05f).Paint(Gold),
            Bolt(0.42f, 0.03f).Turn(23).Move(CapeAt(0.5f, 0.52f) - V(0, 0, 0.05f)).Paint(Spark).Ink(0));

        Face(skin, Hex(0xA45BFF), IsFemale ? Hex(0x8C80C8) : hair, frown: 12);
        Put(HairCap(hair, crown: 50), Lock(hair, new(-22, 50), new(46, 16), 0.11f));
        if (IsFemale)
        {
            Pair(Lock(hair, new(62, 34), new(64, -46), 0.11f));
            // Five curls around the back of the head, at 104 to 256 degrees with 180 in the
            // middle, and heights alternating between -30 and -22. On Tail they swing with the
            // wind.
            At(Tail).Put(Enumerable.Range(0, 5).Select(curl =>
                Ball(0.19f, 3).Move(Skull.At(104 + curl * 38, -30 + curl % 2 * 8)).Tone(hair)));
        }
        else
        {
            Pair(Moustache(hair)).Put(Skull.Plant(Cone(0.06f, 0.16f), 0, -46, -0.02f).Tone(hair));
        }

        Wear(17, BigHat());
        Hold(V(0, 1.5f, 0), Fork());
        // Sits at the same 1.5 above the hand as the point given to Hold. The halo itself is added
        // by Kindle, once the template exists.
        Light("Spark", Hand + V(0, 1.5f, 0), 0.45f, Spark);
    }

    public override Vector3 Backdrop => Hex(0xDDBBFF);

    public override float Deck => Kite.Seat;

    public override Pose WindUp => new()
    {
        Chest = V(-12, 16, 6), Head = V(-14, -8, 0), ArmR = V(-45, 0, 85), Weapon = V(6, 0, -30), ArmL = V(-10, 0, -70),
    };

    public override Pose Strike => new()
    {
        Hips = V(6, -10, 0), Chest = V(10, -18, 0), Head = V(-14, 22, 0), ArmR = V(-80, 0, 25), Weapon = V(48, 30, -6),
        ArmL = V(25, 0, -65),
    };

    /// <summary>
    /// u runs across the cape, 62.5 degrees to each side of the back, and v from the top at 0.99
    /// down to 0.19. The four folds are scaled by v, so the cape is smooth at the neck and deepest
    /// in folds at the hem.
    /// </summary>
    private static Vector3 CapeAt(float u, float v) =>
        Toward(180 + (u - 0.5f) * 125) * (0.25f + 0.36f * v + 0.03f * v * MathF.Cos(u * 4 * MathF.Tau)) + V(0, 0.99f - 0.8f * v, 0);

    /// <summary>
    /// The outline is 1 tall and scaled by height at the end. Depth is divided by height first so
    /// that it comes out as asked: 0.03 / 0.42 * 0.42 = 0.03.
    /// </summary>
    private Shape Bolt(float height, float depth) => Plate(depth / height, 0.03f,
        new(0.22f, 0.5f), new(-0.26f, -0.08f), new(-0.03f, -0.08f), new(-0.18f, -0.5f), new(0.28f, 0.13f), new(0.05f, 0.13f)).Size(height);

    private IEnumerable<Shape> BigHat()
    {
        // The brim widens from 0.38 to 0.74 and curls up with the square of v, in three waves; its
        // edge lies between 0.01 and 0.19 high.
        static Vector3 Brim(float u, float v) =>
            Toward(u * 360) * (0.38f + 0.36f * v) + V(0, v * v * (0.1f + 0.09f * MathF.Cos(u * 3 * MathF.Tau)), 0);

        // Shared by brim and rim, so that their corners line up around the edge.
        var steps = Fine(24, 12);
        return
        [
            Sheet(steps, 2, Brim, 0.04f).Tone(Night * 1.2f),
            Grid(steps, 4, true, (u, v) => Brim(u, 1 + 0.08f * MathF.Cos(v * MathF.Tau)) + V(0, 0.035f * MathF.Sin(v * MathF.Tau), 0))
                .Smooth(100).Paint(Gold).Ink(0.5f),
            Tube([V(0, 0, 0), V(0, 0.28f, 0), V(-0.03f, 0.55f, -0.08f), V(-0.2f, 0.72f, -0.26f)], [0.42f, 0.31f, 0.16f, 0], 14, 8)
                .Tone(Purple),
            Lathe(14, (0.43f, 0.02f), (0.385f, 0.14f)).Tone(Gold),
            Bolt(0.5f, 0.06f).Turn(-14, 24, -12).Move(0.22f, 0.3f, 0.33f).Paint(Gold, Spark).Glow(0.2f),
        ];
    }

    /// <summary>
    /// The bolt reaches from 1.27 to 1.77 and stays between the prongs, which end at 1.86. The ball
    /// at 1.12 covers the joint where they leave the rod.
    /// </summary>
    private IEnumerable<Shape> Fork() =>
    [
        Rod(V(0, -0.54f, 0), V(0, 1.15f, 0), 0.038f).Tone(Purple),
        Ball(0.085f).Move(0, 1.12f, 0).Tone(Gold),
        Ball(0.06f).Move(0, -0.55f, 0).Tone(Gold),
        Bolt(0.5f, 0.05f).Move(0, 1.52f, 0).Paint(Spark, White).Glow(0.8f).Ink(0.6f),
        .. Sides.Select(side =>
            Tube([V(0, 1.12f, 0), V(0.22f, 1.26f, 0), V(0.26f, 1.55f, 0), V(0.17f, 1.86f, 0)], [0.05f, 0.065f, 0.05f, 0], 6, 8)
                .Tone(Gold).Wet(0.6f).OnSide(side)),
    ];
}
