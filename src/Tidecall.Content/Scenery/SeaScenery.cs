using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Scenery;

/// <summary>
/// The stretches of scenery that slide past, in their order. The lane of the fleet and its fights, 8 m to each side, stays free.
/// </summary>
public static class SeaScenery
{
    private const float TileLength = 84;

    public static Coast Of(Sea sea) => sea.Number switch
    {
        1 => Bay(sea),
        2 => Atolls(sea),
        _ => Floes(sea),
    };

    private static Coast Bay(Sea sea)
    {
        var jetty = Make("Jetty", 7.5f, bay => bay.Jetty());
        var house = Make("Stilt house", 4.6f, bay => bay.StiltHouse(Cream, Coral));
        var cottage = Make("Cottage", 4.6f, bay => bay.StiltHouse(Hex(0xFFD9A0), Hex(0x5E7BD0)));
        var (red, green) =
            (Afloat(Make("Red buoy", 0, bay => bay.Buoy(Coral))), Afloat(Make("Green buoy", 0, bay => bay.Buoy(Hex(0x2FB67A)))));
        var cliff = Make("Sheep cliff", 7.6f, bay => bay.SheepCliff());
        var boats = Make("Boat graveyard", 7.4f, bay => bay.BoatGraveyard());
        var stump = Make("Empty base", 7.6f, bay => bay.EmptyBase());
        AddLight(stump, sea, Make("Tower", 0, bay => bay.ReturnedLighthouse()));
        List<Tile> tiles =
        [
            Stretch(new(jetty, 14, 10), new(red, -8.8f, 4), new(house, -14, 30, -25), new(green, 8.8f, 44), new(cliff, 17, 62, 20, 1.3f),
                new(cliff, -30, 70, 140, 2), new(Gull.Circling(5, 11), -6, 50, Height: 9)),
            Stretch(new(boats, -14, 8), new(cottage, 15.5f, 24, 20), new(red, -8.8f, 34), new(stump, -15.5f, 56, -15, 1.25f),
                new(green, 9, 66),
                new(house, 30, 60, 30, 1.2f), new(boats, 38, 20, 160, 1.4f)),
            Stretch(new(cliff, -15, 12, -30, 1.2f), new(boats, 14.5f, 30, 200), new(green, 8.8f, 8), new(jetty, -14.5f, 52, 180),
                new(red, -8.8f, 72),
                new(house, 16, 66, 10), new(cottage, -32, 38, -20, 1.2f), new(Gull.Circling(6, 13), 7, 40, Height: 10)),
        ];
        return new(tiles, Backdrop(cliff, house, boats, jetty));

        static SceneObject Make(string name, float shore, Action<LullabyBay> build) =>
            Piece(name, shore, fineness => new LullabyBay(fineness), build);
    }

    private static Coast Atolls(Sea sea)
    {
        var isle = Make("Palm isle", 9, atolls => atolls.PalmIsle(1));
        var arch = Make("Rock arch", 10, atolls => atolls.Arch());
        var stack = Make("Stack", 5.4f, atolls => atolls.Stack(2));
        var (reef, otherReef) = (Make("Reef", 4.6f, atolls => atolls.Reef(1)), Make("Other reef", 4.6f, atolls => atolls.Reef(3)));
        var temple = Make("Temple", 7.5f, atolls => atolls.Temple());
        var beach = Make("Parasol beach", 8.6f, atolls => atolls.ParasolBeach());
        var lighthouse = Make("Lighthouse", 7, atolls => atolls.DarkLighthouse());
        AddLight(lighthouse, sea);
        List<Tile> tiles =
        [
            Stretch(new(reef, 10.5f, 6), new(isle, -15, 20), new(temple, 14.5f, 40, 15), new(otherReef, -10.5f, 52),
                new(stack, -16, 70, 0, 1.3f),
                new(arch, 30, 72, -15, 1.8f), new(Gull.Circling(5, 11), 4, 50, Height: 10)),
            Stretch(new(beach, 15, 10), new(stack, -12.5f, 22, 120), new(otherReef, 10.5f, 40, 90), new(lighthouse, -14.5f, 54, 0, 1.3f),
                new(isle, 17, 68, 140, 1.15f), new(isle, -36, 30, 220, 1.6f)),
            Stretch(new(arch, -19, 12, 20, 1.3f), new(stack, 12.5f, 24, 240), new(reef, -10.5f, 38, 170), new(beach, -15.5f, 62, 30),
                new(otherReef, 10.5f, 56, 200), new(temple, 32, 60, -20, 1.4f), new(Gull.Circling(6, 13), -6, 40, Height: 9)),
        ];
        return new(tiles, Backdrop(isle, beach, arch, stack));

        static SceneObject Make(string name, float shore, Action<ParasolAtolls> build) =>
            Piece(name, shore, fineness => new ParasolAtolls(fineness), build);
    }

