/*
 * Writes a stat's icon, name and value into its widgets, of which the icon and name are optional.
 * Setup runs SetupStatType and SetupStatValue, which can also be called separately. The static
 * formatter needs no view, and LevelUpStatView uses it for differences too.
 */
using System.Globalization;
using Tidecall.Battle;
using Tidecall.Game.Localization;

namespace Tidecall.Game.Screens;

/// <summary>One line of a stat: its sign, name and value.</summary>
public sealed class StatView : Component
{
    [Inject] private ILocalizationService localizationService = null!;
    [Inject] private ItemVisualFactorySettings settings = null!;

    public Image? Icon { get; init; }

    public Label? StatText { get; init; }

    public Label StatValueText { get; init; } = null!;

    public static string StatTypeLocalizationKey(StatType statType) => $"StatType_{statType}";

    /// <summary>The attack speed is kept in thousandths.</summary>
    public static string GetStatFormatted(StatType statType, int value) =>
        statType == StatType.AttackSpeed
            ? (value * 0.001).ToString("F1", CultureInfo.InvariantCulture)
            : value.ToString(CultureInfo.InvariantCulture);

    public string StatTypeLocalized(StatType statType) => localizationService.GetTranslation(StatTypeLocalizationKey(statType));

    public void Setup(StatType statType, int value)
    {
        SetupStatType(statType);
        SetupStatValue(statType, value);
    }

    public void SetupStatType(StatType statType)
    {
        // A stat without an entry in the settings clears the sprite, so a reused line does not
        // keep the former icon.
        Icon?.Sprite = settings.StatIcons.GetValueOrDefault(statType);
        StatText?.Text = StatTypeLocalized(statType);
    }

    /// <summary>
    /// An attack speed of 1500 is written as "1.5", any other stat of 1500 as "1500".
    /// </summary>
    public void SetupStatValue(StatType statType, int value) => SetupCustomValue(GetStatFormatted(statType, value));

    public void SetupCustomValue(string text) => StatValueText.Text = text;
}
