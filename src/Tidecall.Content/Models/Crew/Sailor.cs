/*
 * Sets up the parts that a sailor's poses and clips move, and offers helpers with which a
 * subclass's constructor dresses them. The base constructor fixes Shoulder first, because Hand and
 * the widths of clothes and limbs follow from it. At and Part open a part, Put and Pair add to the
 * open one, so the order of calls matters. Positions, pivots included, are in metres in the space
 * of the whole figure: soles at y = 0, front towards positive z, right side at positive x.
 */
using Tidecall.Proto;
using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>What the crew has in common: a toy's proportions, 1.9 m tall and a third of it head, and the same parts.</summary>
public abstract class Sailor : Figure
{
    /// <summary>
    /// The chest bears the name Attachment.Spine because battle graphs look that part up, for
    /// instance for Who.Middle.
    /// </summary>
    internal const string Hips = "Hips", Chest = Attachment.Spine, Head = "Head", Hat = "Hat", Eyes = "Eyes";
    internal const string Smile = "Smile", Shout = "Shout";
    internal const string ArmL = "ArmL", ArmR = "ArmR", LegL = "LegL", LegR = "LegR";
    internal const string Tail = "Tail", Cape = "Cape", Weapon = "Weapon", Shield = "Shield", Charm = "Charm";
    /// <summary>
    /// Both the hat's pivot and the height to which Wear lifts its shapes, so a hat turns about its
    /// brim.
    /// </summary>
    internal const float BrimHeight = 1.62f;

    /// <summary>
    /// Things on the head are placed on this ellipsoid by degrees around and up: 0 around is the
    /// face, 90 the right ear. Its top is at 1.42 + 0.375 = 1.795.
    /// </summary>
    protected static readonly Blob Skull = new(V(0, 1.42f, 0), V(0.41f, 0.375f, 0.37f));
    protected static readonly Vector3 Leather = Hex(0x8A4B32);

    private readonly float bulk;

    /// <summary>A bulk of 1 is slim.</summary>
    protected Sailor(Fineness fineness, Gender gender, float bulk) : base(fineness)
    {
        (IsFemale, this.bulk) = (gender == Gender.Female, bulk);
        // Bulk moves the shoulders outwards but not up: 1 gives 0.27, and 1.16 gives 0.27 + 0.16 *
        // 0.42 = 0.337.
        Shoulder = V(0.27f + (bulk - 1) * 0.42f, 0.94f, 0);
        Part(Hips, Flinch, V(0, 0.48f, 0)).Part(Chest, Hips, V(0, 0.7f, 0)).Part(Cape, Chest, V(0, 0.98f, -0.18f));
        Part(Head, Chest, V(0, 1.06f, 0)).Part(Hat, Head, V(0, BrimHeight, 0)).Part(Tail, Head, V(0, 1.5f, -0.3f));
        // Hand is worked out from Shoulder, so this can't come before Shoulder is set. The parent
        // is the chest, not the arm, so turning an arm doesn't carry the weapon along.
        Part(Weapon, Chest, Hand);
    }

    /// <summary>The right one.</summary>
    public Vector3 Shoulder { get; }

    /// <summary>
    /// The right one too. For a bulk of 1 it lies at (0.41, 0.53, 0.075).
    /// </summary>
    public Vector3 Hand => Shoulder + V(0.14f, -0.41f, 0.075f);

    /// <summary>How much of a step its clothes allow.</summary>
    public float Stride { get; private set; } = 1;

    /// <summary>The colour behind its portrait.</summary>
    public abstract Vector3 Backdrop { get; }

    /// <summary>How high above the water it stands on its ride.</summary>
    public abstract float Deck { get; }

    public abstract Pose WindUp { get; }

    public abstract Pose Strike { get; }

    protected bool IsFemale { get; }