    private static Coast Floes(Sea sea)
    {
        var (berg, otherBerg) = (Make("Berg", 7.2f, floes => floes.Berg(1)), Make("Other berg", 7.2f, floes => floes.Berg(4)));
        var crystals = Make("Crystals", 5, floes => floes.Crystals(2));
        var pines = Make("Pines", 7.4f, floes => floes.Pines(1));
        var arch = Make("Ice arch", 9.5f, floes => floes.Arch());
        var ferry = Make("Frozen ferry", 8.6f, floes => floes.FrozenFerry());
        var igloo = Make("Igloo", 7.2f, floes => floes.Igloo());
        var lighthouse = Make("Lighthouse", 7.2f, floes => floes.SnowedLighthouse());
        AddLight(lighthouse, sea);
        List<Tile> tiles =
        [
            Stretch(new(crystals, -11.5f, 6), new(pines, 14, 18), new(berg, -15, 38, 0, 1.2f), new(igloo, 14, 54, 25),
                new(crystals, -12, 70, 130, 0.8f),
                new(arch, 30, 74, -15, 1.8f), new(otherBerg, -36, 60, 0, 2.2f)),
            Stretch(new(ferry, -15, 12), new(otherBerg, 14, 26), new(pines, -14, 46, -70), new(crystals, 11.5f, 52, 200),
                new(lighthouse, 16, 74, 10, 1.25f), new(berg, 38, 36, 100, 2)),
            Stretch(new(arch, -18, 14, 20, 1.25f), new(crystals, 11.5f, 20, 60), new(pines, 15, 44, 10, 1.15f), new(igloo, -14, 54, -25),
                new(berg, 13, 72, 200, 0.8f), new(pines, -33, 70, -60, 1.5f)),
        ];
        return new(tiles, Backdrop(pines, igloo, berg, arch));

        static SceneObject Make(string name, float shore, Action<LanternFloes> build) =>
            Piece(name, shore, fineness => new LanternFloes(fineness), build);
    }

    /// <summary>Builds a piece twice, the second time coarser for the distance, with surf around it and halos on its lights.</summary>
    private static SceneObject Piece<T>(string name, float shore, Func<Fineness, T> blank, Action<T> build) where T : Land
    {
        var (near, far) = (blank(Fineness.Game), blank(Fineness.Far));
        build(near);
        build(far);
        var piece = near.ToProp(name, far);
        if (shore > 0)
            piece.Add(new SeaMark { Kind = SeaMarkKind.Shore, Radius = new Vector2(shore) });
        piece.Add(near.Lights.Select(light =>
            new SceneObject("Halo") { new Flare { Size = 1.8f, Color = Color.Hex(0xFFD24A, 0.4f) } }.At(light)));
        return piece;
    }

    /// <summary>A burning lamp with two wheeling beams, and whatever else comes back when the sea's last boss has fallen.</summary>
    private static void AddLight(SceneObject piece, Sea sea, params SceneObject[] returned)
    {
        // The wheel turns about its z, which is stood upright.
        var wheel = new SceneObject("Wheel") { Beam(90), Beam(-90), new AnimateTransformVFX { Rotate = true, RotationMultiplier = 50 } };
        wheel.LocalEuler = V(90, 0, 0);
        var lamp = Piece("Lamp", 0, fineness => new Land(fineness), land => land.BurningLamp()).At(0, Land.TowerLamp, 0);
        lamp.Add(wheel);
        lamp.Add(new SceneObject("Halo") { new Flare { Size = 5, Color = Color.Hex(0xFFD24A, 0.8f) } });
        var light = new SceneObject("Light") { lamp, returned };
        light.Active = false;
        piece.Add(light);
        piece.Add(new Lighthouse { LastStage = sea.Number * Sea.StageCount, Light = light });

        static SceneObject Beam(float heading)
        {
            var beam = new SceneObject("Beam") { LocalEuler = V(0, heading, 0) };
            beam.Add(new Flare { Shape = EffectShape.Beam, Facing = Facing.Along, Size = 4, Length = 26,
                Color = Color.Hex(0xFFE9A0, 0.8f) });
            return beam;
        }
    }

    private static SceneObject Afloat(SceneObject piece) => new(piece.Name)
    {
        new SeaMark { Kind = SeaMarkKind.Hull, Radius = new Vector2(1.2f) },
        new SceneObject("Swell") { new Floater { Size = Vector2.One, Tilt = 1.5f }, piece },
    };

    // Tiles are pooled by name, so each is called after its pieces.
    private static Tile Stretch(params Spot[] spots) =>
        Arrange($"{spots[0].Piece.Name} to {spots[^1].Piece.Name}", spots).Add(new Tile { Length = TileLength });

    /// <summary>Close together, as the codex's camera is narrow; the outer pieces are for wide windows.</summary>
    private static SceneObject Backdrop(SceneObject left, SceneObject right, SceneObject farLeft, SceneObject farRight) => Arrange(
        "Scenery", new(left, -10.5f, 42, -15, 0.6f), new(right, 10.5f, 46, 15, 0.7f), new(farLeft, -15, 88),
            new(farRight, 14, 96, 20, 1.3f),
        new(right, -30, 56, -20), new(left, 33, 62, 40));

    private static SceneObject Arrange(string name, params Spot[] spots) => new(name)
    {
        spots.Select(spot =>
        {
            var piece = spot.Piece.Clone().At(spot.X, spot.Height, spot.Z).Sized(spot.Scale);
            piece.LocalEuler = V(0, spot.Heading, 0);
            return piece;
        }),
    };

    /// <param name="Backdrop">What stands behind an enemy in the codex.</param>
    public sealed record Coast(List<Tile> Tiles, SceneObject Backdrop);

    private readonly record struct Spot(SceneObject Piece, float X, float Z, float Heading = 0, float Scale = 1, float Height = 0);
}
