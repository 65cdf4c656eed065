namespace Tidecall.Game.Screens;

/// <summary>Enlarges the map, with all that lies on it, until it is as high as its frame.</summary>
public sealed class MapZoom : Component
{
    public UiRect Frame { get; init; } = null!;

    protected override void OnLateUpdate()
    {
        var scale = Math.Max(Frame.Size.Y / UiRect.Size.Y, 1);
        if (scale != Object.LocalScale.X)
            Object.LocalScale = new Vector3(scale);
    }
}
