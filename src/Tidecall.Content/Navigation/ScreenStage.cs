/*
 * Builds the scene tree that holds the screen manager and its stack of canvases, and writes it as
 * the main scene. Create lists the layers by rising CanvasOrder value; Layer makes a canvas
 * together with its handler, and Picture makes a transition layer with an image in it. The handler
 * names are the link to the screen records: a popup, a curtain page or an overlay reaches its
 * canvas by the same identifier that ScreenRecords writes, so both sides must change together.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Content;

/// <summary>The screen manager of the main scene and the canvases on which it places screens.</summary>
public sealed class ScreenStage : IContentModule
{
    public void Build(ContentWriter content) => content.Scene(new ScenesList().Main, Create());

    public static SceneObject Create(bool withRecords = true) => new("Screens")
    {
        new ScreenManager
        {
            // Without records the manager gets no configuration data, and so no folder to look for
            // screens in.
            DefaultConfigurationData = withRecords ? new SMConfigurationData { ResourceFolder = ScreenRecords.Folder } : null,
            DefaultUnloadCriteria = new UnloadCriteria { CriteriaType = UnloadCriteria.Type.OnDemand },
        },
        new SceneObject("World") { new SMWorldHandler { Name = "World", IsMain = true } },
        new SceneObject("Contexts") { new SMContextContainer() },
        Layer("Pages", CanvasOrder.Pages, new SMCanvasHandler { Name = "Pages", IsMain = true }, new SMHandlerExpansionResizeToSafeArea()),
        Picture(Transition.MainByTexture, CanvasOrder.MainByTexture),
        Layer("Menus", CanvasOrder.Menus, new SMUIOverlayHandler { Name = nameof(OverlayLayer.Menus), IsMain = true }),
        Layer("Curtain", CanvasOrder.Curtain,
            new SMCanvasHandler { Name = ScreenRecords.CurtainHandler }, new SMHandlerExpansionResizeToSafeArea()),
        Layer("Popups", CanvasOrder.Popups,
            new SMCanvasHandler { Name = ScreenRecords.PopupHandler }, new SMHandlerExpansionResizeToSafeArea()),
        Layer("Tutorial", CanvasOrder.Tutorial, new SMUIOverlayHandler { Name = nameof(OverlayLayer.Tutorial) }),
        Layer("Top overlays", CanvasOrder.TopOverlays, new SMUIOverlayHandler { Name = nameof(OverlayLayer.Top) }),
        Picture(Transition.OverlayByTexture, CanvasOrder.OverlayByTexture),
        Layer("Full-screen transitions", CanvasOrder.OverlayByTexture + 1, new SMFullScreenContainer()),
    };

    private static UiRect Picture(string transition, int order)
    {
        // The same image goes to the transition and into the stretched child, so the transition
        // controls the very picture that is shown. It starts disabled, so that the layer draws
        // nothing until it is enabled.
        var image = new RawImage { Enabled = false };
        var layer = Layer(transition, order, new OverlayTextureTransition { Image = image });
        layer.Add(new UiRect("Picture") { image }.Stretch());
        return layer;
    }

    private static UiRect Layer(string name, int order, params Component[] components)
    {
        var layer = new UiRect(name) { new Canvas { Order = order } };
        foreach (var component in components)
            layer.Add(component);
        return layer;
    }
}