    /// <summary>
    /// Spine and chest share one part, as do neck and head, because the figure has no separate
    /// ones. Arms, legs, hands and feet exist only once Limbs has run, so a subclass must call it.
    /// </summary>
    protected override Dictionary<HumanBone, string> BoneNames => new()
    {
        [HumanBone.Hips] = Hips, [HumanBone.Spine] = Chest, [HumanBone.Chest] = Chest, [HumanBone.Neck] = Head, [HumanBone.Head] = Head,
        [HumanBone.LeftUpperLeg] = LegL, [HumanBone.RightUpperLeg] = LegR, [HumanBone.LeftFoot] = "FootL", [HumanBone.RightFoot] = "FootR",
        [HumanBone.LeftUpperArm] = ArmL, [HumanBone.RightUpperArm] = ArmR, [HumanBone.LeftHand] = "HandL", [HumanBone.RightHand] = "HandR",
    };

    /// <summary>
    /// The marker hangs on the template itself and not on the head, so effects above a sailor don't
    /// nod with it. VerifyNames demands a part of every fighter once a graph names it.
    /// </summary>
    protected override void Complete(SceneObject template, Bounds bounds) =>
        template.Add(new SceneObject(Attachment.Overhead) { LocalPosition = V(0, 2.45f, 0) });

    protected override ControllerBuilder Moves(SceneObject template) => new SailorMoves(this, template).Controller();

    /// <summary>
    /// Squashes the eyes in height alone: half shut leaves 1 - 0.5 * 0.88 = 0.56, and fully shut
    /// still leaves 0.12 as a line. It needs the part that Face makes.
    /// </summary>
    protected override ClipBuilder Blink(ClipBuilder clip, params (float Time, float Shut)[] keys) =>
        clip.Stretch(Eyes, [.. keys.Select(key => (key.Time, 1f, 1 - key.Shut * 0.88f, 1f))]);

    /// <summary>Leaves the head open. A positive frown looks determined, a negative one kind.</summary>
    protected void Face(Vector3 skin, Vector3 iris, Vector3 brows, float frown, float mouthLift = 0)
    {
        // Painted while the spot is still flat about its own middle. The share of dark is 0 at y =
        // -0.069 and reaches 1 at 0.008, so the iris shows in the lower half.
        Part(Eyes, Head, Skull.At(0, -5)).Pair(
            Skull.Wrap(Spot(0.07f, IsFemale ? 0.104f : 0.09f, 0.022f).Paint(point => Mix(iris, Dark, point.Y * 13 + 0.9f)), 24, -3));
        // Not a Pair, because the highlights aren't mirrored: they lie at 27 and -21 degrees, both
        // 3 to the same side of their eye, as from one light. They belong to the eyes and so blink
        // with them.
        foreach (var side in Sides) Put(Skull.Wrap(Spot(0.024f, 0.03f, 0.01f), side * 24 + 3, 3, 0.02f).Paint(White).Glow(0.25f));
        var lash = Tube([V(0, 0.088f, 0), V(0.06f, 0.066f, 0), V(0.11f, 0.085f, 0)], [0.014f, 0.018f, 0.002f], 4, 4);
        if (IsFemale) Pair(Skull.Wrap(lash, 24, -3, 0.01f).Paint(Dark).Ink(0));

        var lips = Hex(IsFemale ? 0xC2304Fu : 0x8E2B3Au);
        var smile = Tube([V(-0.075f, 0.018f, 0), V(0, -0.014f, 0), V(0.075f, 0.018f, 0)], [0.008f, 0.017f, 0.008f], 5, 6);
        // A part of its own, as is the shout, so that a clip can change one mouth for the other.
        Part(Smile, Head, Skull.At(0, -24, mouthLift)).Put(Skull.Wrap(smile, 0, -24, 0.004f + mouthLift).Paint(lips).Ink(0));
        // It waits under the skin until a clip brings it out.
        Part(Shout, Head, Skull.At(0, -26, mouthLift - 0.06f))
            .Put(Skull.Wrap(Spot(0.07f, 0.058f, 0.015f).Paint(Hex(0xF2697C), Hex(0x4A1230)), 0, -26, mouthLift - 0.06f));

        // The skin is shaded at the chin and reaches its full colour at y = 1.1 + 1/3, about the
        // middle of the skull.
        At(Head).Put(
            Ball(Skull, 5).Paint(point => Mix(skin * V(0.97f, 0.86f, 0.86f), skin, (point.Y - 1.1f) * 3)).Lit(0.45f),
            Ball(0.032f, 0.027f, 0.03f, 2).Move(Skull.At(0, -11)).Paint(skin * V(1, 0.85f, 0.8f)).Ink(0).Lit(0.3f));
        var brow = Tube([V(-0.06f, 0, 0), V(0, 0.012f, 0), V(0.065f, 0, 0)], [IsFemale ? 0.012f : 0.022f], 4, 4);
        // The brow is tilted before it is wrapped: a positive frown raises the outer end and
        // lowers the inner one, and Pair mirrors that for the left.
        Pair(
            Skull.Wrap(brow.Turn(0, 0, frown), 25, 19, 0.005f).Paint(brows).Ink(0),
            Skull.Wrap(Spot(0.058f, 0.036f, 0.008f), 40, -19).Paint(Mix(skin, Hex(0xFF6F6F), 0.5f)),
            Ball(0.05f, 0.07f, 0.045f, 2).Move(Skull.At(90, -6)).Paint(skin * V(1, 0.88f, 0.85f)));
    }

