/*
 * Adds the description of its screen state to a canvas element.
 */
namespace Tidecall.Game.Navigation;

public class SMPage : SMCanvasElement
{
    public ScreenStateDescription DescriptionOfOwingState { get; internal set; } = null!;
}
