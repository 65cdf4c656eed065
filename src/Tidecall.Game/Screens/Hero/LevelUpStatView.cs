/*
 * Turns an old and a new stat value into one line: StatView gets the new value, and the difference
 * goes to a label of its own.
 */
using Tidecall.Battle;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Screens;

/// <summary>A stat's new value, and by how much it has changed.</summary>
public sealed class LevelUpStatView : Component
{
    [Inject] private ILocalizationService localizationService = null!;

    public SceneObject StatIncreaseIndicator { get; init; } = null!;

    public StatView StatView { get; init; } = null!;

    public Label DifferenceText { get; init; } = null!;

    public Color IncreaseColor { get; init; }

    public Color PlainColor { get; init; }

    public void Setup(StatType statType, int statOldValue, int statNewValue)
    {
        var difference = statNewValue - statOldValue;
        StatView.Setup(statType, statNewValue);
        // Zero skips the stat's own format, so an unchanged attack speed reads "0" and not "0.0".
        var shown = difference == 0 ? "0" : StatView.GetStatFormatted(statType, difference);
        DifferenceText.Text = localizationService.Format(TcNumberFormatter.FormatDiff, shown);
        // A loss gets the plain colour and no indicator, just as zero does.
        DifferenceText.Color = difference > 0 ? IncreaseColor : PlainColor;
        StatIncreaseIndicator.Active = difference > 0;
    }
}
