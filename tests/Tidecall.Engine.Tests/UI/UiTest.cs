namespace Tidecall.Engine.Tests.UI;

/// <summary>A canvas in a window of the design's size, so that units are pixels.</summary>
public abstract class UiTest : IDisposable
{
    protected UiTest() => Root = Host.Add(new UiRect("Canvas") { new Canvas() });

    protected TestHost Host { get; } = new();

    protected UiRect Root { get; }

    public void Dispose()
    {
        var problems = Host.Problems.ToList();
        Host.Dispose();
        Assert.Empty(problems);
    }

    /// <summary>From the parent's lower left.</summary>
    protected static UiRect Box(UiRect parent, float x, float y, float width, float height, params Component[] components)
    {
        var rect = new UiRect { AnchorMin = default, AnchorMax = default };
        rect.SetOffsets(new Vector2(x, y), new Vector2(x + width, y + height));
        foreach (var component in components)
            rect.Add(component);
        parent.Add(rect);
        return rect;
    }

    protected static Image Solid() => new() { TakesTaps = true };

    /// <summary>A window of 200 x 400 at the origin on content that is 1400 high.</summary>
    protected ScrollView List()
    {
        var viewport = Box(Root, 0, 0, 200, 400, Solid(), new RectMask());
        return viewport.Add(new ScrollView { Viewport = viewport, Content = Box(viewport, 0, -1000, 200, 1400) });
    }

    protected UiDrawList Draw()
    {
        Host.Frames();
        var list = new UiDrawList();
        list.Collect();
        return list;
    }
}
