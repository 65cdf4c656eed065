using System.Diagnostics;

namespace Tidecall.Desktop;

/// <summary>Draws what the running host describes into a picture of the screen's size. It needs an open <see cref="GameWindow"/>.</summary>
public sealed class Painter : IDisposable
{
    private const int UsualRate = 60;

    /// <summary>A figure that stands on a page gains more from smooth edges than from every second frame.</summary>
    private const int CloseUpRate = 30;

    /// <summary>About as long as a page takes to slide in.</summary>
    private const int ArrivalFrames = 15;

    /// <summary>What shows while there is nothing to show: the title's blue.</summary>
    public static readonly Color Ground = Color.Hex(0x6FADC8);

    private readonly ScreenCapture capture = ScreenCapture.Current;
    private readonly RenderPace sea = RenderPace.ForTheSea(GraphicsStart.HasGraphicsCard);
    private readonly RenderPace closeUps = RenderPace.ForCloseUps(GraphicsStart.HasGraphicsCard);
    private Surface? frame;
    private int closeUpFrames;
    private (RenderPace? Pace, long At) lastFrame;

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

    /// <summary>Large targets take long to make, so they wait until the page is at rest and hides the sea.</summary>
    private RenderQuality CloseUpQuality => closeUpFrames < ArrivalFrames ? new(1, HasBloom: false) : closeUps.Quality;

    /// <summary>
    /// The picture stays valid until the next call. The world is drawn as finely as the frame rate allows, unless told how.
    /// </summary>
    public Surface Paint(RenderQuality? quality = null)
    {
        var size = Device.Current.ScreenSize;
        if (frame is null || frame.Width != (int)size.X || frame.Height != (int)size.Y)
        {
            frame?.Dispose();
            frame = new Surface((int)size.X, (int)size.Y, hasDepth: true);
        }

        var showsCloseUps = World.DrawTextures(RenderWorld.Current, quality ?? CloseUpQuality);
        if (quality is null && showsCloseUps && closeUpFrames == ArrivalFrames - 1)
            World.PrepareTextures(RenderWorld.Current, closeUps.Quality);
        closeUpFrames = showsCloseUps ? Math.Min(closeUpFrames + 1, ArrivalFrames) : 0;
        Interface.Prepare(size);
        var showsWorld = !Interface.CoversWindow && World.DrawMain(RenderWorld.Current, frame, quality ?? sea.Quality);
        KeepPace(quality is not null ? null : showsCloseUps ? closeUps : showsWorld ? sea : null);
        if (!showsWorld && !Interface.CoversWindow)
            frame.Clear(Ground);
        Interface.Draw(frame);
        return frame;
    }

    /// <summary>
    /// Draws one more of the things that have not been drawn yet, for a driver finishes a shader only at its first draw. The next
    /// <see cref="Paint"/> covers it.
    /// </summary>
    public void Rehearse()
    {
        if (frame is not null && (Interface.Rehearse(frame) || World.Rehearse(RenderWorld.Current, frame, sea.Quality)))
            Interface.Forget();
    }

    public void SavePicture(string path)
    {
        var picture = Paint(RenderPace.Finest);
        try
        {
            PngFile.Save(path, picture.ReadPixels(), picture.Width, picture.Height);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            throw new StartFailure($"The picture can't be saved: {failure.Message}");
        }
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

    /// <summary>Behind close-ups the sea is a backdrop: it stays as it is, and they answer for the frame.</summary>
    private void KeepPace(RenderPace? pace)
    {
        var usual = pace == closeUps ? CloseUpRate : UsualRate;
        var rate = Device.Current.TargetFrameRate is > 0 and var wanted ? Math.Min(wanted, usual) : usual;
        if (pace == lastFrame.Pace)
            pace?.Frame((float)Stopwatch.GetElapsedTime(lastFrame.At).TotalSeconds, 1f / rate);
        lastFrame = (pace, Stopwatch.GetTimestamp());
    }

    private void CopyLastFrame(Texture texture) => (frame ?? Paint()).CopyTo(Textures.SurfaceOf(texture, isOpaque: true));
}
