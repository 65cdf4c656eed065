/*
 * Describes a popup: its template, its backdrop and how a click outside closes it. It is never
 * opaque, so the entries under it in the stack stay visible.
 */
namespace Tidecall.Game.Navigation;

public sealed class PopupDescription() : StackItemDescription(MessageReceiverOption.ForegroundOnly)
{
    public enum BackgroundType { StandardTransparent, StandardColored, CustomTemplate }

    public SMPopup PopupTemplate { get; init; } = null!;

    /// <summary>
    /// StandardTransparent when left unset, as the first value of the enum; reordering the enum
    /// would change that default.
    /// </summary>
    public BackgroundType Background { get; init; }

    public UiRect? BackgroundTemplate { get; init; }

    public Color BackgroundColor { get; init; }

    /// <summary>Empty for the main canvas handler.</summary>
    public string CanvasHandlerIdentifier { get; init; } = "";

    /// <summary>A custom backdrop never closes its popup.</summary>
    public bool AutoCloseWhenClickOutside { get; init; } = true;

    public TransitionType AutoCloseTransition { get; init; }
}
