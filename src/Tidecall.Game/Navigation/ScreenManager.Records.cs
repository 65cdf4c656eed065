/*
 * Adds and removes the records that navigation works from, and frees hidden items and overlays.
 * AddData and RemoveData pick the method for each asset by its type and sum the counts. Removal
 * passes a callback along that frees what is waiting and answers whether the name is no longer
 * live. FreeOlderResources does not touch the records; it asks the unload criteria again before
 * each item it frees.
 */
namespace Tidecall.Game.Navigation;

// Adding and removing records answers how many were affected. A known name is not replaced, and what is showing is not removed.
// Hidden screens wait, so that going back is cheap. A freed one is made anew from its stack entry when it is needed again.
public sealed partial class ScreenManager
{
    private UnloadCriteria? unloadCriteria;
    /// <summary>
    /// Compared with the current frame at each check, so a demand lapses with its frame and needs
    /// no reset.
    /// </summary>
    private int onDemandFrame = -1;

    public UnloadCriteria DefaultUnloadCriteria { get; init; } = new();

    /// <summary>
    /// A null asset or one of another type adds 0, so assets that bring 3, 0 and 2 new records give
    /// 5.
    /// </summary>
    public int AddData(IEnumerable<Asset?> assets) => assets.Sum(asset => asset switch
    {
        SMStatesData data => AddStatesData(data.ScreenStates),
        SMPopupsData data => AddPopupsData(data.Popups),
        SMOverlaysData data => AddOverlaysData(data.Overlays),
        SMTransitionsData data => AddTransitionsData(data.Transitions),
        _ => 0,
    });

    public int RemoveData(IEnumerable<Asset?> assets) => assets.Sum(asset => asset switch
    {
        SMStatesData data => RemoveStatesData(data.ScreenStates),
        SMPopupsData data => RemovePopupsData(data.Popups),
        SMOverlaysData data => RemoveOverlaysData(data.Overlays),
        SMTransitionsData data => RemoveTransitionsData(data.Transitions),
        _ => 0,
    });

    /// <summary>
    /// Before Initialize has set the flag nothing is added and the answer is 0.
    /// </summary>
    public int AddStatesData(IEnumerable<ScreenStateDescription> states) => initialized ? records.States.Add(states) : 0;

    public int AddPopupsData(IEnumerable<PopupDescription> popups) => initialized ? records.Popups.Add(popups) : 0;

    public int AddOverlaysData(IEnumerable<UIOverlayDescription> descriptions) => initialized ? records.Overlays.Add(descriptions) : 0;

    public int AddTransitionsData(IEnumerable<SMTransitionAnimation> transitions) => initialized ? records.Transitions.Add(transitions) : 0;

    public int RemoveStatesData(IEnumerable<ScreenStateDescription> states) => records.States.Remove(states, TryFree);

    public int RemovePopupsData(IEnumerable<PopupDescription> popups) => records.Popups.Remove(popups, TryFree);

    public int RemoveOverlaysData(IEnumerable<UIOverlayDescription> descriptions) =>
        records.Overlays.Remove(descriptions, overlays.TryFree);

    public int RemoveTransitionsData(IEnumerable<SMTransitionAnimation> transitions) =>
        records.Transitions.Remove(transitions, customTransitions.TryFree);

    public void SetUnloadCriteria(UnloadCriteria criteria) => unloadCriteria = criteria;

    public void DoOnDemandUnloads()
    {
        onDemandFrame = Clock.Frame;
        FreeOlderResources();
    }

    private void FreeOlderResources()
    {
        bool ShouldGoOn() =>
            (unloadCriteria ?? DefaultUnloadCriteria).AreMet(stack.Live.Count, isDemanded: onDemandFrame == Clock.Frame);

        overlays.FreeWaiting(ShouldGoOn);
        // The longest unused go first, and volatile states are passed over. TakeWhile asks again
        // after each removal: with 5 live items the criteria see 5, then 4, and the first refusal
        // ends it. The list is needed because Free changes Live during the loop.
        stack.Live.Values
            .Where(item => item.IsWaiting && item.Description is not ScreenStateDescription { Volatile: true })
            .OrderBy(item => item.LastUsedAt)
            .ToList()
            .TakeWhile(_ => ShouldGoOn())
            .ForEach(Free);
    }

    private bool TryFree(StackItemDescription record)
    {
        if (stack.Live.GetValue(record.Name) is { IsWaiting: true } item)
            Free(item);
        // True when nothing of that name was live or the waiting item has just been freed, false
        // while the item is in use.
        return !stack.Live.ContainsKey(record.Name);
    }

    private void Free(ActiveItem item)
    {
        // Removed first, so that whatever item.Free sets off no longer finds the item by its name.
        stack.Live.Remove(item.Name);
        item.Free();
    }
}
