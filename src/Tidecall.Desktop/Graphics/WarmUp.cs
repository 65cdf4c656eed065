using Tidecall.Game.App;

namespace Tidecall.Desktop;

/// <summary>
/// Gets ready, while the start pages show, what would stall a frame at its first use: code, pages, pictures and shaders. Pictures
/// that come later, in bundles, are decoded on workers from the moment they are read, and appear when they are done.
/// </summary>
public sealed class WarmUp : IDisposable
{
    private static readonly string[] Folders = ["Fonts", "Art", "Screens", "Effects"];

    private readonly Queue<string> unread = new(Folders.SelectMany(Resources.PathsIn));
    private readonly TextureFeed feed = TextureFeed.Current;
    private readonly CancellationTokenSource ending = new();
    private readonly Painter painter;
    private Task? code;

    public WarmUp(Painter painter)
    {
        this.painter = painter;
        feed.Loaded += painter.Textures.Prepare;
        Device.Current.CollectGarbage += ReturnMemory;
        painter.World.CompileShaders();
    }

    /// <summary>One frame's share of the work. It scribbles on the painter's picture, so it comes before the painting.</summary>
    public void Step()
    {
        if (painter.Textures.UploadPrepared())
            return;

        if (unread.TryDequeue(out var path))
        {
            Resources.Load<object>(path);
            return;
        }

        // Last, so that it takes no core from the start.
        if (code is null)
            (code = Task.Factory.StartNew(WarmCode, TaskCreationOptions.LongRunning)).Forget();
        painter.Textures.WaitsForWorkers = false;
        painter.Rehearse();
    }

    public void Dispose()
    {
        ending.Cancel();
        feed.Loaded -= painter.Textures.Prepare;
    }

    private static void ReturnMemory() => Task.Run(NativeMemory.ReturnUnused).Forget();

    private void WarmCode()
    {
        NativeMemory.ReturnUnused();
        CodeWarmUp.Run(ending.Token);
    }
}
