using static Tidecall.Content.Sculpting;

namespace Tidecall.Content.Models;

/// <summary>A model that lives: it blinks, flinches, and has an animator on its root object.</summary>
public abstract class Figure : Rig
{
    /// <summary>Between the root and all else, and moved by nothing but a hit: so a hit never interrupts another move.</summary>
    protected const string Flinch = "Flinch";

    // Screens look at figures from about 10 m, the sea's cameras from 25 m and more.
    private const float CloseUpDistance = 19;

    private readonly List<(string Name, float Size, Vector3 Paint)> lights = [];

    protected Figure(Fineness fineness) : base(fineness) => Part(Flinch, Root, Vector3.Zero);

    /// <summary>How much it has been enlarged.</summary>
    protected float Growth { get; private set; } = 1;

    /// <summary>How white it turns when it is hit.</summary>
    protected virtual float FlashStrength => 0.6f;

    protected virtual Dictionary<HumanBone, string> BoneNames => [];

    /// <summary>The template of this figure, with the same figure at a lower fineness for the sea's cameras.</summary>
    public SceneObject ToTemplate(string name, Figure coarse)
    {
        var template = ToFigure(name, coarse, CloseUpDistance);
        Kindle(template);
        Complete(template, template.Require<FigureRenderer>().Bounds);

        // A pause of its own keeps a row of figures from blinking as one.
        var pause = 2.8f + (uint)Animator.Hash(name) % 16 * 0.1f;
        var calm = Blink(new ClipBuilder("Calm").Looping(), (pause, 0), (pause + 0.08f, 1), (pause + 0.12f, 1), (pause + 0.24f, 0));
        var hit = Blink(Flinching(new ClipBuilder(Move.Hit)), (0, 0), (0.05f, 1), (0.3f, 1), (0.42f, 0))
            .Shader("", Shaders.Flash, (0, Color.White.WithAlpha(FlashStrength)), (0.14f, Color.White.WithAlpha(0)));
        var controller = Moves(template).Layer(Flinch).State(calm).Triggered(hit, then: calm.Name, fade: 0.03f);
        template.AddAnimator(controller).With(nameof(Animator.Bones),
            BoneNames.ToDictionary(bone => bone.Key, bone => template.Find(bone.Value)!));
        return template;
    }

    /// <summary>A marker with a halo.</summary>
    protected void Light(string name, Vector3 place, float size, Vector3 paint)
    {
        Marker(name, place);
        lights.Add((name, size, paint));
    }

    public void Grow(float factor)
    {
        Enlarge(factor);
        Growth *= factor;
    }

    /// <summary>Gives the lights their halos.</summary>
    protected void Kindle(SceneObject figure)
    {
        foreach (var (light, size, paint) in lights)
            figure.Find(light)!.Add(new Flare { Size = size * Growth, Color = new Color(paint.X, paint.Y, paint.Z, 0.35f) });
    }

    /// <summary>A ship's lantern that hangs from the origin, about 0.6 tall; its flame is 0.36 below.</summary>
    protected IEnumerable<Shape> Lantern(Vector3 metal, Vector3 flame) =>
    [
        Lathe(10, (0.23f, -0.2f), (0.24f, -0.17f), (0.09f, -0.06f), (0.03f, 0)).Tone(metal).Wet(0.4f),
        Lathe(10, (0.13f, -0.52f), (0.18f, -0.38f), (0.15f, -0.2f)).Paint(flame, Mix(flame, White, 0.35f)).Glow(0.6f).Ink(0.5f),
        Lathe(10, (0.12f, -0.6f), (0.18f, -0.57f), (0.17f, -0.51f)).Tone(metal),
        .. Enumerable.Range(0, 4).Select(bar => Toward(45 + bar * 90) * 0.18f)
            .Select(at => Rod(at - V(0, 0.52f, 0), at - V(0, 0.19f, 0), 0.014f, 4).Paint(metal * 0.8f).Ink(0)),
    ];

    /// <summary>Adds what is no shape, before the animator comes.</summary>
    protected abstract void Complete(SceneObject template, Bounds bounds);

    protected abstract ControllerBuilder Moves(SceneObject template);

    /// <summary>Adds the tracks that close the eyes: 0 is open, 1 shut.</summary>
    protected abstract ClipBuilder Blink(ClipBuilder clip, params (float Time, float Shut)[] keys);

    protected virtual ClipBuilder Flinching(ClipBuilder clip) => clip
        .Turn(Flinch, (0, 0, 0, 0), (0.07f, -16, 8, 5), (0.24f, 5, -3, -2), (0.45f, 0, 0, 0))
        .Move(Flinch, (0, 0, 0, 0), (0.07f, 0, 0.04f, -0.16f), (0.45f, 0, 0, 0))
        .Stretch(Flinch, (0, 1, 1, 1), (0.07f, 1.12f, 0.88f, 1), (0.2f, 0.95f, 1.06f, 1), (0.45f, 1, 1, 1));
}
