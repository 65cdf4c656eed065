/*
 * Builds a shelled figure with a leaning lighthouse on its back. The tower is modelled upright
 * about its own origin, then Tilt leans it and sets it on Foot. Lamp, light and the near end of
 * the washing line go through the same Tilt, so they stay attached. Pose later lowers the tower
 * and turns the arms of a sitter. Two flags add the washing and turn the light red.
 */
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A hermit crab in pearls, under a tilted lighthouse.</summary>
public sealed class MadamBeacon : Foe
{
    /// <summary>
    /// Shared by the constructor and Pose, because the limb is found again by this name.
    /// </summary>
    private const string Tower = "Tower";

    private static readonly Blob Shell = new(V(0, 0.62f, 0.35f), V(1.12f, 0.74f, 0.9f));
    private static readonly Vector3 Foot = V(0.05f, 0.95f, -0.5f), Slate = Hex(0x35569F);

    public MadamBeacon(Fineness fineness, bool hasWashingOut, bool isLitRed)
        : base(fineness, Shell.Center, new Motion(V(0, 3, 1.5f), V(-7, 0, 0), V(8, 0, 0)))
    {
        var orange = Hex(0xFF8238);
        Put(Ball(Shell, 7).Paint(point => Mix(Hex(0xFFE3B0), Mix(Hex(0xFFA85A), orange, point.Y * 2 - 1.4f), (point.Y - 0.2f) * 3))
            .Wet(0.35f));
        // The pearls reach 75 degrees to each side and dip from elevation 4 at the ends to -23 in
        // front.
        Put(Beads(13, 0.095f, White, t => Shell.At((t - 0.5f) * 150, 4 - 27 * MathF.Sin(t * MathF.PI), 0.05f)));
        Pair(Rod(V(0.27f, 1.1f, 0.75f), V(0.33f, 1.5f, 0.9f), 0.075f).Tone(orange * 0.85f),
            Shell.Wrap(Spot(0.16f, 0.1f, 0.02f), 36, 18).Paint(Hex(0xFF5F6F)));
        Glare(Body, V(0.33f, 1.6f, 0.92f), 0.27f, Hex(0xB05BE0), slant: 10, hasLashes: true);
        Maw(Body, Shell, 10, new(0.26f, 0.1f), 2, Hex(0xE01F4F), toothLength: 0.7f);
        Claws([V(0.95f, 0.6f, 0.6f), V(1.35f, 0.5f, 0.85f), V(1.45f, 0.72f, 1.05f)], 1.05f, orange, Hex(0xFFEBC2));
        Legs(V(1, 0.45f, 0.2f), 1, orange * 0.85f);

        Limb(Tower, Body, Foot, new Motion(V(1.5f, 0, 2.5f), V(-6, 0, 0), V(7, 0, -3), Lag: 0.25f)).Put(
            Ball(1.1f, 0.8f, 1, 5).Rough(0.2f, 1.9f, 9).Flat().Move(Foot - V(0, 0.05f, 0.1f))
                .PaintFaces((point, normal) => normal.Y > 0.66f ? Hex(0x5FD46A) : Hex(0x8C86B8) * (0.65f + point.Y * 0.3f)));
        Put(Lighthouse().Select(Tilted));
        if (hasWashingOut) HangOutWashing();

        var flame = isLitRed ? Hex(0xFF1414) : Lamp;
        // The lens is raised 2.9 before it is tilted, which brings it to the same point as the
        // pivot. Tilting first would lift it straight up, off the leaning tower.
        Part(Prize, Tower, Tilt(V(0, 2.9f, 0))).Put(Lens(flame).Select(shape => Tilted(shape.Move(0, 2.9f, 0))));
        Light(Halo, Tilt(V(0, 2.9f, 0.3f)), isLitRed ? 1.7f : 1.1f, flame);
        // The red lamp also sets ReturnsLight, and its halo has size 1.7 instead of 1.1.
        ReturnsLight = isLitRed;
        Grow(1.85f);
    }

    protected override (Vector3, float)? Face => (V(-0.1f, 1.85f, 0), 3.8f);

