/*
 * Builds the three kinds of places where the fleet fights: for monsters, for waves and for bosses.
 * ForMobs adds a lure of float, hook and leaping fish, with a timeline that ends in the bite;
 * ForBosses adds a camera and the timeline that drives it; ForWaves is a bare spot. The private
 * methods model the lure's parts. Moves in the clips are offsets from where an object rests, so
 * changing a rest position shifts the whole motion.
 */
using Tidecall.Content.World;
using Tidecall.Game.Battles;
using Tidecall.Game.World;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Battles;

/// <summary>The places where battles are fought. Each starts switched off, at the origin, where the fleet meets it.</summary>
internal static class FishingSpots
{
    /// <summary>
    /// Spreads the fish around the circle and sets how many start in a row; LeapingFish explains
    /// what limits it.
    /// </summary>
    private const int FishCount = 3;

    private static readonly Vector3 BossPlace = new(0, 0, 9.5f);

    /// <summary>A float bobs ahead of the monsters and is pulled under before the fleet arrives.</summary>
    public static FishingSpot ForMobs()
    {
        var highlight = new SceneObject("Highlight") { Lure().Hidden() }.At(0, 0, -4);
        // The float dips at 2.25 s, comes up again, and is dragged 4 down by 3.2 s. The hook
        // follows to -8, and the lure shrinks until it is switched off at 3.4 s. Changing one time
        // means checking the others.
        var director = highlight.AddTimeline(new ClipBuilder("Bite").Show("Lure", 0.01f, 3.4f)
            .Scale("Lure", (0, 0), (0.35f, 1.12f), (0.5f, 1), (3, 1), (3.4f, 0.2f))
            .Move("Float", (0, 0, 0, 0), (2.1f, 0, 0, 0), (2.25f, 0, -0.6f, 0), (2.5f, 0, 0.1f, 0), (2.75f, 0, 0.2f, 0), (3.2f, 0, -4, 0))
            .Move("Hook", (0, 0, 0, 0), (1.2f, 0, 0.4f, 0), (2.75f, 0, 0, 0), (3.25f, 0, -8, 0)));
        var spot = new FishingSpot { VfxFishSpot = highlight.Add(new VFX_FishSpot { Director = director }), HighlightDistance = 18 };
        return new SceneObject("Fishing spot") { highlight }.Hidden().Add(spot);
    }

    /// <summary>
    /// It has no highlight and no timeline, so the spot's fields for them stay unset.
    /// </summary>
    public static FishingSpot ForWaves() => new SceneObject("Wave spot").Hidden().Add(new FishingSpot());

    /// <summary>A boss is first seen by a camera that drifts with the spot, and ends where the main camera takes over.</summary>
    public static BossFishingSpot ForBosses()
    {
        // Starts disabled; the first call in the timeline below is what switches to it.
        var camera = new Camera
        {
            Enabled = false, FieldOfView = CameraRig.BossFieldOfView, FarPlane = CameraRig.FarPlane, Curvature = CameraRig.Curvature,
            NarrowestAspect = 9 / 16f, Setups = [RenderSetups.Calm()],
        };
        // Five units along the line from the camera's last place to the middle of the boss.
        var approach = 5 * (CameraRig.BossMiddle - CameraRig.BeforeBoss).Normalized();
        var stand = new SceneObject("Camera") { camera };
        // Starts those five units too far back. The clip adds the same vector over 2.2 s, so the
        // camera ends exactly at BossPlace + BeforeBoss.
        stand.Position = BossPlace + CameraRig.BeforeBoss - approach;
        // One look is enough, because the drift runs along the line of sight and the target stays
        // in the centre without a turn.
        stand.LookAt(BossPlace + CameraRig.BossMiddle);

        var presentation = new SceneObject("Presentation") { stand };
        // Runs as soon as the spot is switched on. The change to the main camera falls on the last
        // key of the drift, when the two views should meet.
        var director = presentation.AddTimeline(
            new ClipBuilder("First sight").Move("Camera", (0, 0, 0, 0), (2.2f, approach.X, approach.Y, approach.Z))
                .Call(0.01f, nameof(BossPresentationController.SwitchToPresentationCamera_TimelineEvent))
                .Call(2.2f, nameof(BossPresentationController.SwitchToMainCamera_TimelineEvent)),
            playOnEnable: true);
        var controller = presentation.Add(new BossPresentationController { Director = director, PresentationCamera = camera });
        return new SceneObject("Boss spot") { presentation }.Hidden().Add(new BossFishingSpot { BossPresentationController = controller });
    }

    private static SceneObject Lure()
    {
        var fish = Enumerable.Range(0, FishCount).Select(LeapingFish);
        var hook = new SceneObject("Hook")
        {
            Hook().ToProp("Gold"), new SceneObject("Halo") { new Flare { Size = 3.4f, Color = Color.Hex(0xFFC84A, 0.5f) } }.At(0, 5, 0.5f),
        };
        // The swell carries the floater and the float is its child, so the timeline can pull the
        // float down while the waves move its parent.
        return new SceneObject("Lure")
        {
            new SeaMark { Kind = SeaMarkKind.Glow, Radius = new(6.5f) },
            new SceneObject("Foam") { new SeaMark { Radius = new(4.6f), Strength = 0.75f } },
            new SceneObject("Swell") { new Floater { Size = new(2, 2) }, Float().ToProp("Float") },
            hook,
            fish,
        };
    }

