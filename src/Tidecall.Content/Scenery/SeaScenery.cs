/*
 * Turns modelled pieces into the coasts that the voyage, the title and the codex show. Bay, Atolls
 * and Floes each build their pieces once, hang a hidden light on the lighthouse, then lay clones
 * out in three tiles and a backdrop. Piece makes the near and far meshes, and Arrange clones them
 * to the Spots it is given. Since the layouts hold clones, whatever belongs to a piece has to be
 * added before it is arranged.
 */
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>
/// The stretches of scenery that slide past, in their order. The lane of the fleet and its fights, 7.2 m to each side, stays free.
/// </summary>
public static class SeaScenery
{
    /// <summary>
    /// The z of a spot counts from the start of its own tile and has to stay below this; the
    /// largest in use is 62.
    /// </summary>
    private const float TileLength = 68;

    /// <summary>
    /// The sea holds the function that builds its coast and is handed to it, as the coast needs the
    /// sea's name and last stage.
    /// </summary>
    public static Coast Of(Sea sea) => sea.Scenery(sea);

    /// <summary>The outer pieces are for wide windows.</summary>
    public static SceneObject BehindTitle()
    {
        var isle = Atoll("Palm isle", 9, atolls => atolls.PalmIsle(1));
        var lighthouse = Atoll("Lighthouse", 7, atolls => atolls.DarkLighthouse());
        // The lamp is added directly instead of through AddLight, so this lighthouse burns from
        // the start, whatever the player has reached. It has to be in place before Arrange clones
        // the tower.
        lighthouse.Add(Lamp());
        return Arrange("Scenery",
            new(lighthouse, 13.9f, 70, 0, 0.92f), new(isle, -17, 80), new(Atoll("Stack", 5.4f, atolls => atolls.Stack(2)), -26, 44),
            new(isle, 29, 50, 140), new(Gull.Circling(1.6f, 9), -5.4f, 24, Height: 5.6f),
            new(Gull.Circling(1.8f, 12), -8, 44, 150, Height: 10.5f));
    }

    /// <summary>
    /// Negative x is left of the lane and positive x right. The buoys at 8.4 are the closest to it;
    /// everything else starts at 10 or beyond. Pieces beyond about 26 are mostly enlarged and fill
    /// the sides of wide windows.
    /// </summary>
    public static Coast Bay(Sea sea)
    {
        var jetty = Make("Jetty", 7.5f, bay => bay.Jetty());
        var house = Make("Stilt house", 4.6f, bay => bay.StiltHouse(Cream, Coral));
        var cottage = Make("Cottage", 4.6f, bay => bay.StiltHouse(Hex(0xFFD9A0), Hex(0x5E7BD0)));
        // Buoys get shore 0, hence no surf ring; Afloat gives them a hull mark instead.
        var (red, green) =
            (Afloat(Make("Red buoy", 0, bay => bay.Buoy(Coral))), Afloat(Make("Green buoy", 0, bay => bay.Buoy(Hex(0x2FB67A)))));
        var cliff = Make("Sheep cliff", 7.6f, bay => bay.SheepCliff());
        var boats = Make("Boat graveyard", 7.4f, bay => bay.BoatGraveyard());
        var stump = Make("Empty base", 7.6f, bay => bay.EmptyBase());
        var (orchard, skerry) = (Make("Orchard", 7.4f, bay => bay.Orchard()), Make("Skerry", 3.8f, bay => bay.Skerry()));
        // This sea has only an empty base at first, so the tower is hidden together with its lamp
        // and both return as one.
        AddLight(stump, sea, Make("Tower", 0, bay => bay.ReturnedLighthouse()));
        // Each array is one tile, and the same piece may stand in several, or twice in one with
        // another heading and scale. The cliff at x 15.5 comes back at -29, turned and 2.2 times
        // as large.
        var tiles = Stretches(sea,
            [new(jetty, 13.5f, 8), new(red, -8.4f, 2), new(house, -12.5f, 18, -25, 1.15f), new(skerry, 10, 28),
                new(orchard, -13, 40), new(green, 8.4f, 40), new(cliff, 15.5f, 56, 20, 1.3f), new(skerry, -10, 58, 120),
                new(cliff, -29, 62, 140, 2.2f), new(Gull.Circling(4, 10), -11, 48, Height: 9)],
            [new(boats, -13, 6), new(cottage, 15, 12, 20, 1.15f), new(red, -8.4f, 22), new(orchard, 13, 34, 150),
                new(stump, -15, 42, -15, 1.25f), new(skerry, 10, 56, 250), new(house, 28, 56, 30, 1.4f), new(orchard, -31, 18, 60, 1.8f)],
            [new(cliff, -14, 2, -30, 1.2f), new(green, 8.4f, 4), new(boats, 13.5f, 20, 200), new(skerry, -10, 24, 40),
                new(jetty, -13.5f, 42, 180), new(house, 15, 48, 10, 1.15f), new(orchard, -13, 58, 250, 0.9f), new(cliff, 31, 34, 70, 2.2f),
                new(Gull.Circling(4, 11), 11, 32, Height: 8)]);
        // The backdrop takes near left, near right, far left, far right. The near pair is used a
        // second time, on swapped sides, for wide windows.
        return new(tiles, Backdrop(cliff, house, boats, jetty), stump);

        static SceneObject Make(string name, float shore, Action<LullabyBay> build) =>
            Piece(name, shore, fineness => new LullabyBay(fineness), build);
    }