    protected override void Pose(SceneObject sitter)
    {
        // The constructor makes the Tower limb in every case, so the lookup relies on that name.
        // The offset is multiplied by Growth to match the enlarged figure.
        sitter.Find(Tower)!.LocalPosition -= V(0.35f, 1.45f, 0) * Growth;
        TurnPair(sitter, "Arm", V(0, 0, -45));
    }

    protected override bool IsBoss => true;

    protected override float Lunge => 0.4f;

    protected override float Puff => 1.02f;

    protected override float Bob => 0.05f;

    protected override Vector2 Wash => new(2.1f, 1.8f);

    /// <summary>
    /// Turns about the upright tower's origin first and adds Foot second, so the origin itself
    /// lands on Foot.
    /// </summary>
    private static Vector3 Tilt(Vector3 point) => Rotations.Euler(-4, 0, -9).Turn(point) + Foot;

    private static Shape Tilted(Shape shape) => shape.Map(Tilt);

    /// <summary>
    /// The wall has six rims 0.45 apart, from height 0.3 to 2.55, which makes five bands. A face at
    /// height 1 gives (1 - 0.3) / 0.45 = 1.55, cut to 1, so it is red. Bands 0, 2 and 4 are cream.
    /// Wall steps and divisor must change together.
    /// </summary>
    private IEnumerable<Shape> Lighthouse() =>
    [
        Lathe(16, [.. Enumerable.Range(0, 6).Select(band => (0.72f - band * 0.055f, 0.3f + band * 0.45f))])
            .PaintFaces((point, _) => (int)((point.Y - 0.3f) / 0.45f) % 2 == 0 ? Hex(0xFFF6E6) : Hex(0xF0503F)),
        Lathe(14, (0.44f, 2.48f), (0.64f, 2.56f), (0.66f, 2.66f), (0.3f, 2.68f)).Tone(Slate),
        Lathe(14, (0.36f, 3.14f), (0.54f, 3.17f), (0.34f, 3.42f), (0.07f, 3.62f), (0, 3.64f)).Tone(Hex(0x3F8FE0)),
        Ball(0.09f).Move(0, 3.7f, 0).Tone(Gold),
        .. Enumerable.Range(0, 6).Select(bar => Toward(30 + bar * 60) * 0.36f)
            .Select(at => Rod(at + V(0, 2.66f, 0), at + V(0, 3.16f, 0), 0.025f, 4).Paint(Slate).Ink(0)),
        .. new[] { (Y: 1.42f, Z: 0.56f), (Y: 2.1f, Z: 0.48f) }.SelectMany(window => new[]
        {
            Box(0.24f, 0.32f, 0.1f, 0.04f).Move(0, window.Y, window.Z).Paint(Slate),
            Box(0.14f, 0.22f, 0.05f).Move(0, window.Y, window.Z + 0.04f).Paint(Lamp).Glow(0.8f).Ink(0),
        }),
    ];

    private void HangOutWashing()
    {
        // Just the first point is tilted, since it is tied to the tower. The far end meets the
        // pole, whose top is reckoned from it.
        Vector3[] line = [Tilt(V(-0.6f, 2.6f, 0)), V(-0.95f, 3.08f, -0.5f), V(-1.85f, 3.05f, -0.4f)];
        Put(Tube(line, [0.016f], 4, 6).Paint(Cream).Ink(0.4f),
            Rod(V(-0.7f, 1.2f, -0.6f), line[^1] + V(-0.06f, 0.12f, 0), 0.04f).Tone(Wood));
        // Outlines have their top edge at Y 0, so a piece moved to a point on the line hangs below
        // it.
        Vector2[] sock = [new(-0.07f, 0), new(0.07f, 0), new(0.07f, -0.42f), new(-0.2f, -0.42f), new(-0.2f, -0.3f), new(-0.07f, -0.27f)];
        Vector2[] bloomers = [new(-0.17f, 0), new(0.17f, 0), new(0.24f, -0.44f), new(0.04f, -0.46f), new(0, -0.22f), new(-0.04f, -0.46f),
            new(-0.24f, -0.44f)];
        foreach (var (t, outline, paint) in new[] { (0.2f, sock, Oilskin), (0.5f, bloomers, Hex(0xFFB3D1)), (0.8f, sock, Hex(0x4FE0C8)) })
            Put(Plate(0.03f, 0.01f, outline).Move(Along(line, t)).Tone(paint).Windy(0.3f));
    }
}