    /// <summary>Hair that lies on the skull and leaves the face free, down to so many degrees at the nape.</summary>
    protected Shape HairCap(Vector3 hair, float nape = -48, float crown = 90) => Grid(Fine(20, 12), Fine(6, 3), true, (u, v) =>
    {
        // The last argument is 0 at the face and 1 at the nape, and falls again on the other side,
        // so the list serves both halves. At the ear, u = 0.25, it is 0.5, the middle of the list:
        // -4 degrees.
        var hairline = Along([36, 34, 22, -4, nape * 0.7f, nape, nape], 1 - MathF.Abs(1 - 2 * u));
        // The first row lies 0.005 under the skin so that no gap shows at the edge. A crown below
        // 90 leaves the top open, which suits a head that wears a hat.
        return Skull.At(u * 360, float.Lerp(hairline, crown, v * v * 0.4f + v * 0.6f), v == 0 ? -0.005f : 0.045f);
    }).Smooth(70).Tone(hair);

    /// <summary>A thick lock that falls over the skull between two places, given in degrees around and up.</summary>
    protected Shape Lock(Vector3 hair, Vector2 root, Vector2 tip, float thickness = 0.085f)
    {
        // A plain mean of degrees, so a lock mustn't cross the back of the head: 170 and -170
        // would give 0, which is the face.
        var middle = (root + tip) / 2;
        Vector3[] path = [Skull.At(root.X, root.Y, 0.01f), Skull.At(middle.X, middle.Y, 0.04f), Skull.At(tip.X, tip.Y, 0.025f)];
        return Tube(path, [thickness * 0.6f, thickness * 0.62f, 0.004f], 6, 5, 1.6f, Skull.NormalAt(root.X, root.Y)).Tone(hair).Lit(0.5f);
    }

    /// <summary>
    /// The shares swell and shrink to look braided and end in a point. The ribbon sits at 0.75 of
    /// the path, where the seventh of the nine shares, 0.4, makes the waist that it ties.
    /// </summary>
    protected IEnumerable<Shape> Plait(Vector3 hair, Vector3 ribbon, float thickness, params Vector3[] path) =>
    [
        Tube(path, [.. new[] { 0.7f, 1.05f, 0.72f, 1, 0.66f, 0.88f, 0.4f, 0.7f, 0 }.Select(share => share * thickness)], 8, 16).Tone(hair),
        Ball(thickness * 0.62f).Move(Along(path, 0.75f)).Paint(ribbon),
    ];

