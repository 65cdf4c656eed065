/*
 * Makes the card bundle of a hero class from its entry in Looks, which holds the colours of its
 * seascape and the poses of its figures. Build registers one bundle per entry; Scenery paints sky,
 * sea, land and pier in those colours and hands the view the parts that move or fade. Sky, sea and
 * shore hang from the same two horizon constants, so they meet at one line whatever the card's
 * height.
 */
using Tidecall.Content.Combat;
using Tidecall.Content.Tables;
using Tidecall.Content.UI;
using Tidecall.Game.Bundles;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Core.Color;

namespace Tidecall.Content.Screens;

/// <summary>The bundle of each class's card: a sea at its own hour of the day, and how the figures pose before it.</summary>
public sealed class ClassCards : IContentModule
{
    // The horizon lies high on the card, and sinks as the card opens to the whole screen.
    private const float HorizonShare = 0.33f, HorizonLift = 660;

    /// <summary>
    /// Colours run down the card: high sky, low sky, far water, near water, then the light on land.
    /// An entry that leaves out Front or Back takes that marker from the defaults in Look, as
    /// Harpooner does for both and Lanternkeeper for Front.
    /// </summary>
    private static readonly Dictionary<HeroClass, Look> Looks = new()
    {
        [HeroClasses.Shellguard] = new(0x58B8F0, 0xF2FFD0, 0x9CE8B8, 0x2CB4A4, 0xFFFFFF, Pose: 0.26f)
        {
            Front = Marker(-0.79f, 1.95f, yaw: 12, scale: 0.9f),
            Back = Marker(0.56f, 1.8f, yaw: -14, scale: 0.9f),
        },
        [HeroClasses.Harpooner] = new(0xFF8C6A, 0xFFE6A8, 0xF4A07C, 0x3C9CAC, 0xFFE8D4, Pose: 0.14f),
        [HeroClasses.Stormcaller] = new(0x43309C, 0xF4B8E4, 0xA884DC, 0x3C5CB8, 0xD0BCF4, Pose: 0.14f)
        {
            // Their tridents and hats take the whole width.
            Front = Marker(-0.77f, 1.95f, yaw: 12, scale: 0.9f),
            Back = Marker(0.5f, 1.8f, yaw: -34, scale: 0.9f),
        },
        [HeroClasses.Tidesinger] = new(0x6CC4FF, 0xFFE0E4, 0xB0F0F0, 0x24ACD8, 0xFFF4F4, Pose: 0.26f),
        [HeroClasses.Lanternkeeper] = new(0x1C3C94, 0x8CE4E0, 0x48A8C8, 0x1C549C, 0xB4CCF4, Pose: 0.26f)
        {
            // Turned inward, so that the lantern on its crook hangs within the card.
            Back = Marker(0.45f, 1.8f, yaw: -40, scale: 0.9f),
        },
    };

    public void Build(ContentWriter content)
    {
        foreach (var (hero, look) in Looks)
        {
            content.Bundled(BundleGroups.ClassCards, hero.CardId(), hero.CardId(), new ClassCardBundleData
            {
                CardTemplate = Scenery(look),
                FogColor = Hex(look.NearWater),
                FrontMarker = look.Front,
                NormalizedFrontFramePose = look.Pose,
                BackMarker = look.Back,
                NormalizedBackFramePose = 0.02f,
                RideMarker = Marker(0.25f, -5.6f, yaw: -44, scale: 1.1f),
                NormalizedRideFramePose = 0.25f,
                RideFullscreenMarker = Marker(0, 0, yaw: -20, scale: 1.04f),
            });
        }
    }

    private static ClassCardBundleData.TransformMarker Marker(float x, float z, float yaw, float scale) =>
        new() { Position = new(x, 0, z), Rotation = Rotations.Euler(0, yaw, 0), Scale = new(scale) };