    public static Coast Atolls(Sea sea)
    {
        var isle = Atoll("Palm isle", 9, atolls => atolls.PalmIsle(1));
        var arch = Atoll("Rock arch", 10, atolls => atolls.Arch());
        var stack = Atoll("Stack", 5.4f, atolls => atolls.Stack(2));
        // Two seeds give two reefs with different colours and coral, enough to keep the small
        // pieces from looking repeated.
        var (reef, otherReef) = (Atoll("Reef", 4.6f, atolls => atolls.Reef(1)), Atoll("Other reef", 4.6f, atolls => atolls.Reef(3)));
        var temple = Atoll("Temple", 7.5f, atolls => atolls.Temple());
        var beach = Atoll("Parasol beach", 8.6f, atolls => atolls.ParasolBeach());
        var lighthouse = Atoll("Lighthouse", 7, atolls => atolls.DarkLighthouse());
        // This has to come before Stretches, or the lighthouse cloned into the second tile would
        // have no light.
        AddLight(lighthouse, sea);
        var tiles = Stretches(sea,
            [new(reef, 10, 4), new(isle, -13.5f, 12), new(temple, 13, 30, 15), new(otherReef, -10, 36), new(stack, -13, 56, 0, 1.3f),
                new(arch, 23, 58, -15, 2), new(Gull.Circling(4, 10), 11, 44, Height: 9)],
            [new(beach, 14, 10), new(stack, -11.5f, 16, 120), new(otherReef, 10, 32, 90), new(lighthouse, -13.7f, 42, 0, 1.3f),
                new(isle, 14.5f, 52, 140, 1.15f), new(isle, -31, 26, 220, 1.8f)],
            [new(arch, -18, 4, 20, 1.3f), new(stack, 11.5f, 12, 240), new(reef, -10, 26, 170), new(beach, -14, 50, 30),
                new(otherReef, 10, 40, 200), new(temple, 26, 48, -20, 1.6f), new(Gull.Circling(4, 11), -11, 36, Height: 8)]);
        return new(tiles, Backdrop(isle, beach, arch, stack), lighthouse);
    }

    /// <summary>
    /// A method of the class rather than a local function as in the other coasts, because
    /// BehindTitle uses it too.
    /// </summary>
    private static SceneObject Atoll(string name, float shore, Action<ParasolAtolls> build) =>
        Piece(name, shore, fineness => new ParasolAtolls(fineness), build);

    /// <summary>
    /// Laid out like the other coasts. The pieces at x 24 to 32 on either side are enlarged up to
    /// 2.4 times, so that they still read as land from afar.
    /// </summary>
    public static Coast Floes(Sea sea)
    {
        var (berg, otherBerg) = (Make("Berg", 7.2f, floes => floes.Berg(1)), Make("Other berg", 7.2f, floes => floes.Berg(4)));
        var crystals = Make("Crystals", 5, floes => floes.Crystals(2));
        var pines = Make("Pines", 7.4f, floes => floes.Pines(1));
        var arch = Make("Ice arch", 9.5f, floes => floes.Arch());
        var ferry = Make("Frozen ferry", 8.6f, floes => floes.FrozenFerry());
        var igloo = Make("Igloo", 7.2f, floes => floes.Igloo());
        var lighthouse = Make("Lighthouse", 7.2f, floes => floes.SnowedLighthouse());
        AddLight(lighthouse, sea);
        var tiles = Stretches(sea,
            [new(crystals, -11, 4), new(pines, 13, 12), new(berg, -14, 28, 0, 1.2f), new(igloo, 13, 40, 25),
                new(crystals, -10.5f, 54, 130, 0.8f), new(arch, 24, 60, -15, 2), new(otherBerg, -31, 48, 0, 2.4f)],
            [new(ferry, -14, 8), new(otherBerg, 13, 16), new(pines, -13, 36, -70), new(crystals, 11, 38, 200),
                new(lighthouse, 14, 58, 10, 1.25f), new(berg, 32, 30, 100, 2.2f)],
            [new(arch, -16.5f, 0, 20, 1.25f), new(crystals, 11, 14, 60), new(pines, 14, 34, 10, 1.15f), new(igloo, -13, 34, -25),
                new(berg, 12, 56, 200, 0.8f), new(pines, -27, 56, -60, 1.7f)]);
        return new(tiles, Backdrop(pines, igloo, berg, arch), lighthouse);

        static SceneObject Make(string name, float shore, Action<LanternFloes> build) =>
            Piece(name, shore, fineness => new LanternFloes(fineness), build);
    }