    private static Rig Float()
    {
        var (rig, red, ivory, teal) = (new Rig(Fineness.Game), Hex(0xF2384F), Hex(0xFFF6E2), Hex(0x1FA7B8));
        // The lathe takes pairs of radius and height. The colour bands end at heights of that
        // outline, so a face between 0.35 and 0.6 has its middle at 0.475 and turns teal. Change
        // the outline and the limits together.
        rig.Put(
            rig.Lathe(14, (0.25f, -0.9f), (0.62f, -0.35f), (0.88f, 0.35f), (0.88f, 0.6f), (0.8f, 0.95f), (0.58f, 1.4f), (0.2f, 2.25f))
                .PaintFaces((middle, _) => middle.Y switch { < 0.35f => ivory, < 0.6f => teal, < 0.95f => ivory, < 1.4f => red, _ => Gold })
                .Smooth(60).Wet(0.35f),
            rig.Rod(V(0, 2.2f, 0), V(0, 3, 0), 0.06f).Paint(ivory),
            rig.Ball(0.15f).Move(0, 3.05f, 0).Paint(red));
        // Eight small floats stand 45 degrees apart at a distance of 3.6. Each is moved out before
        // it is turned, which carries it around the centre. The number is even, so the two colours
        // alternate all the way round.
        return rig.Put(Enumerable.Range(0, 8).Select(i =>
            rig.Lathe(8, (0.2f, -0.1f), (0.36f, 0.02f), (0.36f, 0.2f), (0.2f, 0.3f), (0.12f, 0.46f))
                .Move(0, 0, 3.6f).Turn(0, 45 * i).Paint(i % 2 == 0 ? Hex(0xFF7A3C) : Gold).Wet(0.4f)));
    }

    private static Rig Hook()
    {
        var (rig, pale) = (new Rig(Fineness.Game), Hex(0xFFEB8A));
        // Six points need the six radii given below, one for each.
        Vector3[] bend = [V(0, 4.9f, 0), V(0, 3.7f, 0), V(0.05f, 3.05f, 0), V(0.62f, 2.75f, 0), V(1.08f, 3.15f, 0), V(1.06f, 3.65f, 0)];
        // Barb and ring are placed to fit the tube after its scaling and move. The tip (1.06,
        // 3.65) comes to about (0.82, 4.98), next to the cone, and the upper end to (-0.45, 6.48),
        // where the ring overlaps it.
        return rig.Put(
            rig.Tube(bend, [0.15f, 0.17f, 0.19f, 0.19f, 0.16f, 0.1f], 8, 16).Size(1.2f).Move(-0.45f, 0.6f, 0)
                .Paint(Hex(0xFF9A2E), pale).Glow(0.25f).Wet(0.8f),
            rig.Cone(0.34f, 0.66f).Move(0.82f, 4.86f, 0).Paint(pale).Glow(0.25f),
            rig.Ring(0.34f, 0.12f).Turn(90).Move(-0.45f, 6.75f, 0).Paint(Gold).Wet(0.8f));
    }

    private static SceneObject LeapingFish(int index)
    {
        var rig = new Rig(Fineness.Game);
        rig.Put(
            rig.Ball(0.25f, 0.35f, 0.6f).Paint(place => place.Y < -0.06f ? Cream : Hex(0xFF8A3C)).Wet(0.6f),
            rig.Plate(0.09f, 0.02f, new(0, -0.09f), new(0.45f, -0.38f), new(0.31f, 0), new(0.45f, 0.38f), new(0, 0.09f))
                .Turn(0, 90).Move(0, 0, -0.52f).Paint(Gold));
        rig.Pair(rig.Ball(0.07f).Move(0.19f, 0.08f, 0.35f).Paint(Hex(0x1B1838)).Ink(0));

        // Leaps start 0.28 s apart. The third begins at 0.57 s and ends at 1.42 s, just inside the
        // loop of 1.45 s; a fourth would end at 1.7 s and be cut off.
        var (start, leap) = (0.01f + 0.28f * index, 0.85f);
        var lane = new SceneObject("Lane") { rig.ToProp("Fish").At(3, -0.9f, 0) };
        // Turning the lane turns the whole leap with it. Three fish get 35, 155 and 275 degrees.
        lane.LocalEuler = V(0, 35 + 360f / FishCount * index, 0);
        // The fish rests at -0.9, so the leap peaks at 1.1. It tilts from -65 to 65 degrees on the
        // way, to follow the arc.
        lane.AddAnimation(new ClipBuilder("Leap", 1.45f).Looping()
            .Move("Fish", (start, 0, 0, -1.2f), (start + leap / 2, 0, 2, 0), (start + leap, 0, 0, 1.2f))
            .Turn("Fish", (start, -65, 0, 0), (start + leap, 65, 0, 0)));
        return lane;
    }
}
