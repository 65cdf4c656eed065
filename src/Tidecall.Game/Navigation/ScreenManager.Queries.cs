using ItemPhase = Tidecall.Game.Navigation.ActiveItem.Phase;
using OverlayPhase = Tidecall.Game.Navigation.ActiveOverlay.OverlayPhase;

namespace Tidecall.Game.Navigation;

// The topmost item is the one last brought to the front; it is in the foreground once its transition is over.
public sealed partial class ScreenManager
{
    public string? GetTopmostItemName() => foregroundItem?.Name;

    public ItemPhase GetTopmostItemPhase() => foregroundItem?.CurrentPhase ?? ItemPhase.Creation;

    public bool IsTopmostItem(string name) => foregroundItem?.Name == name;

    public bool IsTopmostItem(StackItemDescription description) => foregroundItem?.Description == description;

    public bool IsForegroundItem(string name) => IsTopmostItem(name) && GetTopmostItemPhase() == ItemPhase.Ongoing;

    public bool IsForegroundItem(StackItemDescription description) =>
        IsTopmostItem(description) && GetTopmostItemPhase() == ItemPhase.Ongoing;

    /// <summary>Null when none is shown.</summary>
    public List<string>? GetActiveOverlays() => shownOverlays.Count > 0 ? shownOverlays.ConvertAll(overlay => overlay.Name) : null;

    public bool IsOverlayActive(string name) => currentOverlays.GetValue(name) is { } overlay && shownOverlays.Contains(overlay);

    public bool IsOverlayActive(UIOverlayDescription description) =>
        IsOverlayActive(description.Name) && currentOverlays[description.Name].OverlayDescription == description;

    public bool IsVisible(
        string name,
        bool considerBackgroundAsVisibility = true,
        bool considerAnimatingEnterAsVisibility = true,
        bool considerAnimatingExitAsVisibility = true)
    {
        return (currentActiveItems.GetValue(name)?.CurrentPhase, currentOverlays.GetValue(name)?.Phase) switch
        {
            (<= ItemPhase.EnterAnimation, _) or (null, <= OverlayPhase.EnterAnimation) => considerAnimatingEnterAsVisibility,
            (ItemPhase.Ongoing, _) or (null, OverlayPhase.Ongoing) => true,
            (ItemPhase.Background, _) => considerBackgroundAsVisibility,
            (ItemPhase.ExitAnimation, _) or (null, OverlayPhase.ExitAnimation) => considerAnimatingExitAsVisibility,
            _ => false,
        };
    }

    /// <summary>Popups that are covered, coming or going count too.</summary>
    public bool IsAnyPopupVisible() => currentActiveItems.Values.Any(item => item is ActivePopupState && IsVisible(item.Name));
}
