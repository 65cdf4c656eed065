/*
 * Adds the description of its popup to a canvas element.
 */
namespace Tidecall.Game.Navigation;

public class SMPopup : SMCanvasElement
{
    public PopupDescription DescriptionOfPopup { get; internal set; } = null!;
}
