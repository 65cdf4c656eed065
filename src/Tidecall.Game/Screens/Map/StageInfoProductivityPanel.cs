/*
 * Compares the income of a given stage with that of the fleet's current stage, for soft currency
 * and experience. Setup takes both from the same service and fills one line for each item. It
 * doesn't follow later changes by itself, so the owner calls it again when the stage or income
 * changes.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Screens;

/// <summary>A stage's income, with arrows where it is more or less than at the current stage.</summary>
public sealed class StageInfoProductivityPanel : Component
{
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly ILocalizationService localization = null!;
    [Inject] private readonly Model model = null!;

    public Label Heading { get; init; } = null!;

    public Line SoftCurrency { get; init; } = null!;

    public Line Experience { get; init; } = null!;

    public void Setup(MainStageService.AfkProductivityInfo info)
    {
        // Only a stage ahead of the current one is called expected. The current stage and those
        // behind it share the plain heading.
        Heading.Text = localization.GetTranslation(info.Stage.StageNumber > stages.CurrentStage.StageNumber
            ? "StageInfoProductivityPanel_Text_ExpectedProductivity"
            : "StageInfoProductivityPanel_Text_Productivity");

        var now = stages.GetProductivityInfo(stages.CurrentStage);
        Show(SoftCurrency, model.Settings.SoftCurrencyItem);
        Show(Experience, model.Settings.ExperienceItem);

        void Show(Line line, BaseItemEntry item)
        {
            // The amount is the given stage's own, not the difference. For 120 there and 100 here
            // the up arrow shows, and for equal values neither does, as on the current stage
            // itself.
            var (there, here) = (info.Productivity[item], now.Productivity[item]);
            (line.Amount.Text, line.Up.Active, line.Down.Active) = (localization.Format("$", there), there > here, there < here);
        }
    }

    public sealed class Line : IData
    {
        public Label Amount { get; init; } = null!;

        public SceneObject Up { get; init; } = null!;

        public SceneObject Down { get; init; } = null!;
    }
}