    /// <summary>Builds a piece twice, the second time coarser for the distance, with surf around it and halos on its lights.</summary>
    private static SceneObject Piece<T>(string name, float shore, Func<Fineness, T> blank, Action<T> build) where T : Land
    {
        // Land collects what is put into it, so each fineness needs an instance of its own. The
        // build action runs twice and must not depend on anything that changes in between.
        var (near, far) = (blank(Fineness.Game), blank(Fineness.Far));
        build(near);
        build(far);
        var piece = near.ToProp(name, far);
        // Zero stands for a piece without a shoreline, such as a buoy, or a part that sits on
        // another piece, such as the lamp or the tower.
        if (shore > 0)
            piece.Add(new SeaMark { Kind = SeaMarkKind.Shore, Radius = new Vector2(shore) });
        // Only the near model's lights are read; both models have them, and reading both would
        // double each halo.
        piece.Add(near.Lights.Select(light =>
            new SceneObject("Halo") { new Flare { Size = 1.8f, Color = Color.Hex(0xFFD24A, 0.4f) } }.At(light)));
        return piece;
    }

    /// <summary>The lamp, and whatever else comes back when the sea's last boss has fallen.</summary>
    private static void AddLight(SceneObject piece, Sea sea, params SceneObject[] returned)
    {
        // Lamp and returned objects share one hidden parent, so the Lighthouse component has a
        // single object to show. Without extra arguments it holds the lamp alone.
        var light = new SceneObject("Light") { Lamp(), returned }.Hidden();
        piece.Add(light);
        piece.Add(new Lighthouse { LastStage = sea.LastStage, Light = light });
    }

    /// <summary>It burns, and has two wheeling beams.</summary>
    private static SceneObject Lamp()
    {
        // The wheel turns about its z, which is stood upright.
        var wheel = new SceneObject("Wheel") { Beam(90), Beam(-90), new AnimateTransformVFX { Rotate = true, RotationMultiplier = 50 } };
        wheel.LocalEuler = V(90, 0, 0);
        // The lamp is raised to the top of the tower first. Wheel and halo are its children, so
        // they need no height of their own.
        var lamp = Piece("Lamp", 0, fineness => new Land(fineness), land => land.BurningLamp()).At(0, Land.TowerLamp, 0);
        lamp.Add(wheel);
        lamp.Add(new SceneObject("Halo") { new Flare { Size = 4, Color = Color.Hex(0xFFB52E, 0.5f) } });
        return lamp;

        static SceneObject Beam(float heading)
        {
            // Headings of 90 and -90 lay the two beams along the wheel's x axis in opposite
            // directions. That is at right angles to the axis it turns about, so they sweep level
            // over the water.
            var beam = new SceneObject("Beam") { LocalEuler = V(0, heading, 0) };
            beam.Add(new Flare { Shape = EffectShape.Beam, Facing = Facing.Along, Size = 4, Length = 26,
                Color = Color.Hex(0xFFDF80, 0.6f) });
            return beam;
        }
    }

    /// <summary>
    /// The hull mark sits beside the Swell object, not in it, so the floater rocks the piece while
    /// the mark stays still. The wrapper takes over the piece's name.
    /// </summary>
    private static SceneObject Afloat(SceneObject piece) => new(piece.Name)
    {
        new SeaMark { Kind = SeaMarkKind.Hull, Radius = new Vector2(1.2f) },
        new SceneObject("Swell") { new Floater { Size = Vector2.One, Tilt = 1.5f }, piece },
    };

    // Tiles are pooled by name.
    private static List<Tile> Stretches(Sea sea, params Spot[][] stretches) =>
        [.. stretches.Select((spots, i) => Arrange($"{sea.Name} {i + 1}", spots).Add(new Tile { Length = TileLength }))];

    /// <summary>Close together, as the codex's camera is narrow; the outer pieces are for wide windows.</summary>
    private static SceneObject Backdrop(SceneObject left, SceneObject right, SceneObject farLeft, SceneObject farRight) => Arrange(
        "Scenery", new(left, -10.5f, 42, -15, 0.6f), new(right, 10.5f, 46, 15, 0.7f), new(farLeft, -15, 88),
            new(farRight, 14, 96, 20, 1.3f),
        new(right, -30, 56, -20), new(left, 33, 62, 40));

    private static SceneObject Arrange(string name, params Spot[] spots) => new(name)
    {
        spots.Select(spot =>
        {
            // The clone is moved, scaled and turned, never the piece itself, so one piece can
            // serve many spots.
            var piece = spot.Piece.Clone().At(spot.X, spot.Height, spot.Z).Sized(spot.Scale);
            piece.LocalEuler = V(0, spot.Heading, 0);
            return piece;
        }),
    };

    /// <param name="Backdrop">What stands behind an enemy in the codex.</param>
    public sealed record Coast(List<Tile> Tiles, SceneObject Backdrop, SceneObject Lighthouse);

    /// <summary>
    /// Height comes last because few spots need it; the gulls name it. new(cliff, 15.5f, 56, 20,
    /// 1.3f) thus means x 15.5, z 56, turned 20 degrees, at 1.3 times the size.
    /// </summary>
    private readonly record struct Spot(SceneObject Piece, float X, float Z, float Heading = 0, float Scale = 1, float Height = 0);
}
