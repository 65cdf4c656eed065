using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Tabs whose sheets all stay switched on, since they stand side by side.</summary>
public sealed class SettingsPageMenuBar : MenuBar<SettingsPage.TabType>
{
    public IReadOnlyDictionary<SettingsPage.TabType, UiRect> Sheets =>
        field ??= SheetByType.ToDictionary(entry => entry.Key, entry => entry.Value.UiRect);

    protected override void OnCreated()
    {
        base.OnCreated();
        Sheets.Values.ForEach(sheet => sheet.Active = true);
    }
}

/// <summary>A sheet of the settings page's strip: choosing a tab only slides it.</summary>
public abstract class SlidingSheet : MenuSheet
{
    public sealed override void OnActivate()
    {
    }

    public sealed override void OnDeactivate()
    {
    }
}
