using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A grumpy neighbour: one big simple mass, half out of the water, that faces ahead like everything else.</summary>
public abstract partial class Foe : Creature
{
    protected const string Mouth = "Mouth";

    /// <summary>What a boss drops when it is beaten.</summary>
    protected const string Prize = "Prize";

    /// <summary>The shine around a stolen light.</summary>
    protected const string Halo = "Halo";

    protected static readonly Vector3 Bone = Hex(0xFFF6E2), Gullet = Hex(0x5E0F3A);

    protected Foe(Fineness fineness, Vector3 middle, Motion motion) : base(fineness) =>
        Limb(Body, Flinch, middle, motion).Marker(Attachment.Spine, middle);

    /// <summary>A boss rises slowly and sinks with dignity.</summary>
    protected virtual bool IsBoss => false;

    /// <summary>The last boss of a sea gives its stolen light back: where other prizes sink, this one rises.</summary>
    protected bool ReturnsLight { get; set; }

    /// <summary>How far it throws itself ahead when it strikes.</summary>
    protected virtual float Lunge => IsBoss ? 0.9f : 2;

    /// <summary>How much it swells before it strikes.</summary>
    protected virtual float Puff => 1.08f;

    protected virtual float Bob => 0.09f;

    /// <summary>Half the width and length of the foam around it.</summary>
    protected virtual Vector2 Wash => new(1.5f, 1.4f);

    /// <summary>
    /// What its portrait shows, in the measures that it is built in: the face, and what tells a boss from his other appearances.
    /// Without it, the whole figure.
    /// </summary>
    protected virtual (Vector3 Middle, float Width)? Face => null;

    // A boss is hit several times a second and fills half the picture.
    protected override float FlashStrength => IsBoss ? 0.2f : base.FlashStrength;

    protected override Dictionary<HumanBone, string> BoneNames =>
        new() { [HumanBone.Hips] = Body, [HumanBone.Spine] = Attachment.Spine, [HumanBone.Chest] = Attachment.Spine };

    /// <summary>It must be readable in the smallest porthole.</summary>
    public Sprite ToPortrait(string name)
    {
        var sitter = ToFigure(name);
        Kindle(sitter);
        Pose(sitter);
        return Face is var (middle, width) ? Portrait.Face(sitter, middle * Growth, width * Growth) : Portrait.StillLife(sitter);
    }

    /// <summary>Moves its parts for the portrait, so that what matters lies close together.</summary>
    protected virtual void Pose(SceneObject sitter)
    {
    }

    /// <summary>Turns the right limb of a pair as given, and the left one as its mirror image.</summary>
    protected static void TurnPair(SceneObject sitter, string name, Vector3 angles)
    {
        foreach (var side in Sides) sitter.Find(name + (side < 0 ? "L" : "R"))!.LocalEuler = angles * V(1, side, side);
    }

    /// <summary>An open mouth on a head, with so many teeth above and one fewer below. Leaves the part open that carries it.</summary>
    protected void Maw(string part, Blob head, float up, Vector2 half, int teeth, Vector3 lips, float toothLength = 0.9f)
    {
        Vector3 Rim(float turn) =>
            V(MathF.Sin(turn) * half.X, MathF.Cos(turn) * half.Y - MathF.Pow(MathF.Sin(turn), 2) * half.Y * 0.35f, 0);

        var steps = Fine(18, 10);
        var thickness = 0.025f + half.X * 0.055f;
        Part(Mouth, part, head.At(0, up)).Marker(Attachment.Muzzle, head.At(0, up, 0.1f)).Put(
            head.Wrap(Grid(steps, 3, true, (u, v) => Rim(u * MathF.Tau) * v).Facing(0, 0, 1).Paint(Hex(0xC2305A), Gullet), 0, up, 0.03f)
                .Smooth().Ink(0).Lit(0),
            head.Wrap(Grid(steps, 4, true, (u, v) =>
            {
                var rim = Rim(u * MathF.Tau);
                return rim + (Vector3.Normalize(rim) * MathF.Cos(v * MathF.Tau) + Vector3.UnitZ * MathF.Sin(v * MathF.Tau)) * thickness;
            }), 0, up, 0.03f).Smooth(100).Tone(lips).Ink(0));
        for (var tooth = 0; tooth < teeth * 2 - 1; tooth++)
        {
            var turn = teeth == 1 ? 0 : MathF.Asin((tooth / (teeth - 1f) - 1) * 0.74f);
            var isUpper = tooth % 2 == 0;
            var fang = Turned(4, (half.X * 0.7f / teeth, 0), (0, half.Y * toothLength * MathF.Cos(turn * 0.8f)))
                .Size(1, isUpper ? -1 : 1, 0.5f);
            Put(head.Wrap(fang.Move(Rim(isUpper ? turn : MathF.PI - turn) * V(1, 0.94f, 1)), 0, up, 0.055f).Paint(Bone).Smooth().Ink(0)
                .Lit(0));
        }
        At(part);
    }

    /// <summary>Puckered lips, for those who spit.</summary>
    protected void Pout(string part, Blob head, float up, float radius, Vector3 lips)
    {
        Part(Mouth, part, head.At(0, up)).Marker(Attachment.Muzzle, head.At(0, up, radius)).Put(
            head.Plant(Ring(radius, radius * 0.45f, 12), 0, up, radius * 0.35f).Tone(lips).Ink(0.6f),
            head.Wrap(Spot(radius, radius, radius * 0.4f), 0, up).Paint(Gullet));
        At(part);
    }

