using Tidecall.Content.Combat;
using Tidecall.Content.Models;
using Tidecall.Content.Scenery;
using Tidecall.Content.Tables;
using Tidecall.Content.World;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;

namespace Tidecall.Content.App;

/// <summary>The picture behind the title: the crew looks at the player, and has not noticed what is behind it.</summary>
public static class TitleSea
{
    public static SMWorldElement Make()
    {
        var camera = new SceneObject("Camera")
        {
            new Camera
            {
                IsCloseUp = true, FieldOfView = 40, Curvature = 0.00045f, NarrowestAspect = 9 / 16f, Setups = [RenderSetups.Voyage()],
            },
        }.At(0, 6, -22);
        camera.LookAt(new Vector3(0, 2.2f, 0));

        var dragon = Figures.Of(Bosses.All.First(boss => boss.Name == "Old Grimtide")).EntityTemplate;
        var sea = new SceneObject("Title sea")
        {
            camera,
            SeaLook.LullabyBay.Heaven(),
            new SceneObject("Water") { new SeaRenderer { SharedMaterials = [SeaLook.LullabyBay.Water] }, new TimeWater() },
            Rider(HeroClasses.Harpooner, -1.5f, -3.2f, 166),
            Rider(HeroClasses.Tidesinger, 2.2f, -1.6f, 198),
            Rider(HeroClasses.Shellguard, -3.9f, 3.8f, 160),
            Rider(HeroClasses.Stormcaller, 4.2f, 5.4f, 204),
            Afloat(dragon.Sized(0.85f).At(0, -2.5f, 0), 0, 13, 180, new Vector2(3, 3)),
            SeaScenery.Of(Sea.All[0]).Tiles[1].Object.At(0, 0, 16),
        };
        return sea.Add(new SMWorldElement());
    }

    private static SceneObject Rider(HeroClass hero, float x, float z, float yaw)
    {
        var ride = Figures.RideOf(hero);
        var sailor = Figures.Of(hero, hero.DefaultGender).EntityTemplate;
        sailor.LocalPosition = ride.CharacterContainerOffset;
        return Afloat(new SceneObject(hero.Name) { ride.EntityTemplate, sailor }, x, z, yaw, new Vector2(1.5f, 2));
    }

    private static SceneObject Afloat(SceneObject figure, float x, float z, float yaw, Vector2 foam)
    {
        var swell = new SceneObject("Swell") { new Floater(), figure };
        var place = new SceneObject(figure.Name) { new SeaMark { Kind = SeaMarkKind.Hull, Radius = foam }, swell };
        place.LocalEuler = new Vector3(0, yaw, 0);
        return place.At(x, 0, z);
    }
}
