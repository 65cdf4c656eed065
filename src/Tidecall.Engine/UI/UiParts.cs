namespace Tidecall.Engine;

/// <summary>What drawing and hit testing ask of an object, found in one look. But for the canvas, only what is switched on.</summary>
internal readonly struct UiParts
{
    public UiParts(SceneObject item)
    {
        foreach (var component in item.ComponentSpan)
        {
            Canvas ??= component as Canvas;
            if (!component.Enabled)
                continue;

            Graphic ??= component as Graphic;
            Group ??= component as UiGroup;
            Mask ??= component as RectMask;
            Echo ??= component as UiEcho;
        }
    }

    public Canvas? Canvas { get; }

    public Graphic? Graphic { get; }

    public UiGroup? Group { get; }

    public RectMask? Mask { get; }

    public UiEcho? Echo { get; }
}
