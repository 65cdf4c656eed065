namespace Tidecall.Game.Navigation;

/// <summary>What the screen manager knows at its start.</summary>
public sealed class SMConfigurationData : Asset
{
    /// <summary>
    /// A resource folder with one file for each further record, at <see cref="PathOf"/>. Such a record is read, together
    /// with its templates, when it is first needed.
    /// </summary>
    public string ResourceFolder { get; init; } = "";

    public List<ScreenStateDescription> ScreenStates { get; init; } = [];
    public List<PopupDescription> Popups { get; init; } = [];
    public List<UIOverlayDescription> Overlays { get; init; } = [];
    public List<SMTransitionAnimation> Transitions { get; init; } = [];
    public List<ContextDescription> Contexts { get; init; } = [];

    public static string PathOf(string resourceFolder, Asset record) => $"{FolderOf(resourceFolder, record.GetType())}/{record.Name}";

    internal static string FolderOf(string resourceFolder, Type recordType) => $"{resourceFolder}/{recordType.Name}";
}

public sealed class SMStatesData : Asset
{
    public List<ScreenStateDescription> ScreenStates { get; init; } = [];
}

public sealed class SMPopupsData : Asset
{
    public List<PopupDescription> Popups { get; init; } = [];
}

public sealed class SMOverlaysData : Asset
{
    public List<UIOverlayDescription> Overlays { get; init; } = [];
}

public sealed class SMTransitionsData : Asset
{
    public List<SMTransitionAnimation> Transitions { get; init; } = [];
}
