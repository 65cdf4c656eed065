using System.Runtime.CompilerServices;

namespace Tidecall.Engine;

/// <summary>Quads of <see cref="WorldDrawList.Pictures"/> that share a texture.</summary>
public readonly record struct PictureRun(Texture? Texture, int Queue, float Depth, int Start, int Count);

/// <summary>What one camera sees, ready to be drawn. One list is filled again and again without allocating.</summary>
public sealed partial class WorldDrawList
{
    private const float CellSize = 0.25f, CellInset = 0.003f;

    private static readonly Vector4 wholeMark = new(-1, 1, 1, -1), wakeMark = new(-1, 0, 1, 1);
    private readonly Atmosphere noon = new();
    private readonly ConditionalWeakTable<Renderer, Exception> broken = [];
    private ShaderValues globals = new();

    public WorldDrawList() => Atmosphere = noon;

    public CameraView View { get; private set; }

    public Atmosphere Atmosphere { get; private set; }

    /// <summary>From the ground to the sun, of length 1.</summary>
    public Vector3 Sun { get; private set; }

    public Material? Sea { get; set; }

    /// <summary>Flat on the water. A corner's colour holds the mark's kind and its strength.</summary>
    public QuadList Marks { get; } = new();

    /// <summary>Pictures of the effect atlas.</summary>
    public QuadList Effects { get; } = new(capacity: 1024);

    /// <summary>Sprites and text, to be drawn as <see cref="PictureRuns"/> say.</summary>
    public QuadList Pictures { get; } = new();

    public List<PictureRun> PictureRuns { get; } = [];

    public void Fill(RenderWorld world, Camera camera, float aspect)
    {
        View = camera.ViewFor(aspect);
        globals = world.Globals;

        // A texture fills only a part of the screen, so its lines must be bolder to look the same.
        outlineWeight = camera.Target is null ? 0.0034f : 0.006f;

        var showsSky = camera.Background is null;
        Atmosphere = camera.Atmosphere ?? (showsSky ? world.Atmosphere : null) ?? noon;

        // Without a sky to say where the sun stands, it turns with the camera, so that what is shown is never seen from its dark side.
        var heading = showsSky ? 0 : MathF.Atan2(View.Forward.X, View.Forward.Z);
        Sun = Vector3.Normalize(Vector3.Transform(Atmosphere.Sun, Matrix4x4.CreateRotationY(heading)));

        Clear();
        foreach (var renderer in world.Renderers)
        {
            if (RenderLayers.Holds(camera.Layers, renderer.Object.Layer) && renderer.Exists())
                Add(renderer);
        }

        EndPictureRun();
        Solids.Sort(static (a, b) => a.Depth.CompareTo(b.Depth));
        SeeThrough.Sort(static (a, b) => (a.Queue, b.Depth, a.FirstRow).CompareTo((b.Queue, a.Depth, b.FirstRow)));
        PictureRuns.Sort(static (a, b) => (a.Queue, b.Depth, a.Start).CompareTo((b.Queue, a.Depth, b.Start)));
    }

    /// <summary>How far a point has taken on the horizon's colour, from 0 to 1.</summary>
    public float HazeAt(Vector3 point)
    {
        var distance = Vector3.Distance(point, View.Position);
        var share = Math.Clamp((distance - Atmosphere.HazeStart) / (Atmosphere.HazeEnd - Atmosphere.HazeStart), 0, 1);
        return share * (2 - share);
    }

    public void AddMark(SeaMarkKind kind, float strength, Vector3 center, Vector3 side, Vector3 ahead)
    {
        if (strength <= 0 || !View.Sees(center with { Y = 0 }, side.Length() + ahead.Length()))
            return;

        var code = (uint)kind | (uint)(MathF.Min(strength, 1) * 255) << 8;
        Marks.Add(center, side, ahead, kind == SeaMarkKind.Wake ? wakeMark : wholeMark, code);
    }

    public void AddEffect(EffectShape shape, Vector3 center, Vector3 right, Vector3 up, uint paint) =>
        Effects.Add(center, right, up, CellOf(shape), paint);

    public void AddRibbon(EffectShape shape, in RibbonEnd from, in RibbonEnd to)
    {
        var cell = CellOf(shape);
        var (start, end) = (float.Lerp(cell.Y, cell.W, from.Along), float.Lerp(cell.Y, cell.W, to.Along));
        Effects.Add(
            new QuadVertex(from.Position - from.Side, new Vector2(cell.X, start), from.Paint),
            new QuadVertex(from.Position + from.Side, new Vector2(cell.Z, start), from.Paint),
            new QuadVertex(to.Position + to.Side, new Vector2(cell.Z, end), to.Paint),
            new QuadVertex(to.Position - to.Side, new Vector2(cell.X, end), to.Paint));
    }

    /// <summary>The quads added to <see cref="Pictures"/> from now on show this texture.</summary>
    public void UsePicture(Texture? texture, Renderer owner, int defaultQueue)
    {
        EndPictureRun();
        var queue = owner.SharedMaterials is [{ Queue: not 0 } material, ..] ? material.Queue : defaultQueue;
        PictureRuns.Add(new PictureRun(texture, queue, View.DepthOf(owner.Object.Position), Pictures.Count, 0));
    }

    private static Vector4 CellOf(EffectShape shape)
    {
        var (left, top) = ((int)shape % 4 * CellSize, (int)shape / 4 * CellSize);
        return new Vector4(left + CellInset, top + CellInset, left + CellSize - CellInset, top + CellSize - CellInset);
    }

    private void Add(Renderer renderer)
    {
        try
        {
            renderer.Draw(this);
        }
        catch (Exception failure)
        {
            // A broken model costs that model and one line in the log, not the picture and not a line for every frame.
            if (broken.TryAdd(renderer, failure))
                PlatformLog.Exception(failure, renderer);
        }
    }

    private void EndPictureRun()
    {
        if (PictureRuns.Count > 0)
            PictureRuns[^1] = PictureRuns[^1] with { Count = Pictures.Count - PictureRuns[^1].Start };
    }

    private void Clear()
    {
        Sea = null;
        rows.Clear();
        Solids.Clear();
        SeeThrough.Clear();
        Marks.Clear();
        Effects.Clear();
        Pictures.Clear();
        PictureRuns.Clear();
    }
}
