/*
 * Builds small still lifes of treasure and turns each into a sprite. Reading a picture property
 * starts an empty rig, adds a container and then a heap of loose pieces, and passes the finished
 * figure to Portrait.StillLife. The container methods that something is heaped on return Treasure,
 * so Pearls or Coins can follow; those return Rig and end the chain. No part is opened, so all
 * shapes land in the root and stand in fixed coordinates, and a heap's foot must match the height
 * of its container.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>Pictures of coins, pearls and what they are kept in, for the shop and the goals.</summary>
internal sealed class Treasure() : Rig(Fineness.CloseUp)
{
    private static readonly Vector3 Nacre = Hex(0xF6EEFF), Rose = Hex(0xFFA9C4), Burlap = Hex(0xE2B06C), Crystal = Hex(0x3FE0D2);

    public static Sprite ClosedChest => Picture("Closed chest", still => still.Chest(lidAngle: 0));

    /// <summary>
    /// The chest body is a closed box with its top at 0.85, so the heap rests on it instead of
    /// filling it.
    /// </summary>
    public static Sprite PearlChest => Picture("Pearl chest", still => still.Chest(lidAngle: 75).Pearls(V(0, 0.92f, 0), 0.62f, 17));

    public static Sprite CoinChest => Picture("Coin chest", still => still.Chest(lidAngle: 75).Coins(V(0, 0.88f, 0), 0.6f, 22));

    public static Sprite PearlShell => Picture("Pearl shell", still => still.Shell().Pearls(V(0, 0.24f, 0.05f), 0.36f, 7));

    public static Sprite FewPearls => Picture("Few pearls", still => still.Pearls(default, 0.26f, 4));

    public static Sprite CoinSack => Picture("Coin sack", still => still.Sack().Coins(V(0, 1.3f, 0), 0.3f, 9));

    public static Sprite FewCoins => Picture("Few coins", still => still.Coins(default, 0.36f, 8));

    public static Sprite CoinBarrel => Picture("Coin barrel", still => still.Barrel().Coins(V(0, 1.32f, 0), 0.46f, 16));

    public static Sprite DustJar => Picture("Dust jar", still => still.Jar());

    private static Sprite Picture(string name, Func<Treasure, Rig> arrange) => Portrait.StillLife(arrange(new Treasure()).ToFigure(name));

    /// <summary>Places on a low mound, from its top outwards.</summary>
    private static IEnumerable<Vector3> Heap(float radius, int count) => Enumerable.Range(0, count).Select(i =>
    {
        // The square root spreads the places evenly over the area. With a count of 4, reach runs
        // 0, 0.58, 0.82, 1, and the height falls from 0.62 of the radius to 0. The count must be
        // at least 2, as 1 divides zero by zero.
        var reach = MathF.Sqrt(i / (count - 1f));
        return Toward(i * 137.508f) * radius * reach * V(1, 1, 0.72f) + V(0, radius * 0.62f * (1 - reach * reach), 0);
    });

    private Rig Pearls(Vector3 foot, float radius, int count) =>
        Put(Heap(radius, count).Select(place => Ball(0.19f, 4).Paint(Hex(0xD9C4F5), Nacre).Wet(1).Lit(0.3f).Ink(0.7f).Move(foot + place)));

    /// <summary>
    /// Only the sunken face, at 0.05, passes the height test, so painting must come before Turn and
    /// Move. Tilt and heading derive from the index (24, 36, 48 degrees; -50, -3, 44), which keeps
    /// the mesh fingerprint the same on each run.
    /// </summary>
    private Rig Coins(Vector3 foot, float radius, int count) => Put(Heap(radius, count).Select((place, i) =>
        Lathe(14, (0.22f, 0), (0.22f, 0.07f), (0.16f, 0.07f), (0.15f, 0.05f), (0, 0.05f))
            .Paint(point => point.Y is > 0.04f and < 0.06f ? Hex(0xFFE680) : Gold).Wet(0.6f).Lit(0.35f).Ink(0.6f)
            .Turn(24 + i % 3 * 12, i * 47 % 100 - 50).Move(foot + place)));

    private Treasure Chest(float lidAngle)
    {
        const float Height = 0.85f, Half = 0.55f;
        Put(Box(1.6f, Height, 2 * Half, 0.05f).Tone(Wood).Move(0, Height / 2, 0), OnLid(Arch(1.6f, Half).Tone(Wood)));
        Put(Box(1.68f, 0.13f, 1.18f, 0.03f).Tone(Gold).Move(0, Height - 0.06f, 0));
        Put(Box(1.68f, 0.12f, 1.18f, 0.03f).Tone(Gold).Move(0, 0.05f, 0));
        Pair(Box(0.17f, Height, 1.16f, 0.02f).Tone(Gold).Move(0.56f, Height / 2, 0));
        Pair(OnLid(Arch(0.17f, Half + 0.04f).Tone(Gold).Move(0.56f, -0.02f, 0)));
        Put(Box(0.3f, 0.36f, 0.1f, 0.04f).Paint(Hex(0xFFE680)).Move(0, Height - 0.14f, 0.6f));
        Put(Box(0.07f, 0.15f, 0.04f).Paint(Dark).Ink(0).Move(0, Height - 0.15f, 0.65f));
        return this;

        // Brings the lid's back edge to the x axis, turns it there, then sets that axis on the
        // body's upper back edge. A positive angle lifts the front.
        Shape OnLid(Shape shape) => shape.Move(0, 0, Half).Turn(-lidAngle).Move(0, Height, -Half);

        // Nine points, 22.5 degrees apart, make a half oval; the quarter turn lays the plate's
        // depth along x.
        Shape Arch(float width, float radius) =>
            Plate(width, 0.02f, [.. Enumerable.Range(0, 9).Select(i => OnArch(i * MathF.PI / 8) * radius)]).Turn(0, 90);

        static Vector2 OnArch(float angle) => new(MathF.Cos(angle), MathF.Sin(angle) * 0.85f);
    }

    private Treasure Shell()
    {
        Put(Valve(), Valve().Size(1, -1, 1).Move(0, -0.22f, 0.75f).Turn(-78).Move(0, 0.22f, -0.62f));
        return this;

        // Exactly 20 sides match the 20 slices, so each side gets one colour. Squeezing z first
        // would shift faces out of their slices.
        static Shape Valve() => Turned(20, (0, -0.12f), (0.55f, -0.04f), (0.92f, 0.22f), (0.82f, 0.24f), (0.5f, 0.08f), (0, 0.03f))
            .PaintFaces((middle, _) => Slice(middle, 20) % 2 == 0 ? Rose : Hex(0xFFD3DE)).Size(1, 1, 0.8f).Lit(0.4f);
    }

    private Treasure Sack()
    {
        Put(Lathe(14, (0.45f, 0), (0.74f, 0.2f), (0.78f, 0.52f), (0.6f, 0.86f), (0.38f, 1.04f), (0.56f, 1.28f)).Tone(Burlap));
        Put(Ring(0.4f, 0.06f).Tone(Coral).Move(0, 1.03f, 0));
        return this;
    }

    private Treasure Barrel()
    {
        Put(Turned(16, (0.58f, 0), (0.72f, 0.4f), (0.72f, 0.9f), (0.6f, 1.3f))
            .PaintFaces((middle, _) => Slice(middle, 16) % 2 == 0 ? Wood : Wood * 1.12f));
        // The hoops follow the bulge: at 0.26 the staves are about 0.67 from the axis, at 1.03
        // about 0.68.
        Put(Ring(0.68f, 0.055f).Tone(Gold).Move(0, 0.26f, 0), Ring(0.69f, 0.055f).Tone(Gold).Move(0, 1.03f, 0));
        return this;
    }

    private Rig Jar() => Put(
        Lathe(14, (0.42f, 0), (0.62f, 0.2f), (0.62f, 0.66f), (0.4f, 0.92f), (0.48f, 1.04f)).Tone(Hex(0x4E9FE0)).Wet(0.8f),
        Ring(0.62f, 0.045f).Tone(Gold).Move(0, 0.44f, 0),
        Shard(0.2f, 0.85f, 0), Shard(0.14f, 0.62f, 30).Move(-0.14f, 0, 0.06f), Shard(0.14f, 0.56f, -32).Move(0.14f, 0, 0.06f));

    /// <summary>
    /// Painted upright, so the gradient follows the crystal when it leans. It leans about its foot
    /// before being lifted to 0.95, just below the jar's top at 1.04.
    /// </summary>
    private static Shape Shard(float radius, float height, float lean) =>
        Turned(5, (radius * 0.7f, 0), (radius, height * 0.66f), (0, height)).Flat().Paint(Crystal * 0.8f, Hex(0xC4FFF6)).Lit(0.3f)
            .Turn(0, 0, lean).Move(0, 0.95f, 0);
}
