namespace Tidecall.Game.Localization;

/// <summary>Writes an offline text into a label, once.</summary>
public sealed class OfflineLocalizationBinding : Component
{
    public string Key { get; init; } = "";

    public Label Text { get; init; } = null!;

    [Inject]
    public void Initialize(OfflineLocalizationHelper localizationHelper) => Text.Text = localizationHelper.GetTranslation(Key) ?? "";
}
