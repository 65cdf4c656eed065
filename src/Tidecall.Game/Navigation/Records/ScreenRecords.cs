namespace Tidecall.Game.Navigation;

/// <summary>Everything that the screen manager can be asked for by name.</summary>
internal sealed class ScreenRecords
{
    public RecordTable<ScreenStateDescription> States { get; } = new();

    public RecordTable<PopupDescription> Popups { get; } = new();

    public RecordTable<UIOverlayDescription> Overlays { get; } = new();

    public RecordTable<SMTransitionAnimation> Transitions { get; } = new();

    public RecordTable<ContextDescription> Contexts { get; } = new();

    public void Fill(SMConfigurationData data)
    {
        States.Fill(data.ResourceFolder, data.ScreenStates);
        Popups.Fill(data.ResourceFolder, data.Popups);
        Overlays.Fill(data.ResourceFolder, data.Overlays);
        Transitions.Fill(data.ResourceFolder, data.Transitions);
        Contexts.Fill(data.ResourceFolder, data.Contexts);
    }

    public bool Contains(string name, bool isPopup) => isPopup ? Popups.Contains(name) : States.Contains(name);

    /// <summary>Whether what the entry shows has not been removed meanwhile.</summary>
    public bool Contains(StackItem entry) => Contains(entry.Name, entry.Description is PopupDescription);

    public StackItemDescription Require(string name, bool isPopup) => isPopup ? Popups.Find(name)! : States.Find(name)!;

    /// <summary>Of a state, popup or overlay.</summary>
    public ItemDescription? Find(string name) => States.Find(name) ?? Popups.Find(name) ?? (ItemDescription?)Overlays.Find(name);
}