    /// <summary>Hangs from the cheeks; the smile lies on it if the face was given a mouth lift of 0.05.</summary>
    protected void Beard(Vector3 hair, float length) => At(Head).Put(Grid(Fine(12, 8), 3, false, (u, v) =>
        {
            // Runs from -88 to 88 degrees. It has to stay within 90, or the cosine turns negative
            // and the square root below gives NaN.
            var around = (u - 0.5f) * 176;
            var middle = MathF.Cos(around * Degree);
            // The upper edge is at -19 degrees under the nose and rises to about -10 at the
            // cheeks. The first and last rows touch the skin, which closes the beard against the
            // face.
            var onChin = Skull.At(around, float.Lerp(-8 - 11 * MathF.Sqrt(middle), -66, v), v is 0 or 1 ? 0 : 0.052f);
            // Pulls the lower part down and forward, most at the chin and hardly at the cheeks. A
            // length of 0.27 gives 0.27 * 0.66 * 1.5 = 0.267 at the tip.
            return onChin + V(0, -1, 0.75f) * (length * middle * middle * MathF.Max(0, v - 0.34f) * 1.5f);
        }).Facing(0, 0, 1).Smooth(70).Tone(hair).Lit(0.4f))
        .Pair(Moustache(hair));

    /// <summary>
    /// Just the right half, starting beside the middle; Beard pairs it.
    /// </summary>
    protected Shape Moustache(Vector3 hair) => Skull.Wrap(
        Tube([V(0.005f, 0, 0), V(0.09f, -0.02f, 0), V(0.19f, 0.025f, 0)], [0.025f, 0.042f, 0.003f], 6, 6), 0, -17, 0.04f).Tone(hair)
            .Lit(0.3f).Ink(0.6f);

    /// <summary>The body from belt to neck, with a buttoned strip down its front. Leaves the chest open.</summary>
    protected void Coat(Vector3 cloth, Vector3 strip, Vector3 belt)
    {
        // 1 for the slim build, whose shoulder is at 0.27; a bulk of 1.16 gives 1.25.
        var girth = Shoulder.X / 0.27f;
        At(Chest).Put(
            Lathe(14, (0.23f, 0.58f), (0.255f, 0.72f), (0.26f, 0.88f), (0.215f, 1.0f), (0.09f, 1.09f)).Size(girth, 1, girth * 0.84f)
                .Tone(cloth).Smooth(60).Lit(0.55f),
            Lathe(14, (0.24f, 0.55f), (0.272f, 0.57f), (0.272f, 0.645f), (0.24f, 0.665f)).Size(girth, 1, girth * 0.86f).Tone(belt),
            Box(0.13f, 0.11f, 0.05f, 0.02f).Move(0, 0.608f, 0.232f * girth).Paint(Gold).Wet(0.5f),
            Box(0.12f, 0.3f, 0.05f, 0.015f).Move(0, 0.81f, 0.205f * girth).Tone(strip).Ink(0.5f));
        // The 0.024 isn't scaled by girth because the strip's depth isn't either, so the buttons
        // stay on its surface at any bulk.
        Put(new[] { 0.73f, 0.81f, 0.89f }.Select(y => Spot(0.022f, 0.022f, 0.018f).Move(0, y, 0.205f * girth + 0.024f).Paint(Gold)));
    }

    /// <summary>A skirt or the tails of a coat, from the belt down to a hem.</summary>
    protected void Skirt(Vector3 cloth, Vector3 hem, float bottom, float flare)
    {
        var waist = Shoulder.X * 0.92f;
        var wide = waist + flare;
        // A low hem shortens the step: 0.2 gives 0.6, and from a third of a metre up the step is
        // full.
        Stride = Math.Clamp(bottom * 3, 0, 1);
        At(Hips).Put(
            Lathe(14, (wide - 0.015f, bottom + 0.06f), (waist + flare * 0.55f, (bottom + 0.66f) / 2), (waist, 0.6f)).Size(1, 1, 0.9f)
                .Tone(cloth).Lit(0.5f),
            Lathe(14, (wide + 0.01f, bottom), (wide - 0.01f, bottom + 0.065f)).Size(1, 1, 0.9f).Tone(hem));
    }