    /// <summary>The side fins and tail of a round fish.</summary>
    protected void Fins(Blob body, float reach, Vector3 root, Vector3 tip)
    {
        Shape Fin(float size, float spread) => Fan(size, spread, 3, 0.09f).Paint(point => Mix(root, tip, point.Length() / size));

        var side = body.At(92, -4, -0.08f);
        LimbPair("Fin", Body, side, new Motion(V(0, 14, 16), V(0, -25, 35), V(0, 45, -15), Beats: 2),
            Fin(reach, 38).Turn(-20, 12, 8).Move(side));
        var stern = body.At(180, 8, -0.1f);
        Limb("Tail", Body, stern, new Motion(V(0, 24, 0), V(0, 35, 0), V(0, -35, 0)))
            .Put(Fin(reach * 1.2f, 46).Turn(0, 0, 20).Turn(0, 90).Move(stern));
        At(Body);
    }

    /// <summary>Arms with big claws that snap, from the right shoulder over the elbow to the wrist.</summary>
    protected void Claws(Vector3[] arm, float size, Vector3 shell, Vector3 tip)
    {
        var wrist = arm[^1];
        Shape Placed(Shape shape) => shape.Paint(point => Mix(shell * (0.9f + point.Y * 0.2f), tip, (point.Y - 0.75f) * 1.5f))
            .Size(size).Turn(14, 0, -8).Move(wrist).Wet(0.4f);

        LimbPair("Arm", Body, arm[0], new Motion(V(7, 0, 6), V(-28, 12, -10), V(52, -34, 0), Lag: 0.25f),
            Tube(arm, [0.17f * size, 0.14f * size, 0.2f * size], 8, 6).Tone(shell * 0.85f),
            Placed(Ball(0.43f, 0.46f, 0.33f).Move(0, 0.3f, 0)),
            Placed(Tube([V(0.14f, 0.4f, 0), V(0.3f, 0.85f, 0), V(0.2f, 1.22f, 0), V(-0.08f, 1.42f, 0)],
                [0.24f, 0.22f, 0.14f, 0], 8, 7, 1.15f)));
        LimbPair("Pincer", "Arm*", wrist + V(-0.12f, 0.45f, 0.1f) * size, new Motion(V(0, 0, 12), V(0, 0, 34), V(0, 0, -24), Beats: 2),
            Placed(Tube([V(-0.16f, 0.42f, 0), V(-0.42f, 0.76f, 0), V(-0.36f, 1.16f, 0)], [0.18f, 0.15f, 0], 8, 6)));
        At(Body);
    }

    /// <summary>Three legs on each side, whose knees stand out of the water.</summary>
    protected void Legs(Vector3 hip, float size, Vector3 shell)
    {
        LimbPair("Legs", Body, hip, new Motion(V(0, 7, 4), V(0, 0, 12), V(0, 12, -6), Beats: 2),
        [
            .. Enumerable.Range(0, 3).Select(leg => Tube([V(-0.1f, 0, 0), V(0.45f, 0.22f, 0), V(0.78f, -0.2f, 0), V(0.85f, -0.9f, 0)],
                [0.11f, 0.1f, 0.08f, 0.03f], 6, 7).Turn(0, leg * 26 + 4).Move(-leg * 0.06f, 0, -leg * 0.18f).Size(size).Move(hip)
                    .Tone(shell)),
        ]);
        At(Body);
    }

    /// <summary>A stolen light: a flame behind thick round glass in a brass cage, with a ring to carry it by.</summary>
    protected IEnumerable<Shape> Lens(Vector3 glass) =>
    [
        Lathe(16, (0.12f, -0.2f), (0.25f, -0.16f), (0.33f, 0), (0.25f, 0.16f), (0.12f, 0.2f))
            .Paint(point => Mix(White, glass, MathF.Abs(point.Y) * 7 - 0.1f)).Glow(0.75f).Ink(0.5f),
        .. new[] { -0.2f, 0.2f }.Select(rim => Ring(0.22f, 0.045f, 16).Move(0, rim, 0).Tone(Gold).Wet(0.6f).Ink(0.5f)),
        .. Enumerable.Range(0, 6).Select(rib => Toward(rib * 60)).Select(way =>
            Tube([way * 0.24f - V(0, 0.19f, 0), way * 0.36f, way * 0.24f + V(0, 0.19f, 0)], [0.024f], 5, 6).Tone(Gold).Ink(0)),
        Lathe(12, (0.2f, 0.21f), (0.15f, 0.28f), (0, 0.31f)).Tone(Gold).Wet(0.6f).Ink(0.5f),
        Ring(0.08f, 0.02f, 12).Turn(90).Move(0, 0.38f, 0).Tone(Gold).Ink(0),
    ];

    /// <summary>Balls along a smooth path: pearls, chains, frills.</summary>
    protected IEnumerable<Shape> Beads(int count, float radius, Vector3 paint, Func<float, Vector3> place) =>
        Enumerable.Range(0, count).Select(bead => Ball(radius, 3).Move(place((bead + 0.5f) / count)).Tone(paint).Ink(0.6f).Lit(0.5f));
}
