using Tidecall.Content.UI;
using Tidecall.Content.World;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>
/// How a stage is seen. The camera stands on the +z side, so figures face it and +x is to the left. A sailor is about 2.1 m tall,
/// and stands 0.5 to 1.1 m above the water on a ride.
/// </summary>
/// <param name="PixelsPerMetre">Canvas units for a metre at the stage's origin.</param>
/// <param name="GroundY">Where the origin appears, in the design's coordinates.</param>
/// <param name="Pitch">Degrees by which the camera looks down.</param>
public sealed record Shot(float PixelsPerMetre, float GroundY, float Pitch = 8);

/// <summary>Heroes on screens: as live models, and as small cards.</summary>
public static class HeroParts
{
    private const float CameraDistance = 13;

    /// <summary>A presenter of live heroes. Leave room for weapons and leaps: about 3.5 m above the feet.</summary>
    /// <param name="slots">Where each hero stands, and by how many degrees it is turned; one at the origin if left out.</param>
    /// <param name="wash">The colour of the water that laps at a ride, to hide what belongs below the surface.</param>
    public static Character3DUIScreenElement HeroStage(
        this UiRect parent, Place place, Shot shot, bool turnsByDrag = false, (Vector3 Position, float Yaw)[]? slots = null,
        Color? wash = null, bool isPortal = false)
    {
        SceneObject[] containers = [.. (slots ?? [(Vector3.Zero, -16)]).Select(slot =>
            new SceneObject("Hero") { LocalPosition = slot.Position, LocalEuler = Vector3.UnitY * slot.Yaw })];
        var turntable = new SceneObject("Turntable") { containers };
        var showcase = parent.Showcase(place, shot, wash is { } water ? [turntable, Wash(water).Object] : [turntable]);
        showcase.Object.Require<RawImage>().TakesTaps = turnsByDrag;
        return showcase.Object.Add(new Character3DUIScreenElement
        {
            ContainersParent = turntable,
            CharacterContainer = containers,
            IsPortal = isPortal,
            SwipeToRotationRatio = 360 * place.Width / ScreenWidth,
            ControlContainersRotationsInput = turnsByDrag ? showcase.Object.Add(new DragInputReader { UseRelativePositions = true }) : null,
        });
    }

    /// <summary>Any objects of the 3D world, drawn on a clear ground.</summary>
    public static Showcase Showcase(this UiRect parent, Place place, Shot shot, SceneObject[] objects, RenderSetup[]? setups = null)
    {
        var camera = new Camera
        {
            FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(place.Height / 2 / shot.PixelsPerMetre / CameraDistance)),
            FarPlane = 60,
            Background = Color.Clear,
            Layers = RenderLayers.Only(RenderLayers.Showcase),
            Setups = setups ?? [],
            SetupIndex = -1,
        };
        var eye = new SceneObject("Camera") { camera };
        eye.LocalEuler = new Vector3(shot.Pitch, 180, 0);
        eye.LocalPosition = eye.Up * ((shot.GroundY - place.MiddleY) / shot.PixelsPerMetre) - eye.Forward * CameraDistance;

        var stage = new SceneObject("Stage") { objects, eye }.Hidden();
        stage.SetLayerOfTree(RenderLayers.Showcase);
        var picture = parent.Area("Showcase", place);
        picture.Add(new RawImage());
        picture.Add(stage);
        return picture.Add(new Showcase { Stage = stage, Camera = camera });
    }

    /// <summary>A patch of water with a ring of foam, lying flat around the origin.</summary>
    public static SpriteRenderer Wash(Color water)
    {
        var patch = new SpriteRenderer { Sprite = Art.Sprite("hero-wash"), Color = water, Size = new(4.8f, 8) };
        var foam = new SceneObject("Foam") { new SpriteRenderer { Sprite = Art.Sprite("hero-foam"), Size = new(4.4f) } }.At(0, 0, -0.03f);
        foam.AddAnimation(new ClipBuilder("Lap").Scale("", (0, 0.96f), (1.3f, 1.04f), (2.6f, 0.96f)).Looping());
        new SceneObject("Wash") { patch, foam }.LocalEuler = new Vector3(90, 0, 0);
        return patch;
    }

    /// <summary>A hero in a porthole, with the class's emblem and the level. The place is the square around the ring.</summary>
    /// <param name="name">A label of yours that gets the hero's name.</param>
    /// <param name="experience">A bar of yours, shown for the hero being played.</param>
    /// <param name="experienceText">The bar's label, if it has one.</param>
    /// <param name="showsPresence">A dot says whether a crew member is online; one who is away is grey.</param>
    public static CharacterSummaryView HeroPorthole(
        this UiRect parent, Place place, Label? name = null, Image? experience = null, Label? experienceText = null,
        bool showsPresence = false, bool showsEmblem = true)
    {
        var root = parent.Area("Hero", place);
        var box = root.Box();
        var portrait = root.Portrait(box);
        var emblem = root.Picture(null, Around(box.X + box.Width * 0.16f, box.Y + box.Width * 0.17f, box.Width * 0.36f));
        emblem.Object.Active = showsEmblem;
        var corner = Around(box.X + box.Width * 0.86f, box.Y + box.Width * 0.78f, box.Width * 0.2f);
        return root.Add(new CharacterSummaryView
        {
            PortraitImage = portrait,
            ClassIcon = emblem,
            Level = root.LevelTag(box.MiddleX, box.EndY - 4, Math.Clamp(box.Width / 160, 0.8f, 1.1f)),
            CharacterName = name,
            ExpBar = experience,
            ExperienceText = experienceText,
            AllowOfflineState = showsPresence,
            AvatarInactivityEffect = [portrait, emblem],
            OnlineViews = showsPresence ? [root.Picture("team-online", corner).Object] : [],
            OfflineViews = showsPresence ? [root.Picture("team-offline", corner).Hidden().Object] : [],
        });
    }

    /// <summary>"Lv" and a number on a small dark sign around this point; returns the number's label.</summary>
    public static Label LevelTag(this UiRect parent, float middleX, float middleY, float scale = 1)
    {
        var tag = parent.Area("Level", Around(middleX, middleY, 104 * scale, 42 * scale)).Faced("plaque");
        tag.Require<Image>().DetailScale = 0.7f * scale;
        tag.AsRow(spacing: 6 * scale, padding: new Padding(10, 0, 10, 3));
        var role = TextRole.SailHeading.OnNavy.Sized(24 * scale);
        tag.Text("Lv", role);
        return tag.Label(role);
    }
}