    /// <summary>
    /// Makes the arms and legs along with the hand and foot markers that BoneNames refers to.
    /// </summary>
    protected void Limbs(Vector3 sleeve, Vector3 cuff, Vector3 hand, Vector3 trousers, Vector3 boot)
    {
        var (thick, hip) = (0.94f * bulk, Shoulder.X * 0.5f);
        At(Hips).Put(Lathe(12, (0.19f, 0.38f), (0.25f, 0.46f), (0.23f, 0.6f)).Size(Shoulder.X / 0.27f, 1, Shoulder.X / 0.32f)
            .Tone(trousers));
        foreach (var side in Sides)
        {
            // The shapes below are made inside the loop, so each side has its own set to mirror.
            // They describe the right limb, and OnSide turns them into the left one.
            var (mirror, letter) = (V(side, 1, 1), side < 0 ? "L" : "R");
            Shape[] arm =
            [
                Tube([Shoulder + V(-0.06f, 0.02f, 0), Shoulder + V(0.08f, -0.13f, 0.01f), Hand + V(-0.01f, 0.09f, -0.025f)],
                    [0.1f * thick, 0.11f * thick, 0.115f * thick], 8, 5).Tone(sleeve).Lit(0.55f),
                Lathe(8, (0.135f * thick, 0), (0.14f * thick, 0.075f)).Turn(-10, 0, 12).Move(Hand + V(-0.012f, 0.06f, -0.02f)).Tone(cuff),
                Ball(0.108f * thick, 3).Move(Hand).Tone(hand).Lit(0.5f),
            ];
            Part("Arm" + letter, Chest, Shoulder * mirror).Put(arm.Select(shape => shape.OnSide(side)))
                .Marker("Hand" + letter, Hand * mirror);

            // The boot's ball would reach 0.035 below the ground, so Map lifts those points to 0,
            // which makes a flat sole.
            Shape[] leg =
            [
                Rod(V(hip, 0.48f, 0), V(hip, 0.22f, 0), 0.12f * thick, 8).Tone(trousers),
                Lathe(8, (0.13f * thick, 0.02f), (0.13f * thick, 0.22f), (0.155f * thick, 0.23f), (0.155f * thick, 0.3f)).Move(hip, 0, 0)
                    .Tone(boot),
                Ball(0.14f * thick, 0.115f, 0.2f * thick, 3).Move(hip + 0.01f, 0.08f, 0.075f)
                    .Map(point => point with { Y = MathF.Max(point.Y, 0) }).Tone(boot),
            ];
            // The pivot lies a little below the leg's upper end at 0.48, so the top stays inside
            // the trousers' seat as the leg swings.
            Part("Leg" + letter, Hips, V(hip * side, 0.46f, 0)).Put(leg.Select(shape => shape.OnSide(side)))
                .Marker("Foot" + letter, V(hip * side, 0, 0));
        }
    }

    /// <summary>Shapes built about the brim's middle go onto the head, tipped back so that the face shows.</summary>
    protected void Wear(float tip, params IEnumerable<Shape> hat) =>
        At(Hat).Put(hat.Select(shape => shape.Turn(-tip).Move(0, BrimHeight, -0.02f)));

    /// <summary>Shapes built upright about the grip go into the right hand.</summary>
    protected void Hold(Vector3 tip, params IEnumerable<Shape> weapon) =>
        At(Weapon).Put(weapon.Select(shape => shape.Move(Hand))).Marker(Attachment.Muzzle, Hand + tip);
}