    private static CardBackgroundView Scenery(Look look)
    {
        var root = Screen("Scenery");
        // From the bottom, the horizon lies at 0.33 of the root's height plus 660: at 1294 of
        // 1920, or 67%, but at 1056 of 1200, or 88%. A root of 985 or less would leave the sky no
        // height.
        var sky = root.Area("Sky");
        (sky.AnchorMin, sky.OffsetMin) = (new Vector2(0, HorizonShare), new Vector2(0, HorizonLift));
        sky.Add(new Image { Sprite = Gradients.Upright((0, Hex(look.HighSky)), (1, Hex(look.LowSky))) });
        var sun = OnHorizon(sky, "glow", 0.5f, 150, 900, 900);
        sun.Color = Hex(0xFFF8DC);
        var clouds = sky.Area("Clouds");
        OnHorizon(clouds, "card-cloud", 0.63f, 100, 270, 84).Color = Hex(look.Land, 0.85f);
        // These clouds have their own area because it gets a UiGroup below and goes into
        // FullScreenFadeElements; the low cloud stays out of that fade.
        var highClouds = clouds.Area("High clouds");
        OnHorizon(highClouds, "card-cloud", 0.14f, 300, 520, 160).Color = Hex(look.Land, 0.92f);
        OnHorizon(highClouds, "card-cloud", 0.88f, 400, 400, 124).Color = Hex(look.Land, 0.92f);

        var sea = root.Area("Sea");
        (sea.AnchorMax, sea.OffsetMax) = (new Vector2(1, HorizonShare), new Vector2(0, HorizonLift));
        var (far, near) = (Hex(look.FarWater), Hex(look.NearWater));
        // The top edge is far water mixed 60% towards the low sky, which softens the horizon. Pure
        // far water comes at 0.1, and from 0.45 down the near colour stays flat; the bundle's fog
        // uses it too.
        sea.Add(new Image { Sprite = Gradients.Upright((0, Lerp(far, Hex(look.LowSky), 0.6f)), (0.1f, far), (0.45f, near), (1, near)) });
        sea.Picture("card-swell").KeepsAspect = false;

        var land = root.Area("Land");
        // The shore repeats the sky's lower edge, so OnHorizon counts from the horizon here too.
        // The cliffs, 291 tall with their middle at 30, reach about 115 below it, and Land comes
        // after Sea so that the water doesn't cover them.
        var shore = land.Area("Shore");
        (shore.AnchorMin, shore.OffsetMin) = (new Vector2(0, HorizonShare), new Vector2(0, HorizonLift));
        Glitter(shore.Area("Glitter"), Hex(look.LowSky));
        OnHorizon(shore, "card-cliffs", 0.06f, 30, 480, 291).Color = Hex(look.Land);
        OnHorizon(shore, "card-isle", 0.9f, -40, 320, 240).Color = Hex(look.Land);

        // The pier stays outside Land, so it isn't part of the ConstellationTransform. The dark
        // glows are its children, and so fade with it through its UiGroup.
        var pier = root.Picture("card-pier", Centered(ScreenHeight - 204, 900, 240).Bottom);
        foreach (var x in (float[])[350, 690])
            Stretched(pier.UiRect.Picture("glow", Around(x, ScreenHeight - 118, 330, 84)), Hex(0x3A1830, 0.75f));
        var rays = root.Picture("rays", Centered(360, 1400, 1400).Middle).Named("Rays");
        (rays.IsAdditive, rays.Alpha) = (true, 0);
        // The clip finds the rays by the name given above. They start at alpha 0 and are back at 0
        // when it ends at 1.6, so disabling them afterwards makes no visible jump.
        var intro = new ClipBuilder("Intro").Alpha<Image>("Rays", image => image.Color, (0, 0), (0.5f, 0.8f), (1.6f, 0))
            .Eased(Ease.Linear).Roll("Rays", (0, 0), (1.6f, -40));
        return root.Add(new CardBackgroundView
        {
            ConstellationTransform = land,
            MaxParallax = 70,
            CarouselFadeElements = [pier.Object.Add(new UiGroup())],
            FullScreenFadeElements = [highClouds.Add(new UiGroup())],
            Director = root.AddTimeline(intro),
            ElementsToDisableOnFTUEEnd = [rays],
        });
    }

    /// <summary>The sun's path on the water, whose two layers of sparks twinkle in turn.</summary>
    private static void Glitter(UiRect horizon, Color light)
    {
        Stretched(OnHorizon(horizon, "glow", 0.5f, -90, 620, 380), light.WithAlpha(0.7f));
        var twinkle = new ClipBuilder("Twinkle").Looping();
        // The layers swap brightness: the left goes 1, 0.15, 1 and the right 0.15, 1, 0.15, as the
        // middle key is 1.15 minus the outer one. Equal first and last keys close the loop
        // smoothly, and a side of -1 mirrors the picture so that the two layers differ.
        foreach (var (name, side, alpha) in new[] { ("Left", 1, 1), ("Right", -1, 0.15f) })
        {
            OnHorizon(horizon, "sun-glitter", 0.5f, -262, 440, 520).UiRect.Named(name).LocalScale = new Vector3(side, 1, 1);
            twinkle.Alpha<Image>(name, image => image.Color, (0, alpha), (1.1f, 1.15f - alpha), (2.2f, alpha));
        }

        horizon.AddAnimation(twinkle);
    }

    private static void Stretched(Image image, Color color) => (image.KeepsAspect, image.Color) = (false, color);

    /// <summary>A picture whose middle lies at a share of its parent's width, and so high above its lower edge.</summary>
    private static Image OnHorizon(UiRect parent, string sprite, float across, float above, float width, float height)
    {
        var image = parent.Picture(sprite);
        // With both anchors on one point, SizeDelta is the picture's own size; set apart, they
        // would add a share of the parent's size to it.
        image.UiRect.AnchorMin = image.UiRect.AnchorMax = new Vector2(across, 0);
        (image.UiRect.SizeDelta, image.UiRect.AnchoredPosition) = (new Vector2(width, height), new Vector2(0, above));
        return image;
    }

    /// <param name="Land">The light on rocks and clouds.</param>
    /// <param name="Pose">The moment of the attack in which the hero in front is caught.</param>
    private sealed record Look(uint HighSky, uint LowSky, uint FarWater, uint NearWater, uint Land, float Pose)
    {
        public ClassCardBundleData.TransformMarker Front { get; init; } = Marker(-0.85f, 1.95f, yaw: 12, scale: 0.9f);

        public ClassCardBundleData.TransformMarker Back { get; init; } = Marker(0.62f, 1.8f, yaw: -14, scale: 0.9f);
    }
}
