/*
 * Puts together a small sea scene with a camera, sky, water, four riders, a half-sunken boss and
 * scenery, and returns the world element on its root. Rider and Lurking prepare the figures, and
 * Afloat wraps each of them in a swell object inside a placed and turned sea mark. The camera
 * stands at z -22 and looks towards z 0, so a larger z is farther from the player.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.Scenery;
using Tidecall.Content.World;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;

namespace Tidecall.Content.App;

/// <summary>The picture behind the title: the crew looks at the player, and has not noticed what is behind it.</summary>
public static class TitleSea
{
    /// <summary>
    /// The with expression copies the shared look and replaces its air alone, so the atolls keep
    /// their own. Sky, clouds and water in Make are taken from this copy.
    /// </summary>
    private static readonly SeaLook Look = SeaLook.ParasolAtolls with
    {
        Air = new Atmosphere
        {
            Haze = Color.Hex(0xFFF0CE), HazeStart = 85, HazeEnd = 330, LowSky = Color.Hex(0xA6DDF7), HighSky = Color.Hex(0x2589E6),
        },
    };

    public static SMWorldElement Make()
    {
        var camera = new SceneObject("Camera")
        {
            new Camera { FieldOfView = 36, Curvature = CameraRig.Curvature, NarrowestAspect = 9 / 16f, Setups = [RenderSetups.Voyage()] },
        }.At(0, 4.6f, -22);
        // Comes after the camera is placed, since the direction depends on where it stands: 2.1
        // down over 22 ahead, a tilt of about 5 degrees.
        camera.LookAt(new Vector3(0, 2.5f, 0));

        // First throws if no boss has this name, so renaming the boss means changing it here too.
        var dragon = Figures.Of(Bosses.All.First(boss => boss.Name == "Old Grimtide")).EntityTemplate;
        var sea = new SceneObject("Title sea")
        {
            camera,
            new SceneObject("Heaven") { new Sky { Atmosphere = Look.Air }, CloudBank.Make(Look.Clouds, rows: 2) },
            new SceneObject("Water") { new SeaRenderer { SharedMaterials = [Look.Water] }, new TimeWater() },
            Rider(HeroClasses.Harpooner, -1.45f, -1.9f, 166),
            Rider(HeroClasses.Tidesinger, 2.3f, 0.2f, 198),
            Rider(HeroClasses.Shellguard, -4, 6, 160),
            Rider(HeroClasses.Stormcaller, 4.4f, 8.5f, 204),
            Afloat(Lurking(dragon.Sized(0.72f), depth: 2.65f), 0.1f, 19, 180, new Vector2(2.4f)),
            SeaScenery.BehindTitle(),
        };
        return sea.Add(new SMWorldElement());
    }

    /// <summary>Up to its chin in the water, but for its coils.</summary>
    private static SceneObject Lurking(SceneObject dragon, float depth)
    {
        // The whole dragon sinks by the depth below, so the coils are raised by as much to stay
        // where they were. Their positions are in the dragon's scaled units, hence the division:
        // at a scale of 0.72, 2.65 becomes about 3.68. The dragon must therefore have its final
        // size before it comes here.
        foreach (var coil in (string[])["CoilL", "CoilR"])
            dragon.Find(coil)!.LocalPosition += Vector3.UnitY * (depth / dragon.LocalScale.Y);
        return dragon.At(0, -depth, 0);
    }

    private static SceneObject Rider(HeroClass hero, float x, float z, float yaw)
    {
        var ride = Figures.RideOf(hero);
        var sailor = Figures.Of(hero, hero.DefaultGender).EntityTemplate;
        // Sailor and ride are siblings, so the ride's offset has to be applied to the sailor by
        // hand.
        sailor.LocalPosition = ride.CharacterContainerOffset;
        return Afloat(new SceneObject(hero.Name) { ride.EntityTemplate, sailor }, x, z, yaw, new Vector2(1.5f, 2));
    }

    private static SceneObject Afloat(SceneObject figure, float x, float z, float yaw, Vector2 foam)
    {
        // An object between place and figure keeps the figure's own offset, such as the dragon's
        // depth, apart from the position and yaw set on the place.
        var swell = new SceneObject("Swell") { new Floater(), figure };
        var place = new SceneObject(figure.Name) { new SeaMark { Kind = SeaMarkKind.Hull, Radius = foam }, swell };
        place.LocalEuler = new Vector3(0, yaw, 0);
        return place.At(x, 0, z);
    }
}
