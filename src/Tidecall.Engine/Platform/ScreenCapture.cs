namespace Tidecall.Engine;

/// <summary>The picture that the player saw last.</summary>
public sealed class ScreenCapture
{
    private RenderTexture? texture;

    public static ScreenCapture Current => Host.Current.Get<ScreenCapture>();

    /// <summary>Set by the window: fills a texture with the last presented frame.</summary>
    public Action<Texture>? CopyLastFrame { get; set; }

    /// <summary>At once, and into the same opaque texture for as long as the window keeps its size.</summary>
    public Texture TakeLastFrame()
    {
        var (width, height) = ((int)Device.Current.ScreenSize.X, (int)Device.Current.ScreenSize.Y);
        if (texture is null || texture.Width != width || texture.Height != height)
        {
            texture?.Release();
            texture = new RenderTexture { Name = "Last frame", Width = width, Height = height };
        }

        CopyLastFrame?.Invoke(texture);
        return texture;
    }
}
