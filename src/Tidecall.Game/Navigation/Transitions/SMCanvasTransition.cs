/*
 * Turns the progress of a transition into the pose of one item on one canvas. Apply picks one of
 * four curves by direction and side, bends the time to the chosen order, and hands the evaluated
 * pose to the handler. SMTransitionCurve does the evaluating, with one curve for each part of the
 * pose.
 */
namespace Tidecall.Game.Navigation;

/// <summary>How the items of one canvas come and go. A side without curves stands still.</summary>
public sealed class SMCanvasTransition : Asset
{
    public enum TransitionOrder { Both, ExitAndEnter, ExitOnly, EnterOnly }

    public TransitionOrder OrderOfTransition { get; init; }

    public SMTransitionCurve? EnteringCurve { get; init; }
    public bool ReverseEntering { get; init; }

    public SMTransitionCurve? ExitingCurve { get; init; }
    public bool ReverseExiting { get; init; }

    public SMTransitionCurve? BackwardEnteringCurve { get; init; }
    public bool ReverseBackwardEntering { get; init; }

    public SMTransitionCurve? BackwardExitingCurve { get; init; }
    public bool ReverseBackwardExiting { get; init; }

    internal void Apply(SMRectHandler handler, string name, float time, bool goingForward, bool entering)
    {
        var (curve, reverse) = (goingForward, entering) switch
        {
            (true, true) => (EnteringCurve, ReverseEntering),
            (true, false) => (ExitingCurve, ReverseExiting),
            (false, true) => (BackwardEnteringCurve, ReverseBackwardEntering),
            (false, false) => (BackwardExitingCurve, ReverseBackwardExiting),
        };
        if (curve is null || OrderOfTransition == (entering ? TransitionOrder.ExitOnly : TransitionOrder.EnterOnly))
            return;

        // The exit takes the first half and the entrance the second. At 0.25 the exit is at 0.5
        // and the entrance is held at 0; at 0.75 the exit is held at 1 and the entrance is at 0.5.
        if (OrderOfTransition == TransitionOrder.ExitAndEnter)
            time = Math.Clamp(2 * time - (entering ? 1 : 0), 0, 1);
        // The backdrop follows the place on the curve, not AlphaCurve: it grows from 0 to 1, or
        // falls from 1 to 0 when reversed.
        var along = reverse ? 1 - time : time;
        handler.Manipulate(name, curve.Evaluate(along), backdropAlpha: along);
    }
}

/// <summary>A pose over the time from 0 to 1.</summary>
public sealed class SMTransitionCurve : Asset
{
    /// <summary>
    /// With no curve set, the pose is that of rest at any time.
    /// </summary>
    public Curve AlphaCurve { get; init; } = Curve.Constant(1);
    public Curve XMovementCurve { get; init; } = Curve.Constant(0);
    public Curve YMovementCurve { get; init; } = Curve.Constant(0);
    public Curve RotationCurve { get; init; } = Curve.Constant(0);
    public Curve ScaleCurve { get; init; } = Curve.Constant(1);

    public Pose Evaluate(float time) => new(
        AlphaCurve.Evaluate(time),
        new Vector2(XMovementCurve.Evaluate(time), YMovementCurve.Evaluate(time)),
        RotationCurve.Evaluate(time),
        ScaleCurve.Evaluate(time));
}
