/*
 * Builds one canvas that holds a template for each class of tooltip data, and registers it as an
 * overlay. TextView makes the templates, which differ just in their view and data types.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using static Tidecall.Content.Interface.Kit;

namespace Tidecall.Content.Interface;

/// <summary>The overlay that shows all tooltips, with a view for each class of tooltip data.</summary>
public sealed class Tooltips : IContentModule
{
    public void Build(ContentWriter content)
    {
        var screen = Screen("Tooltips");
        var canvas = screen.Add(new TooltipCanvas
        {
            CanvasGroup = screen.Add(new UiGroup()),
            DefaultSideOffset = 12,
            TooltipsTemplates =
            [
                TextView<SimpleTextTooltipView, SimpleTextTooltipData>(),
                TextView<InformationTooltipView, InformationTooltipData>(),
                TextView<AvailabilityConditionTooltipView, AvailabilityConditionTooltipData>(),
            ],
        });
        var overlay = screen.Add(new TooltipOverlay { TooltipCanvas = canvas });
        // It lies on the top layer but takes no taps, so a tooltip doesn't block the controls
        // beneath it.
        content.Overlay(SMItem.SMOverlay.TooltipOverlay, overlay, OverlayLayer.Top, takesTaps: false, transition: TransitionType.None);
    }

    /// <summary>
    /// The constraints tie a view to its own data class, so a mismatched pair doesn't compile.
    /// </summary>
    private static TView TextView<TView, TData>() where TView : TextTooltipView<TData>, new() where TData : TooltipData
    {
        var frame = new TooltipFrame(typeof(TData).Name);
        var label = frame.Root.Label(TextRole.CardTitle.Wrapping);
        // The view gets the frame's own states and offsets, so both must come from the same frame
        // as the label.
        return frame.Root.Add(new TView { Label = label, States = frame.States, OffsetByState = frame.Offsets });
    }
}
