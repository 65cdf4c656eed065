namespace Tidecall.Content;

/// <summary>No screen shows the icon, so it is asked for here; the window finds it as "Art/window-icon".</summary>
public sealed class WindowIcon : IContentModule
{
    public void Build(ContentWriter content) => Art.Sprite("window-icon");
}
