namespace Tidecall.Game.Navigation;

/// <summary>
/// The name of every page, popup and overlay, as the screen manager's configuration knows it, with the type of its argument.
/// Each room adds those whose argument is its own; those that take none stand in <see cref="Navigation"/>.
/// </summary>
public static partial class SMItem
{
    public static partial class SMScreen;

    public static partial class SMPopup;

    public static partial class SMOverlay;
}
