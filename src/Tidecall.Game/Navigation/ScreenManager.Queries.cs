/*
 * Answers questions about what is on screen at the moment of the call. The questions about the
 * topmost item read foregroundItem. IsVisible looks a name up among the live items of the stack
 * and in the overlay layer, and IsInFront and IsAnyPopupVisible are IsVisible with settings of
 * their own. Holds answers a ScreenCondition from the same state and from the queue.
 */
using ConditionType = Tidecall.Game.Navigation.ScreenCondition.ConditionType;
using ItemPhase = Tidecall.Game.Navigation.ActiveItem.Phase;
using OverlayPhase = Tidecall.Game.Navigation.ActiveOverlay.OverlayPhase;

namespace Tidecall.Game.Navigation;

// The topmost item is the one last brought to the front; it is in the foreground once its transition is over.
public sealed partial class ScreenManager
{
    public string? GetTopmostItemName() => foregroundItem?.Name;

    /// <summary>
    /// With no item in front the answer is Creation, so IsForegroundItem, which asks for Ongoing,
    /// is false then.
    /// </summary>
    public ItemPhase GetTopmostItemPhase() => foregroundItem?.CurrentPhase ?? ItemPhase.Creation;

    public bool IsTopmostItem(string name) => foregroundItem?.Name == name;

    public bool IsTopmostItem(StackItemDescription description) => foregroundItem?.Description == description;

    public bool IsForegroundItem(string name) => IsTopmostItem(name) && GetTopmostItemPhase() == ItemPhase.Ongoing;

    public bool IsForegroundItem(StackItemDescription description) =>
        IsTopmostItem(description) && GetTopmostItemPhase() == ItemPhase.Ongoing;

    /// <summary>The nearest first. None for an item that is just being opened.</summary>
    public IEnumerable<string> GetItemsUnder(string name) => stack.Take(stack.FindBelowTop(name)).Reverse().Select(entry => entry.Name);

    /// <summary>Null when none is shown.</summary>
    public List<string>? GetActiveOverlays() => overlays.Shown is { Count: > 0 } shown ? [.. shown.Select(overlay => overlay.Name)] : null;

    public bool IsOverlayActive(string name) => overlays.IsShown(name);

    public bool IsOverlayActive(UIOverlayDescription description) =>
        IsOverlayActive(description.Name) && overlays.Find(description.Name)?.OverlayDescription == description;

    public bool IsVisible(
        string name,
        bool considerBackgroundAsVisibility = true,
        bool considerAnimatingEnterAsVisibility = true,
        bool considerAnimatingExitAsVisibility = true)
    {
        // A live item goes before an overlay of the same name: the overlay's phase counts only
        // where the first value is null. An item in Background beside an Ongoing overlay of that
        // name therefore gives considerBackgroundAsVisibility, not true. A phase that no arm
        // lists, or a name found in neither place, is not visible.
        return (stack.Live.GetValue(name)?.CurrentPhase, overlays.Find(name)?.Phase) switch
        {
            (<= ItemPhase.EnterAnimation, _) or (null, <= OverlayPhase.EnterAnimation) => considerAnimatingEnterAsVisibility,
            (ItemPhase.Ongoing, _) or (null, OverlayPhase.Ongoing) => true,
            (ItemPhase.Background, _) => considerBackgroundAsVisibility,
            (ItemPhase.ExitAnimation, _) or (null, OverlayPhase.ExitAnimation) => considerAnimatingExitAsVisibility,
            _ => false,
        };
    }

    /// <summary>Nothing covers it, and it is not on its way out.</summary>
    public bool IsInFront(string name) =>
        IsVisible(name, considerBackgroundAsVisibility: false, considerAnimatingExitAsVisibility: false);

    /// <summary>Popups that are covered, coming or going count too.</summary>
    public bool IsAnyPopupVisible() => stack.Live.Values.Any(item => item is ActivePopupState && IsVisible(item.Name));

    /// <summary>
    /// The switch binds tighter than ^, so Negate flips its finished result. IsInState for "A" is
    /// false while a popup is in front, and with Negate it becomes true. A type without an arm
    /// counts as false and is flipped in the same way. The constructor hands this method to
    /// ConditionedActions.
    /// </summary>
    private bool Holds(ScreenCondition condition) => condition.Negate ^ condition.CondType switch
    {
        ConditionType.IsInState => foregroundItem is ActiveScreenState state && state.Name == condition.Argument,
        ConditionType.IsShowingPopup => foregroundItem is ActivePopupState popup && popup.Name == condition.Argument,
        ConditionType.ItemIsInStack => stack.Exists(entry => entry.Name == condition.Argument),
        ConditionType.ItemIsVisible => stack.Shows(condition.Argument),
        ConditionType.IsTransitioning => queue.IsNavigating,
        ConditionType.QueueIsEmpty => queue.IsEmpty,
        _ => false,
    };
}
