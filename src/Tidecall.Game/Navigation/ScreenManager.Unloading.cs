/*
 * Frees waiting overlays and items while the criteria ask for it, and everything when the manager
 * is destroyed. FreeOlderResources takes the longest unused first. TryFreeItem and TryFreeOverlay
 * free one entry by its record and answer whether the name is gone. ClearAllForDestruction does
 * not ask whether an entry is waiting. They all go through Free, which takes the entry out of its
 * dictionary before it frees it.
 */
namespace Tidecall.Game.Navigation;

// Hidden screens wait, so that going back is cheap. A freed one is made anew from its stack entry when it is needed again.
public sealed partial class ScreenManager
{
    private UnloadCriteria? unloadCriteria;
    private int onDemandFrame = -1;

    public UnloadCriteria DefaultUnloadCriteria { get; init; } = new();

    /// <summary>
    /// Worked out anew at each read, because the count falls while items are being freed.
    /// </summary>
    private bool ShouldFreeResources =>
        (unloadCriteria ?? DefaultUnloadCriteria).AreMet(currentActiveItems.Count, isDemanded: onDemandFrame == Clock.Frame);

    public void SetUnloadCriteria(UnloadCriteria criteria) => unloadCriteria = criteria;

    public void DoOnDemandUnloads()
    {
        onDemandFrame = Clock.Frame;
        FreeOlderResources();
    }

    private void FreeOlderResources()
    {
        var overlays = currentOverlays.Values.Where(overlay => overlay.IsWaiting).OrderBy(overlay => overlay.LastUsedAt).ToList();
        // Freeing an overlay leaves currentActiveItems.Count as it was, while each item freed
        // further down lowers it by one.
        overlays.TakeWhile(_ => ShouldFreeResources).ForEach(Free);

        var items = currentActiveItems.Values
            .Where(item => item.IsWaiting && item.Description is not ScreenStateDescription { Volatile: true })
            .OrderBy(item => item.LastUsedAt)
            .ToList();
        items.TakeWhile(_ => ShouldFreeResources).ForEach(Free);
    }

    private bool TryFreeItem(StackItemDescription record)
    {
        if (currentActiveItems.GetValue(record.Name) is { IsWaiting: true } item)
            Free(item);
        // False means that the item is live and not waiting, so it was left alone.
        return !currentActiveItems.ContainsKey(record.Name);
    }

    private bool TryFreeOverlay(UIOverlayDescription record)
    {
        if (currentOverlays.GetValue(record.Name) is { IsWaiting: true } overlay)
            Free(overlay);
        return !currentOverlays.ContainsKey(record.Name);
    }

    private void Free(ActiveItem item)
    {
        currentActiveItems.Remove(item.Name);
        item.Free();
    }

    private void Free(ActiveOverlay overlay)
    {
        currentOverlays.Remove(overlay.Name);
        overlay.Free();
    }

    private void ClearAllForDestruction()
    {
        AbandonOperation();
        // Copied first, because Free removes entries from the dictionary during the loop.
        currentOverlays.Values.ToList().ForEach(Free);
        currentActiveItems.Values.ToList().ForEach(Free);
        currentContexts.Values.ForEach(context => context.Destroy());
        currentContexts.Clear();
        shownOverlays.Clear();
        foregroundItem = null;
    }
}
