namespace Tidecall.Desktop;

/// <summary>Draws what the running host describes into a picture of the screen's size. It needs an open <see cref="GameWindow"/>.</summary>
public sealed class Painter : IDisposable
{
    private static readonly Color Ground = Color.Hex(0x0E2D50);

    private readonly ScreenCapture capture = ScreenCapture.Current;
    private Surface? frame;

    public Painter()
    {
        Interface = new UiRenderer(Textures);
        capture.CopyLastFrame = CopyLastFrame;
    }

    public TextureStore Textures { get; } = new();

    public UiRenderer Interface { get; }

    /// <summary>The picture stays valid until the next call.</summary>
    public Surface Paint()
    {
        var size = Device.Current.ScreenSize;
        if (frame is null || frame.Width != (int)size.X || frame.Height != (int)size.Y)
        {
            frame?.Dispose();
            frame = new Surface((int)size.X, (int)size.Y);
        }

        Interface.Prepare(size);
        if (!Interface.CoversWindow)
            frame.Clear(Ground);
        Interface.Draw(frame);
        return frame;
    }

    public void SavePicture(string path)
    {
        var picture = Paint();
        PngFile.Save(path, picture.ReadPixels(), picture.Width, picture.Height);
    }

    public void Dispose()
    {
        if (capture.CopyLastFrame == CopyLastFrame)
            capture.CopyLastFrame = null;
        Interface.Dispose();
        Textures.Dispose();
        frame?.Dispose();
    }

    private void CopyLastFrame(Texture texture) => (frame ?? Paint()).CopyTo(Textures.SurfaceOf(texture, isOpaque: true));
}
