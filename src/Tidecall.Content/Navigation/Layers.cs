namespace Tidecall.Content;

/// <summary>The order of the outermost canvases, bottom to top, over the 3D world.</summary>
public static class CanvasOrder
{
    public const int Pages = 100;
    public const int MainByTexture = 200;
    public const int Menus = 300;
    public const int Curtain = 350;
    public const int Popups = 400;
    public const int Tutorial = 450;
    public const int TopOverlays = 500;
    public const int OverlayByTexture = 600;
    public const int TouchBlocker = 700;
    public const int Throbber = 800;
    public const int LoaderScreen = 850;
    public const int ErrorPanels = 900;
    public const int DeveloperTools = 1000;
}

public enum OverlayLayer
{
    /// <summary>Over the pages and under the popups: menus and currency bars.</summary>
    Menus,

    /// <summary>Over the popups: what the guide says and points at.</summary>
    Tutorial,

    /// <summary>Over all screens: tooltips, toasts and the tap catcher.</summary>
    Top,
}
