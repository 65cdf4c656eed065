/*
 * Writes a stage's two expected incomes into labels: Setup looks up the items that the settings
 * name as soft currency and experience in the given productivity.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>The coins and experience that a stage brings in a minute.</summary>
public sealed class ProductivityPanel : Component
{
    [Inject] private Model model = null!;
    [Inject] private ILocalizationService localization = null!;

    public Label ExpectedSoftCurrencyIncome { get; init; } = null!;

    public Label ExpectedExperienceIncome { get; init; } = null!;

    public void Setup(MainStageService.AfkProductivityInfo info)
    {
        ExpectedSoftCurrencyIncome.Text = Income("MapProgressionPage_Text_SoftCurrencyIncome", model.Settings.SoftCurrencyItem);
        ExpectedExperienceIncome.Text = Income("MapProgressionPage_Text_ExperienceIncome", model.Settings.ExperienceItem);

        // An item the stage doesn't bring has no entry and yields the default amount, so its label
        // is still written.
        string Income(string key, BaseItemEntry item) =>
            localization.GetTranslation(key, "count", info.Productivity.GetValueOrDefault(item));
    }
}
