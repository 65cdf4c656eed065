namespace Tidecall.Game.Navigation;

// Adding and removing records answers how many were affected. A known name is not replaced, and what is showing is not removed.
public sealed partial class ScreenManager
{
    private readonly RecordTable<ScreenStateDescription> allScreenStates = new();
    private readonly RecordTable<PopupDescription> allPopups = new();
    private readonly RecordTable<UIOverlayDescription> allUIOverlays = new();
    private readonly RecordTable<SMTransitionAnimation> allTransitions = new();
    private readonly RecordTable<ContextDescription> allContexts = new();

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

    public int AddStatesData(IEnumerable<ScreenStateDescription> records) => initialized ? allScreenStates.Add(records) : 0;

    public int AddPopupsData(IEnumerable<PopupDescription> records) => initialized ? allPopups.Add(records) : 0;

    public int AddOverlaysData(IEnumerable<UIOverlayDescription> records) => initialized ? allUIOverlays.Add(records) : 0;

    public int AddTransitionsData(IEnumerable<SMTransitionAnimation> records) => initialized ? allTransitions.Add(records) : 0;

    public int RemoveStatesData(IEnumerable<ScreenStateDescription> records) => allScreenStates.Remove(records, TryFreeItem);

    public int RemovePopupsData(IEnumerable<PopupDescription> records) => allPopups.Remove(records, TryFreeItem);

    public int RemoveOverlaysData(IEnumerable<UIOverlayDescription> records) => allUIOverlays.Remove(records, TryFreeOverlay);

    public int RemoveTransitionsData(IEnumerable<SMTransitionAnimation> records) => allTransitions.Remove(records, record =>
        record.FullScreenTransitionTemplate is not { } template
        || !fullScreenContainer.Exists()
        || fullScreenContainer.TryRemove(template));

    private void AddConfiguration(SMConfigurationData data)
    {
        allScreenStates.Fill(data.ResourceFolder, data.ScreenStates);
        allPopups.Fill(data.ResourceFolder, data.Popups);
        allUIOverlays.Fill(data.ResourceFolder, data.Overlays);
        allTransitions.Fill(data.ResourceFolder, data.Transitions);
        allContexts.Fill(data.ResourceFolder, data.Contexts);
    }

    private bool IsConfigured(string name, bool isPopup) => isPopup ? allPopups.Contains(name) : allScreenStates.Contains(name);

    private bool IsConfigured(StackItem entry) => IsConfigured(entry.Name, entry.Description is PopupDescription);

    private StackItemDescription RecordOf(string name, bool isPopup) => isPopup ? allPopups.Find(name)! : allScreenStates.Find(name)!;
}
