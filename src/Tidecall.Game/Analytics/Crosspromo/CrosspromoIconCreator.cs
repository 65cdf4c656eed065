/*
 * Puts a copy of the icon template on a canvas, fills in text and picture, sizes it from the
 * screen and moves it until it lies inside. The constructor does all of this, and FitOnScreen
 * measures the rect, so the scale has to be set before that call. SimpleIconSiblingAligner works
 * by itself at each update and keeps the icon last under its root.
 */
namespace Tidecall.Game.Analytics;

/// <summary>Places the icon of a cross-promotion wholly on the screen, at a size that follows the screen's.</summary>
public sealed class CrosspromoIconCreator : IDisposable
{
    public const string TemplatePathInResources = "Crosspromo/Icon";

    private const float IconPercentSize = 0.17f;

    /// <summary>
    /// Null if the template was missing, in which case Dispose does nothing.
    /// </summary>
    private readonly UiRect? icon;

    public CrosspromoIconCreator(Canvas canvas, Vector2 position, string headerText, Texture image, Action? onClick)
    {
        if (Resources.Load<UiRect>(TemplatePathInResources) is not { } template)
        {
            PlatformLog.Warning("The cross-promotion icon template is missing.");
            return;
        }

        icon = template.Copy(canvas.Object);
        icon.Require<CrosspromoIconDragger>().OnClick = onClick;
        icon.GetBelow<Label>()?.Text = headerText;
        var screen = Device.Current.ScreenSize;
        // Both sides get 17% of the longer screen side. On a 1920 by 1080 screen with a scale
        // factor of 1 that is 326.4, so a template of 200 by 200 is scaled by 1.632.
        icon.LocalScale = new Vector3(new Vector2(Math.Max(screen.X, screen.Y) * IconPercentSize / canvas.ScaleFactor) / icon.Size, 1);
        UIUtils.FitOnScreen(icon, position, maxTries: 100, step: 0.01f);

        if (icon.Find("Icon")?.GetBelow<Image>() is { } picture)
            picture.Sprite = new Sprite { Texture = image, Size = new Vector2(image.Width, image.Height) };
        else
            PlatformLog.Warning("No \"Icon\" object was found inside the icon template.");
    }

    public void Dispose() => icon?.Destroy();
}

/// <summary>Positions as fractions of the screen, from its lower left.</summary>
public static class UIUtils
{
    public static Vector2 GetPercentPosOnScreen(UiRect rect) => rect.WorldRect.Center / Device.Current.ScreenSize;

    public static void FitOnScreen(UiRect rect, Vector2 position, int maxTries, float step)
    {
        var screen = Device.Current.ScreenSize;
        for (var round = 0; round < maxTries; round++)
        {
            (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (position, position, Vector2.Zero);
            var box = rect.WorldRect;
            // One edge is dealt with in each round, left before bottom, right and top. With a step
            // of 0.01 on a canvas filling a 1000-pixel-wide screen, a box that begins at -25 needs
            // three pushes of 10 pixels. A rect larger than the screen finds no resting place and
            // stops after maxTries.
            var push = box.X < 0 ? Vector2.UnitX
                : box.Y < 0 ? Vector2.UnitY
                : box.Max.X >= screen.X ? -Vector2.UnitX
                : box.Max.Y >= screen.Y ? -Vector2.UnitY
                : Vector2.Zero;
            if (push == Vector2.Zero)
                return;
            position += push * step;
        }
    }
}

/// <summary>Keeps the icon, which is this object's parent, directly under its canvas and over everything else there.</summary>
public sealed class SimpleIconSiblingAligner : Component
{
    protected override void OnUpdate()
    {
        // An icon without a parent is a root itself and has nothing to be sorted under. Past this
        // check the root has at least one child, so Children[^1] below exists.
        if (Object.Parent is not { Parent: { } holder } icon)
            return;

        if (holder != icon.Root)
            icon.SetParent(icon.Root);
        if (icon.Root.Children[^1] != icon)
            icon.SetAsLastSibling();
    }
}
