using Tidecall.Game.Navigation;

namespace Tidecall.Game.Attic;

public static class ScreenManagerExtensions
{
    /// <summary>Whether the object belongs to what the player faces: the state or popup in the foreground, or a shown overlay.</summary>
    public static bool IsInSMForeground(this SceneObject item, bool defaultsToTrueIfNotASMComponent = false) =>
        (item.GetAbove<SMElement>(), ScreenManager.Instance) switch
        {
            (SMPage page, { } manager) => manager.IsForegroundItem(page.DescriptionOfOwingState),
            (SMPopup popup, { } manager) => manager.IsForegroundItem(popup.DescriptionOfPopup),
            (SMUIOverlay overlay, { } manager) => manager.IsOverlayActive(overlay.DescriptionOfOverlay),
            (SMWorldElement world, { } manager) => manager.IsForegroundItem(world.DescriptionOfOwingState),
            _ => defaultsToTrueIfNotASMComponent,
        };
}
