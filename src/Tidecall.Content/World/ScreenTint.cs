using Tidecall.Content.App;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;

namespace Tidecall.Content.World;

/// <summary>What the sea needs in the main scene: the overlay that tints the screen, and the axis that tilts the camera.</summary>
public sealed class ScreenTint : IContentModule
{
    public static ScreenOverlay Overlay()
    {
        var image = new Image { Color = Color.White.WithAlpha(0) };
        var handler = new TintScreenHandler { TargetImage = image };
        return new UiRect(nameof(ScreenOverlay)) { handler, new UiRect("Tint") { image }.Stretch() }.Stretch()
            .Add(new ScreenOverlay { TintScreenHandler = handler });
    }

    public static SceneObject VirtualInput() => new("Virtual input") { new VirtualInputManager { Axis = [VerticalCameraTilt.AxisName] } };

    public void Build(ContentWriter content)
    {
        content.Overlay(SMItem.SMOverlay.ScreenOverlay, Overlay(), OverlayLayer.Top, takesTaps: true, transition: TransitionType.None);
        content.Scene(AppScenes.Names.Main, VirtualInput());
    }
}
