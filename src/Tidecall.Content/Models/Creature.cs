using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>How a limb moves, in degrees: to and fro so many times in a cycle, and in an attack.</summary>
public readonly record struct Motion(Vector3 Sway, Vector3 WindUp = default, Vector3 Strike = default, int Beats = 1, float Lag = 0)
{
    public Motion OnSide(int side)
    {
        var mirror = new Vector3(1, side, side);
        return this with { Sway = Sway * mirror, WindUp = WindUp * mirror, Strike = Strike * mirror };
    }
}

/// <summary>A ride or a foe: a body with limbs, each of which says how it moves, so that one recipe makes everybody's clips.</summary>
public abstract class Creature(Fineness fineness) : Figure(fineness)
{
    protected const string Body = "Body";

    private const string Lids = "Lids";
    private const int KeysOfABeat = 8;

    private readonly List<(string Name, Motion Motion)> limbs = [];
    private bool hasAngryEyes;

    protected IReadOnlyList<(string Name, Motion Motion)> Limbs => limbs;

    protected Rig Limb(string name, string parent, Vector3 pivot, Motion motion)
    {
        limbs.Add((name, motion));
        return Part(name, parent, pivot);
    }

    /// <summary>
    /// The right limb as given and its mirror image, named with "R" and "L". A parent that ends in '*' is such a pair too.
    /// </summary>
    protected void LimbPair(string name, string parent, Vector3 pivot, Motion motion, params Shape[] shapes)
    {
        foreach (var side in Sides)
        {
            var letter = side < 0 ? "L" : "R";
            Limb(name + letter, parent.Replace("*", letter), pivot * V(side, 1, 1), motion.OnSide(side))
                .Put(shapes.Select(shape => shape.Copy().OnSide(side)));
        }
    }

    /// <summary>
    /// Two round eyes under slanted lids: the right one as given, the left one mirrored about the face's middle.
    /// Leaves the part open that carries them.
    /// </summary>
    protected void Glare(
        string part, Vector3 eye, float size, Vector3 lid, float slant = 20, Vector3? white = null, float middle = 0,
        bool hasLashes = false)
    {
        hasAngryEyes = true;
        Part(Lids, part, eye with { X = middle });
        foreach (var side in Sides)
        {
            var ball = new Blob(eye with { X = middle + side * (eye.X - middle) }, new Vector3(size));
            At(part).Put(
                Ball(ball).Paint(Mix(white ?? White, Hex(0xB9B4E6), 0.45f), white ?? White).Glow(0.12f).Lit(0.3f).Ink(0.7f),
                ball.Wrap(Spot(size * 0.46f, size * 0.52f, size * 0.1f), -side * 3, 6).Paint(Dark),
                Glint(ball, 12 - side * 3, 12, size * 0.15f));

            var dome = Lathe(12, (1.07f, 0.3f), (1.04f, 0.46f), (0.8f, 0.82f), (0.42f, 1.06f), (0, 1.14f)).Smooth(50).Tone(lid);
            for (var lash = 0; hasLashes && lash < 3; lash++)
                dome.Join(Cone(0.1f, 0.6f, 4).Paint(Dark).Turn(62).Move(0, 0.34f, 1).Turn(0, 10 + lash * 30));
            At(Lids).Put(dome.Size(size).Turn(-20, 0, slant).OnSide(side).Move(ball.Center).Lit(0.4f));
        }
        At(part);
    }

    /// <summary>Two friendly eyes that lie on a head. Leaves the part open that carries them.</summary>
    protected void Gaze(string part, Blob head, float around, float up, float size, Vector3 iris)
    {
        Part(Lids, part, head.At(around, up) with { X = 0 }).Pair(
            head.Wrap(Spot(size, size * 1.15f, size * 0.3f), around, up).Paint(White).Ink(0.5f),
            head.Wrap(Spot(size * 0.68f, size * 0.86f, size * 0.26f).Paint(iris, Dark), around - 2, up, size * 0.15f));
        foreach (var side in Sides) Put(Glint(head, side * around, up + size * 20 / head.Radii.Y, size * 0.24f, size * 0.36f));
        At(part);
    }

    /// <summary>A line that looks ahead and whose ends rise by the curl: a smile, or with a negative curl a sulk.</summary>
    protected Shape Lip(float halfWidth, float curl, float thickness) => Tube(
        [V(-halfWidth, curl, 0), V(-halfWidth / 2, curl / 4, 0), V(0, 0, 0), V(halfWidth / 2, curl / 4, 0), V(halfWidth, curl, 0)],
        [thickness / 2, thickness, thickness / 2], 5, 10).Paint(Hex(0x5A1E3C)).Ink(0);

    protected override ClipBuilder Blink(ClipBuilder clip, params (float Time, float Shut)[] keys) => hasAngryEyes
        ? clip.Turn(Lids, [.. keys.Select(key => (key.Time, key.Shut * 68, 0f, 0f))])
        : clip.Stretch(Lids, [.. keys.Select(key => (key.Time, 1f, 1 - key.Shut * 0.9f, 1f))]);

    /// <summary>Sways every limb through so many cycles in the clip's length.</summary>
    protected ClipBuilder Swaying(ClipBuilder clip, int cycles = 1, float strength = 1)
    {
        foreach (var (name, motion) in limbs)
            clip.Turn(name, Wave(clip.Length, cycles * motion.Beats, motion.Sway * strength, motion.Lag));
        return clip;
    }

    /// <summary>The keys of a sine; the lag is a share of one beat.</summary>
    protected static (float, float, float, float)[] Wave(float length, int beats, Vector3 reach, float lag = 0) =>
    [
        .. from key in Enumerable.Range(0, beats * KeysOfABeat + 1)
        let value = reach * MathF.Cos((key / (float)KeysOfABeat - lag) * MathF.Tau)
        select (length * key / (beats * KeysOfABeat), value.X, value.Y, value.Z),
    ];

    private Shape Glint(Blob on, float around, float up, float size, float lift = 0) =>
        on.Wrap(Spot(size, size, size * 0.4f), around, up, lift + size * 0.55f).Paint(White).Glow(0.3f);
}
