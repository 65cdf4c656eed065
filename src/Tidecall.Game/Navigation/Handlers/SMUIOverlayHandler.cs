/*
 * Places an overlay in a container with its own canvas and files it under the record's name.
 * Unlike a page it isn't hidden here: ActiveOverlay does that right after.
 */
namespace Tidecall.Game.Navigation;

public sealed class SMUIOverlayHandler : SMRectHandler
{
    internal override string Kind => "UIOverlayHandler";

    public SMUIOverlay AddOverlay(UIOverlayDescription description)
    {
        var container = GenerateRect(Object, description.Name, new Canvas { TakesTaps = description.BlocksRaycasts });
        var group = container.Require<UiGroup>();
        group.BlocksInput = description.BlocksRaycasts;
        var overlay = Instantiate(description.OverlayTemplate, container, container, element => element.DescriptionOfOverlay = description);
        Items[description.Name] = new InnerItem(overlay, container) { Body = group };
        return overlay;
    }

    /// <summary>
    /// Only the alpha changes; the container's active state is left alone.
    /// </summary>
    public void ShowCanvas(string name) => Held(name)?.Body?.Alpha = 1;

    public void HideCanvas(string name) => Held(name)?.Body?.Alpha = 0;
}
