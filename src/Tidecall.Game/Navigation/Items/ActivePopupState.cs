/*
 * Holds a popup's single element, placed by the main canvas handler or by the one its record
 * names. Without such a handler PopupInstance stays null and the later calls reach no element.
 */
namespace Tidecall.Game.Navigation;

public sealed class ActivePopupState(PopupDescription description) : ActiveItem(description)
{
    public PopupDescription PopupDescription { get; } = description;

    public SMPopup? PopupInstance { get; private set; }

    internal override void Instantiate(HandlerRegistry registry)
    {
        var identifier = PopupDescription.CanvasHandlerIdentifier;
        var handler = identifier.Length == 0 ? registry.Main<SMCanvasHandler>() : registry.Named<SMCanvasHandler>(identifier);
        if (handler is not null)
            PopupInstance = Adopt(handler, handler.AddPopup(PopupDescription));
    }
}
