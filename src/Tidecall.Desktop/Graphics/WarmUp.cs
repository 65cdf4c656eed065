namespace Tidecall.Desktop;

/// <summary>
/// Gets ready, while the start pages show, what would stall a frame at its first use: pages, pictures and shaders. Pictures that
/// come later, in bundles, are decoded on workers from the moment they are read, and appear when they are done.
/// </summary>
public sealed class WarmUp : IDisposable
{
    private static readonly string[] Folders = ["Fonts", "Art", "Screens", "Effects"];

    private readonly Queue<string> unread = new(Folders.SelectMany(Resources.PathsIn));
    private readonly TextureFeed feed = TextureFeed.Current;
    private readonly Painter painter;

    public WarmUp(Painter painter)
    {
        this.painter = painter;
        feed.Loaded += painter.Textures.Prepare;
        painter.World.CompileShaders();
    }

    /// <summary>One frame's share of the work.</summary>
    public void Step()
    {
        if (painter.Textures.UploadPrepared())
            return;

        if (unread.TryDequeue(out var path))
            Resources.Load<object>(path);
        else
            painter.Textures.WaitsForWorkers = false;
    }

    public void Dispose() => feed.Loaded -= painter.Textures.Prepare;
}
