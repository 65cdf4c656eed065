/*
 * Builds one overlay whose canvas holds a template for each kind of tooltip. A template is a
 * TooltipFrame of its own with a view component on its root. The view gets the frame's pointers
 * and offsets, both keyed by orientation, so a new view needs the two dictionaries of the same
 * frame.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.UI;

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
                Equipment(),
            ],
        });
        // It lies on the top layer but takes no taps, so a tooltip doesn't block what it covers.
        var overlay = screen.Add(new TooltipOverlay { TooltipCanvas = canvas });
        content.Overlay(SMItem.SMOverlay.TooltipOverlay, overlay, OverlayLayer.Top, takesTaps: false, transition: TransitionType.None);
    }

    private static EquipmentTooltipView Equipment()
    {
        var frame = new TooltipFrame("Equipment");
        var line = frame.Root.Row();
        var stat = line.Add(new StatView { Icon = line.Picture(null, Size(44)), StatValueText = line.Label(TextRole.CardTitle) });
        return frame.Root.Add(new EquipmentTooltipView { StatView = stat, States = frame.States, OffsetByState = frame.Offsets });
    }

    private static TView TextView<TView, TData>() where TView : TextTooltipView<TData>, new() where TData : TooltipData
    {
        var frame = new TooltipFrame(typeof(TData).Name);
        // Wrapping replaces the role's usual shrinking: a long text breaks into lines at the
        // bubble's greatest inner width, 440 - 2 * 32 = 376.
        var label = frame.Root.Label(TextRole.CardTitle.Wrapping);
        return frame.Root.Add(new TView { Label = label, States = frame.States, OffsetByState = frame.Offsets });
    }
}
