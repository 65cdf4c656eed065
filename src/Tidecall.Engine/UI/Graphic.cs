namespace Tidecall.Engine;

/// <summary>Something drawn in a rectangle; an object has at most one. Its mesh is built when marked or resized, not every frame.</summary>
public abstract class Graphic : Component
{
    private Rect meshedRect;
    private Color meshedColor;
    private bool meshIsStale = true;

    /// <summary>Multiplied into the mesh when it is drawn, so changing it costs nothing.</summary>
    [Authored]
    public Color Color { get; set; } = Color.White;

    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }

    /// <summary>0 keeps the colours, 1 draws in grey tones.</summary>
    [Authored]
    public float Grey { get; set; }

    /// <summary>Adds light to what lies below instead of covering it.</summary>
    [Authored]
    public bool IsAdditive { get; set; }

    /// <summary>
    /// Read when it is drawn: "_Tiling" and "_Offset" (from the lower left) choose a window of the texture, and as "_T" runs
    /// from 0 to 1 the graphic flares up and settles again.
    /// </summary>
    [Authored]
    public Material? Material { get; set; }

    /// <summary>Whether the pointer stops here. A clear colour makes no difference to that.</summary>
    [Authored]
    public bool TakesTaps { get; set; }

    /// <summary>How far beyond its rectangle it takes taps, on every side.</summary>
    [Authored]
    public float TapMargin { get; set; }

    public UiMesh Mesh { get; } = new();

    /// <summary>
    /// False when the mesh has the colour built in (text with an outline of another colour): then only the alpha is applied.
    /// </summary>
    protected internal virtual bool TintsMesh => true;

    internal Rect MeshBounds { get; private set; }

    public void MarkMesh() => meshIsStale = true;

    /// <summary>Builds the mesh now if it is out of date. The engine does so late in every frame.</summary>
    public void RefreshMesh()
    {
        var rect = UiRect.Rect;
        if (!meshIsStale && rect == meshedRect && (TintsMesh || meshedColor == Color.WithAlpha(1)))
            return;

        (meshIsStale, meshedRect, meshedColor) = (false, rect, Color.WithAlpha(1));
        Mesh.Clear();
        BuildMesh(Mesh, rect);

        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (ref var vertex in Mesh.Vertices)
            (min, max) = (Vector2.Min(min, vertex.Position), Vector2.Max(max, vertex.Position));
        MeshBounds = Mesh.QuadCount == 0 ? default : new Rect(min, max - min);
    }

    /// <summary>Fills the empty mesh. <paramref name="rect"/> is the rectangle around the pivot, y up.</summary>
    protected abstract void BuildMesh(UiMesh mesh, Rect rect);

    /// <summary>For setters of whatever shapes the mesh.</summary>
    protected void Reshape<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;

        field = value;
        MarkMesh();
    }
}
