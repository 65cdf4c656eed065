using System.Diagnostics;

namespace Tidecall.Desktop;

/// <summary>Draws what the running host describes into a picture of the screen's size. It needs an open <see cref="GameWindow"/>.</summary>
public sealed class Painter : IDisposable
{
    private const int UsualRate = 60;

    private static readonly Color Ground = Color.Hex(0x0E2D50);

    private readonly ScreenCapture capture = ScreenCapture.Current;
    private readonly RenderPace pace = new(GraphicsStart.HasGraphicsCard);
    private Surface? frame;
    private long? lastWorldFrame;

    public Painter()
    {
        Interface = new UiRenderer(Textures);
        World = new WorldRenderer(Textures);
        capture.CopyLastFrame = CopyLastFrame;
        RenderWorld.Current.ReadPixels = texture => Textures.SurfaceOf(texture, hasDepth: true).ReadPixels();
    }

    public TextureStore Textures { get; } = new();

    public UiRenderer Interface { get; }

    public WorldRenderer World { get; }

    /// <summary>The picture stays valid until the next call. The world is drawn as finely as the frame rate allows, unless told how.</summary>
    public Surface Paint(RenderQuality? quality = null)
    {
        var size = Device.Current.ScreenSize;
        if (frame is null || frame.Width != (int)size.X || frame.Height != (int)size.Y)
        {
            frame?.Dispose();
            frame = new Surface((int)size.X, (int)size.Y, hasDepth: true);
        }

        World.DrawTextures(RenderWorld.Current, quality ?? pace.Quality);
        Interface.Prepare(size);
        var showsWorld = !Interface.CoversWindow && World.DrawMain(RenderWorld.Current, frame, quality ?? pace.Quality);
        KeepPace(showsWorld && quality is null);
        if (!showsWorld && !Interface.CoversWindow)
            frame.Clear(Ground);
        Interface.Draw(frame);
        return frame;
    }

    public void SavePicture(string path)
    {
        var picture = Paint(RenderPace.Finest);
        PngFile.Save(path, picture.ReadPixels(), picture.Width, picture.Height);
    }

    public void Dispose()
    {
        if (capture.CopyLastFrame == CopyLastFrame)
            capture.CopyLastFrame = null;
        Interface.Dispose();
        World.Dispose();
        Textures.Dispose();
        frame?.Dispose();
    }

    private void KeepPace(bool counts)
    {
        var rate = Device.Current.TargetFrameRate is > 0 and < UsualRate and var wanted ? wanted : UsualRate;
        if (counts && lastWorldFrame is { } last)
            pace.Frame((float)Stopwatch.GetElapsedTime(last).TotalSeconds, 1f / rate);
        lastWorldFrame = counts ? Stopwatch.GetTimestamp() : null;
    }

    private void CopyLastFrame(Texture texture) => (frame ?? Paint()).CopyTo(Textures.SurfaceOf(texture, isOpaque: true));
}
