/*
 * Builds the pieces of the bay from Land's ground, rocks, hulls and lamps, each method putting one
 * whole piece around the origin. Tree and Sheep are small models that the larger pieces place
 * several times. Numbers in neighbouring calls depend on each other, as posts, decks and layers of
 * rock must meet, so a change to one height usually moves what stands on it. EmptyBase and
 * ReturnedLighthouse share their place and are made to fit together.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>The pieces of the home waters.</summary>
internal sealed class LullabyBay(Fineness fineness) : Land(fineness)
{
    public void Jetty()
    {
        Put(Beach(3.6f, 1.2f, 3.4f, 3).Move(3.2f, 0, 0), Meadow(2.4f, 1.9f, 2.3f, 5).Move(3.6f, 0, 0), Bush(V(4.2f, 1.9f, 0.6f), 1));
        // Planks 0.72 wide at steps of 0.8 leave narrow gaps, and the remainder turns them by -2,
        // 0 and 2 degrees in turn. Their upper side is at 1.34, where the barrel below stands.
        for (var plank = 0; plank < 8; plank++)
            Put(Box(0.72f, 0.18f, 2.3f, 0.04f).Turn(0, plank % 3 * 2 - 2).Move(1.6f - plank * 0.8f, 1.25f, 0)
                .Tone(Wood * (plank % 2 == 0 ? 1.1f : 0.98f)));
        foreach (var (x, side) in new[] { -4f, -1.6f, 0.6f }.SelectMany(x => Sides.Select(side => (x, side))))
            Put(Rod(V(x, -0.6f, side * 1.15f), V(x, 1.8f, side * 1.15f), 0.2f).Paint(Wood * 0.55f, Wood));
        Put(
            Lathe(10, (0.4f, 0), (0.5f, 0.45f), (0.4f, 0.9f), (0, 0.9f)).Move(-0.6f, 1.34f, 0.5f).Tone(Hex(0xB0683A)),
            Hull(Coral).Turn(0, 82).Move(-2.4f, -0.2f, -2.3f));
        // The foot has the x and z of a pile of the jetty, so the two must move together.
        LampPost(V(-4, 1.3f, 1.15f), 3.2f, heading: 250);
    }

    public void StiltHouse(Vector3 walls, Vector3 roof)
    {
        // The feet of the stilts stand 15% farther out than their tops: a top at 1.7 and 1.5 has
        // its foot at 1.955 and 1.725. They end 0.6 under the water line.
        foreach (var corner in Sides.SelectMany(x => Sides.Select(z => V(x * 1.7f, 0, z * 1.5f))))
            Put(Rod(corner * 1.15f - V(0, 0.6f, 0), corner + V(0, 2, 0), 0.2f).Paint(Wood * 0.5f, Wood));
        Put(
            Box(4.8f, 0.25f, 4.2f, 0.06f).Move(0, 2.05f, 0).Tone(Wood),
            Plate(3, 0.08f, new(-1.7f, 0), new(1.7f, 0), new(1.8f, 2.3f), new(0, 3.8f), new(-1.8f, 2.3f)).Move(0, 2.15f, 0).Tone(walls),
            Box(0.85f, 1.5f, 0.14f, 0.05f).Move(-0.7f, 2.95f, -1.52f).Tone(Hex(0x1FA7B8)),
            Box(0.85f, 0.85f, 0.14f, 0.05f).Move(0.75f, 3.4f, -1.52f).Paint(Lamp).Glow(0.7f),
            Box(0.55f, 1.4f, 0.55f, 0.05f).Move(1, 5.8f, 0.6f).Tone(Stone),
            Rod(V(-6, -0.6f, -0.8f), V(-5.8f, 4.2f, -0.8f), 0.13f).Paint(Wood * 0.6f, Wood),
            Tube([V(-1.8f, 4.2f, -0.8f), V(-3.8f, 3.7f, -0.8f), V(-5.8f, 4.1f, -0.8f)], [0.04f], 4, 6).Paint(Cream).Ink(0));
        Pair(Box(2.9f, 0.26f, 3.8f, 0.08f).Turn(0, 0, -40).Move(1.05f, 5.2f, 0).Tone(roof));
        // Each cloth is 0.8 wide at steps of 1.05, so the last ends at -5.4, before the pole at
        // -5.8. The middle one hangs 0.12 lower, where the line sags, and the square of v lets the
        // lower edges swing out.
        foreach (var (index, cloth) in new[] { Coral, White, Oilskin }.Index())
        {
            Put(Sheet(2, 2, (u, v) =>
                V(-2.5f - index * 1.05f - u * 0.8f, 3.85f - index % 2 * 0.12f - v * 1.1f, -0.8f - v * v * 0.25f), 0.05f)
                .Tone(cloth).Windy(0.5f));
        }
    }

    /// <summary>
    /// The rings of the profile lie 0.4 apart above the water, like the bands, so colours change on
    /// edges. Under the water the count still works, as IsOddBand adds 100 before taking the
    /// remainder: -0.2 gives band 99, which is odd and so cream.
    /// </summary>
    public void Buoy(Vector3 stripe) => Put(
        Lathe(12, (0.5f, -0.5f), (0.95f, 0), (0.9f, 0.4f), (0.62f, 0.8f), (0.5f, 1.2f), (0.38f, 1.6f), (0.26f, 2), (0, 2.05f))
            .PaintFaces((at, _) => IsOddBand(at.Y, 0.4f) ? Cream : stripe).Smooth(60).Wet(0.4f),
        Rod(V(0, 2, 0), V(0, 3.1f, 0), 0.06f).Paint(Iron),
        Plate(0.05f, 0, new(0, 0), new(0.85f, 0.26f), new(0, 0.55f)).Move(0, 2.5f, 0).Paint(Oilskin).Windy(0.4f));

    public void SheepCliff()
    {
        // The layers overlap so that no gap shows: the lowest ledge ends at 1.5 and the next
        // starts at 1.4 and ends at 3.4, while the turf hangs down to about 3.05.
        Put(
            Ledge(4.4f, 2.2f, 2).Move(0, -0.7f, 0),
            Ledge(3.8f, 2, 3).Turn(0, 40).Move(0.3f, 1.4f, 0.2f),
            Turf(4, 4).Move(0.3f, 3.5f, 0.2f),
            Ledge(1.4f, 1.6f, 5).Move(-4.2f, -0.6f, -1.8f),
            Rod(V(1.8f, 3.7f, 1.8f), V(2, 6, 1.9f), 0.26f).Paint(Wood * 0.7f),
            Ball(1.7f, 1.4f, 1.6f, 3).Rough(0.3f, 1.2f).Flat().Move(2, 6.8f, 1.9f).Paint(Hex(0xF58FA8), Hex(0xFFE0E6)).Windy(0.12f));
        // The turf peaks near 4.05, so feet at 3.9 to 4 sink in a little and do not hover.
        Sheep(V(-1.9f, 3.9f, -0.9f), 215);
        Sheep(V(0.9f, 3.95f, -1.6f), 150);
        Sheep(V(-0.6f, 4, 1.3f), 260);
    }

    public void Orchard()
    {
        Put(
            Beach(5, 1.2f, 4.4f, 12), Meadow(3.7f, 2.2f, 3.2f, 9), Boulder(1.2f, 1, 1, 6).Move(3.4f, 0.6f, -2.2f),
            Bush(V(-0.4f, 1.7f, -2), 2), Bush(V(2.2f, 1.6f, 1.4f), 3));
        Tree(V(-1.6f, 1.6f, 0.5f), 1.3f, Hex(0xF0709A), Hex(0xFFD6E2));
        Tree(V(1.5f, 1.6f, -0.4f), 0.95f, Hex(0x2FA45C), LightGrass);
    }

    /// <summary>A few rocks with bulrushes, small enough to lie close to the lane.</summary>
    public void Skerry()
    {
        Put(Boulder(1.8f, 1.3f, 1.5f, 14, top: Grass), Boulder(0.9f, 0.7f, 0.9f, 15).Move(1.2f, 0, -1.3f));
        for (var rush = 0; rush < 5; rush++)
        {
            var foot = Toward(150 + rush * 27) * 1.7f;
            // The rush leans outwards, as its top is a fifth farther from the middle than its
            // foot. The remainder mixes the heights without a random number: 1.6, 2.5, 2.2, 1.9
            // and 1.6.
            var top = foot * 1.2f + V(0, 1.6f + rush * 7 % 4 * 0.3f, 0);
            Put(
                Rod(foot - V(0, 0.4f, 0), top, 0.06f, 4).Paint(Grass * 0.7f, LightGrass).Windy(0.3f).Ink(0),
                Ball(0.14f, 0.36f, 0.14f, 2).Move(top).Tone(Hex(0xB0683A)).Windy(0.3f));
        }
    }

    /// <summary>
    /// A hull has its keel on its origin, so the one rolled by 172 degrees hangs down from there
    /// and is lifted by 1.4 to lie keel up on the sand. It is rolled first and given its heading by
    /// a second turn.
    /// </summary>
    public void BoatGraveyard() => Put(
        Beach(5.2f, 0.8f, 3.8f, 8),
        Hull(Hex(0x1FA7B8)).Turn(-52, 160, 10).Move(1.4f, 1.3f, 1),
        Hull(Coral).Turn(0, 0, 172).Turn(0, 65).Move(-1.8f, 1.4f, -0.9f),
        Hull(Oilskin).Turn(-14, 110, 28).Move(2.6f, 0.3f, -2),
        Rod(V(-1.2f, 0.2f, 1.7f), V(-1.7f, 2.9f, 1.9f), 0.08f).Tone(Wood),
        Box(0.45f, 1.1f, 0.1f, 0.04f).Turn(0, 0, 10).Move(-1.78f, 3.3f, 1.92f).Tone(Wood),
        Boulder(1, 0.9f, 0.9f, 4).Move(-4, 0.3f, 1));

    /// <summary>Where the first lighthouse stood: its steps lead up to nothing, and somebody has put up a sign.</summary>
    public void EmptyBase()
    {
        // The stone profile climbs outside to 2.7, goes inwards and drops to a floor at 2.2, which
        // leaves a hollow stump. Its well is 1.7 in radius and the tower's foot 1.35, starting at
        // 2 just under the floor, so ReturnedLighthouse fits in. The paint darkens the floor by
        // its height and shades the blocks by slice.
        Put(
            Boulder(4.6f, 2, 4.2f, 11, top: Grass).Move(0, 0.1f, 0),
            Boulder(1.7f, 1.2f, 1.5f, 12).Move(4.3f, 0.1f, -1.4f),
            Lathe(14, (2.4f, 1.2f), (2.25f, 2.7f), (1.75f, 2.7f), (1.7f, 2.2f), (0, 2.2f))
                .PaintFaces((at, _) => Stone * (at.Y < 2.3f && at.Y > 2.1f ? 0.6f : Slice(at, 14) % 2 == 0 ? 1 : 0.88f)),
            Rod(V(-2.8f, 1, -1.6f), V(-2.9f, 3.7f, -1.6f), 0.1f).Tone(Wood),
            Box(1.5f, 1.5f, 0.14f, 0.05f).Turn(0, 0, 6).Move(-2.9f, 3.7f, -1.72f).Tone(Cream),
            Tube([V(-3.2f, 4, -1.85f), V(-2.9f, 4.22f, -1.85f), V(-2.62f, 3.98f, -1.85f), V(-2.88f, 3.7f, -1.85f), V(-2.88f, 3.5f, -1.85f)],
                [0.09f], 5, 10)
                .Paint(Coral).Ink(0),
            Ball(0.11f).Move(-2.86f, 3.24f, -1.85f).Paint(Coral).Ink(0));
        // Each step lies 0.55 lower and 0.65 farther out than the one before, less than its own
        // height of 0.9 and depth of 0.8, so the flight has no gaps.
        Put(Enumerable.Range(0, 4)
            .Select(step => Box(1.5f, 0.9f, 0.8f, 0.06f).Move(0, 1.9f - step * 0.55f, -2.5f - step * 0.65f).Tone(Stone)));
    }

    /// <summary>What stands on <see cref="EmptyBase"/> again once Madam Beacon has moved out.</summary>
    public void ReturnedLighthouse() => Lighthouse(Coral, Coral);

    private void Tree(Vector3 foot, float size, Vector3 below, Vector3 above)
    {
        Shape[] tree =
        [
            Rod(V(0, -0.4f, 0), V(0.2f, 2.2f, 0), 0.24f).Paint(Wood * 0.7f),
            Ball(1.5f, 1.25f, 1.4f, 3).Rough(0.25f, 1.2f).Flat().Move(0.2f, 3, 0).Paint(below, above).Windy(0.12f),
            Ball(0.95f, 0.8f, 0.9f, 3).Rough(0.2f, 1.6f).Flat().Move(-0.9f, 2.3f, -0.5f).Paint(below, above).Windy(0.12f),
        ];
        // Scaling comes before moving, because it would otherwise scale the foot's position too
        // and shift the tree.
        Put(tree.Select(shape => shape.Size(size).Move(foot)));
    }

    /// <summary>
    /// The sheep is modelled at the origin with its hooves at 0 and its head along Z. It is turned
    /// there and only then moved, so that it turns on the spot and the place is where its hooves
    /// stand.
    /// </summary>
    private void Sheep(Vector3 place, float heading)
    {
        Shape[] sheep =
        [
            Ball(0.62f, 0.56f, 0.82f, 3).Rough(0.14f, 3.4f).Smooth(70).Move(0, 0.85f, 0).Paint(Hex(0xE4DCF5), White),
            Ball(0.28f, 0.3f, 0.36f, 3).Move(0, 1.1f, 0.88f).Tone(Iron),
            Ball(0.5f, 0.08f, 0.12f, 2).Move(0, 1.24f, 0.76f).Tone(Iron),
            .. Sides.Select(side => Ball(0.07f).Move(side * 0.15f, 1.2f, 1.14f).Paint(White).Ink(0)),
            .. Sides.SelectMany(x =>
                Sides.Select(z => Rod(V(x * 0.28f, 0, z * 0.42f), V(x * 0.28f, 0.5f, z * 0.42f), 0.09f, 4).Paint(Iron))),
        ];
        Put(sheep.Select(shape => shape.Turn(0, heading).Move(place)));
    }
}
