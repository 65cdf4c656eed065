/*
 * Keeps a stage counter and a region progress bar on the map button up to date. Both are drawn
 * when the component subscribes, and again at each change of the main plot stage, so that changes
 * missed while it wasn't subscribed are caught up.
 */
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The way to the map, with how far the fleet has come in its region.</summary>
public sealed class MapButton : ComponentSubscriber, IMessageReceiver<Message.State.MainPlotStageChanged>
{
    [Inject] private readonly MainStageService stages = null!;
    [Inject] private readonly ILocalizationService localization = null!;

    public UberUiComponent Button { get; init; } = null!;

    public Label StageNumberText { get; init; } = null!;

    public Image RegionProgressMask { get; init; } = null!;

    public float RegionProgressMaskStartOffset { get; init; } = 0.1f;

    public float RegionProgressMaskEndOffset { get; init; } = 0.1f;

    public MessageAction OnMessageReceived(Message.State.MainPlotStageChanged message, bool consumed)
    {
        Refresh();
        // Ignored leaves the message for other receivers, since this button only reads the new
        // state.
        return MessageAction.Ignored;
    }

    protected override void Subscribe()
    {
        base.Subscribe();
        Refresh();
    }

    private void Refresh()
    {
        var index = stages.GetStageIndexInRegion(stages.CurrentStage, NumberingType.NonNegative);
        var count = stages.GetRegionStages(stages.CurrentRegion).Count;
        // The index counts from zero and the text from one: index 0 of 10 stages reads as 1 of 10.
        StageNumberText.Text = localization.GetTranslation("BoatingScreen_Button_MapStageIndex", "current", index + 1, "count", count);
        // The offsets keep the fill off the ends of the mask. With 0.1 each and 10 stages, index 0
        // fills 0.1 and index 9 fills 0.82. The cast to float prevents an integer division, which
        // would give 0 for each index below the count.
        RegionProgressMask.FillAmount = float.Lerp(RegionProgressMaskStartOffset, 1 - RegionProgressMaskEndOffset, (float)index / count);
    }
}
