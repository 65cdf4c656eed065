/*
 * Estimates a stage's income from another stage, the anchor, whose income is known. The Build
 * overloads end in one that derives wins a minute from the anchor's experience and applies them to
 * the differences in reward per win. BuildDefault needs no anchor and reports no gain.
 */
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

public sealed partial class MainStageService
{
    /// <summary>A stage's income a minute, soft currency first, and its gain over the stage before.</summary>
    public sealed record AfkProductivityInfo(
        StageEntry Stage, IReadOnlyDictionary<BaseItemEntry, long> Productivity, IReadOnlyDictionary<BaseItemEntry, long> ProductivityDelta)
    {
        /// <summary>A guess, for the time before the server has told its rates.</summary>
        public static AfkProductivityInfo BuildDefault(Model model, StageEntry stage)
        {
            var wins = model.Settings.MapProgressionIncomeMultiplier;
            return new(stage, Income(model, (long)(wins * stage.SoftCurrencyWin), (long)(wins * stage.ExpWin)), Income(model, 0, 0));
        }

        public static AfkProductivityInfo Build(Model model, StartBattleInfo battle)
        {
            var stage = model.StagesById[battle.MetaData.StageId];
            // The stage is its own anchor, so the differences are zero and the server's rates stay
            // unchanged.
            return Build(model, stage, stage, battle.StateUpdate.ExperiencePerMinute, battle.StateUpdate.SoftCurrencyPerMinute);
        }

        public static AfkProductivityInfo Build(Model model, StageEntry stage, AfkProductivityInfo anchor)
        {
            var (income, settings) = (anchor.Productivity, model.Settings);
            return Build(model, stage, anchor.Stage, income[settings.ExperienceItem], income[settings.SoftCurrencyItem]);
        }

        /// <summary>Assumes as many wins a minute at the stage as at the anchor, whose income is known.</summary>
        public static AfkProductivityInfo Build(Model model, StageEntry stage, StageEntry anchor, long experience, long softCurrency)
        {
            // With 120 experience a minute and 40 a win, there are 3 wins; a stage that gives 50 a
            // win then earns 120 + 3 * 10 = 150. An anchor without experience counts as 0 wins,
            // which avoids the division and leaves its income as it is.
            var wins = anchor.ExpWin == 0 ? 0 : (float)experience / anchor.ExpWin;
            // The first stage has none before it and is compared with itself, for a gain of zero.
            var previous = model.StagesSorted.FirstOrDefault(other => other.StageNumber == stage.StageNumber - 1) ?? stage;
            return new(
                stage,
                Income(model, softCurrency + CoinsOver(anchor), experience + ExperienceOver(anchor)),
                Income(model, CoinsOver(previous), ExperienceOver(previous)));

            long CoinsOver(StageEntry other) => (long)(wins * (stage.SoftCurrencyWin - other.SoftCurrencyWin));

            long ExperienceOver(StageEntry other) => (long)(wins * (stage.ExpWin - other.ExpWin));
        }

        /// <summary>
        /// The dictionary keeps the order of insertion, so the soft currency must be entered first.
        /// </summary>
        private static OrderedDictionary<BaseItemEntry, long> Income(Model model, long softCurrency, long experience) =>
            new() { [model.Settings.SoftCurrencyItem] = softCurrency, [model.Settings.ExperienceItem] = experience };
    }
}
