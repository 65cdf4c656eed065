/*
 * Turns tooltip data into the text of a label. TooltipCanvas reaches Initialize through
 * TooltipView, and the base class then asks TextOf of the concrete view for the string. Initialize
 * ends only when the text is in the label, so the canvas measures the tooltip at its final size.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;

namespace Tidecall.Game.UI;

/// <summary>A tooltip that is nothing but a text.</summary>
public abstract class TextTooltipView<T> : TooltipView<T> where T : TooltipData
{
    public Label Label { get; init; } = null!;

    [Inject]
    protected ILocalizationService Localization { get; private set; } = null!;

    protected sealed override async Task Initialize(T data, CancellationToken token)
    {
        // The view is used again for later data, whose text may take a while; the last one must
        // not stay meanwhile.
        Label.Text = "";
        Label.Text = await TextOf(data).Shared(token);
    }

    protected abstract Task<string> TextOf(T data);
}

public sealed class SimpleTextTooltipView : TextTooltipView<SimpleTextTooltipData>
{
    protected override async Task<string> TextOf(SimpleTextTooltipData data) =>
        data.LocalizationData is { } reference ? await Localization.GetTranslationContent(reference) : data.Text;
}

public sealed class InformationTooltipView : TextTooltipView<InformationTooltipData>
{
    /// <summary>
    /// Only null leads to the key; an empty Text is shown as it is.
    /// </summary>
    protected override async Task<string> TextOf(InformationTooltipData data) =>
        data.Text ?? await Localization.RequestTranslation(data.LocalizationKey ?? "");
}

public sealed class AvailabilityConditionTooltipView : TextTooltipView<AvailabilityConditionTooltipData>
{
    protected override async Task<string> TextOf(AvailabilityConditionTooltipData data) =>
        data.Text ?? await Localization.RequestTranslation(
            data.LocalizationKey ?? "",
            ("characterLevel", Figure(data.AvailabilityCondition?.CharacterLevel)),
            ("currentStage", Figure(data.AvailabilityCondition?.CurrentStage)),
            ("gearsCount", Figure(data.AvailabilityCondition?.GearsCount)),
            ("tutorialStepFinished", Figure(data.AvailabilityCondition?.TutorialStepFinished)));

    /// <summary>
    /// Without a condition, or without this part of it, the placeholder gets "0", so each named
    /// parameter has a value.
    /// </summary>
    private static string Figure(ConditionExpression? expression) => expression?.Operand ?? "0";
}
