using Tidecall.Game.Navigation;

namespace Tidecall.Content;

/// <summary>How pages and popups move. Popups move alike in every transition, so each serves for any change of the stack.</summary>
public sealed class ScreenTransitions : IContentModule
{
    /// <summary>For a page that the world shows through: sliding in, it would only lay its buttons over the page before.</summary>
    public const string Unveil = "Unveil";

    private const float Seconds = 0.2f;
    private const float PopupRise = 80;
    private const float PopupStartSize = 0.92f;

    // Both eases are cubic in time, so two keys with the right slopes are the whole curve.
    private const float OutCubicSlope = 3;
    private const float OutBackSlope = 4.70158f;

    public void Build(ContentWriter content)
    {
        content.ScreenRecord(Record(Transition.Standard, new SMCanvasTransition
        {
            EnteringCurve = Slide(1, 0),
            BackwardExitingCurve = Slide(0, 1),
        }));
        content.ScreenRecord(Record(Unveil, new SMCanvasTransition
        {
            EnteringCurve = new SMTransitionCurve { AlphaCurve = Curve.Linear((0, 0), (0.5f, 0), (1, 1)) },
            ExitingCurve = new SMTransitionCurve { AlphaCurve = Curve.Linear((0, 1), (0.5f, 0), (1, 0)) },
            BackwardExitingCurve = Slide(0, 1),
        }));
        content.ScreenRecord(Record(Transition.RightToLeftSlide, SideBySide(from: 1)));
        content.ScreenRecord(Record(Transition.LeftToRightSlide, SideBySide(from: -1)));
    }

    private static SMTransitionAnimation Record(string name, SMCanvasTransition pages) => new()
    {
        Name = name,
        DefaultDuration = Seconds,
        MainCanvasTransition = pages,
        ApplyMainCanvasTransitionOnAllNonDefinedCanvases = true,
        OtherCanvasesTransitions = [new() { CanvasHandlerName = ScreenRecords.PopupHandler, CanvasTransition = Popups() }],
    };

    /// <summary>For a menu's neighbours, which keep their side whether or not they are in the stack already.</summary>
    private static SMCanvasTransition SideBySide(float from) => new()
    {
        EnteringCurve = Slide(from, 0),
        ExitingCurve = Slide(0, -from),
        BackwardEnteringCurve = Slide(from, 0),
        BackwardExitingCurve = Slide(0, -from),
    };

    private static SMCanvasTransition Popups()
    {
        var rise = -PopupRise / Canvas.DesignSize.Y;
        var open = new SMTransitionCurve
        {
            AlphaCurve = Settling(0, 1, OutCubicSlope),
            YMovementCurve = Settling(rise, 0, OutBackSlope),
            ScaleCurve = Settling(PopupStartSize, 1, OutBackSlope),
        };
        var close = new SMTransitionCurve
        {
            AlphaCurve = Curve.Linear(),
            YMovementCurve = Settling(rise, 0, OutCubicSlope),
            ScaleCurve = Settling(PopupStartSize, 1, OutCubicSlope),
        };
        return new SMCanvasTransition
        {
            EnteringCurve = open,
            BackwardEnteringCurve = open,
            ExitingCurve = close,
            ReverseExiting = true,
            BackwardExitingCurve = close,
            ReverseBackwardExiting = true,
        };
    }

    private static SMTransitionCurve Slide(float from, float to) => new() { XMovementCurve = Settling(from, to, OutCubicSlope) };

    private static Curve Settling(float from, float to, float startSlope) =>
        new(new CurveKey(0, from, OutTangent: (to - from) * startSlope), new CurveKey(1, to));
}
