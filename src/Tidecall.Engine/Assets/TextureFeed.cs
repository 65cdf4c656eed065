namespace Tidecall.Engine;

/// <summary>Tells the window of pictures as soon as they are read, which is mostly some frames before they are drawn.</summary>
public sealed class TextureFeed
{
    public event Action<Texture>? Loaded;

    public static TextureFeed Current => Host.Current.Get<TextureFeed>();

    internal static void Announce(Texture texture)
    {
        if (Host.IsRunning && Host.Current.IsMainThread)
            Current.Loaded?.Invoke(texture);
    }
}
