/*
 * Lets a game react when items and overlays start or stop taking input, either by its own class or
 * by passing callbacks to CustomInteractivityBehaviour.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Hears when an item starts or stops taking input.</summary>
public interface IInteractivityBehaviour
{
    /// <summary>Whether the manager also locks the item's controls itself.</summary>
    bool ModifyCanvasInteractivity { get; }

    void UpdateInteractivity(ActiveItem item, bool interactable);

    void UpdateInteractivity(ActiveOverlay overlay, bool interactable);
}

/// <summary>
/// Calls nothing back and leaves the locking of controls to the manager.
/// </summary>
public sealed class DefaultInteractivityBehaviour() : CustomInteractivityBehaviour(null, null, true);

/// <summary>
/// Either callback may be null; changes of that kind then go unreported.
/// </summary>
public class CustomInteractivityBehaviour(
    Action<ActiveItem, bool>? callbackItem, Action<ActiveOverlay, bool>? callbackOverlay, bool modifyCanvasInteractivity)
    : IInteractivityBehaviour
{
    public bool ModifyCanvasInteractivity => modifyCanvasInteractivity;

    public void UpdateInteractivity(ActiveItem item, bool interactable) => callbackItem?.Invoke(item, interactable);

    public void UpdateInteractivity(ActiveOverlay overlay, bool interactable) => callbackOverlay?.Invoke(overlay, interactable);
}
