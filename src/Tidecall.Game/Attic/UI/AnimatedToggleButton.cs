/*
 * Turns presses, releases and switching into six animation phases, which heirs draw through the
 * three OnAnimation hooks. The press, release and activation callbacks mostly set flags; OnUpdate
 * then moves two progress values, press and activation, through Rise and Fall, and Report passes
 * each step to the hooks. While the toggle is on, StepWhileOn runs alone; while it is off,
 * StepActivation runs before StepPressWhileOff. A press cut short by a click can still be played
 * to its end, even if that click switches the toggle off.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Press and release while off and while on; the build-up of a long press, and its winding back.</summary>
public enum TogglePhase { DeactivatedPress, Activation, Deactivation, ActivatedPress, DeactivatedRelease, ActivatedRelease }

/// <summary>A toggle button with six separately timed animations, which its heirs show.</summary>
public class AnimatedToggleButton : PressReleaseToggleButton
{
    /// <summary>
    /// Phases announced but not yet completed. One that is broken off stays here, so it is not
    /// announced again when it is taken up later.
    /// </summary>
    private readonly HashSet<TogglePhase> started = [];
    /// <summary>
    /// wasOn keeps StepWhileOn running after a click has switched the toggle off, until the press
    /// has finished.
    /// </summary>
    private bool isPressing, shouldFinishPress, shouldFinishPressAfterActivation, isActivating, wasOn;
    private float press, activation;

    public float PressAnimationDuration { get; init; } = 0.1f;

    public float ReleaseAnimationDuration { get; init; } = 0.1f;

    public float DeactivationAnimationDuration { get; init; } = 0.1f;

    public bool PerformDeactivationAnimationOnlyIfActivationWasInterrupted { get; init; }

    public bool AlwaysFinishPressAnimationWhenClicked { get; init; } = true;

    /// <summary>What the press animation leaves of the long press: the time of the build-up.</summary>
    private float LeadTime => Math.Max(LongPressDuration - Math.Max(PressAnimationDuration, 0), 0);

    protected virtual void OnAnimationStarted(TogglePhase phase) { }

    protected virtual void OnAnimationUpdate(TogglePhase phase, float normTime) { }

    protected virtual void OnAnimationCompleted(TogglePhase phase) { }

    protected override void OnPressStart() => isPressing = true;

    protected override void OnReleaseStart(bool willBeClick)
    {
        isPressing = false;
        shouldFinishPress = willBeClick && AlwaysFinishPressAnimationWhenClicked && press < 1;
        // Can only clear the flag: the press begun while off goes on past the release only if a
        // click still has to finish it.
        shouldFinishPressAfterActivation &= IsToggleOn && shouldFinishPress;
        wasOn |= IsToggleOn && shouldFinishPress;
        // Let go before the long press came, so StepActivation winds the build-up back.
        if (!IsToggleOn && ActivateEvent == ToggleEvent.LongClick)
            isActivating = false;
    }

    protected override void OnActivationActivated()
    {
        // IsToggleOn is already true here, so OnUpdate no longer steps the build-up; it gets its
        // last step now.
        if (isActivating)
            Rise(TogglePhase.Activation, ref activation, duration: 0);
        isActivating = false;
        shouldFinishPressAfterActivation = isPressing && press < 1;
    }

    protected override void OnUpdate()
    {
        if (IsToggleOn || wasOn)
        {
            StepWhileOn();
            return;
        }

        StepActivation();
        StepPressWhileOff();
    }

    private void StepWhileOn()
    {
        if (shouldFinishPressAfterActivation)
        {
            // This press began while off, so it ends under that phase. With press back at 0, a
            // button still held then plays ActivatedPress from the start.
            if (Rise(TogglePhase.DeactivatedPress, ref press, PressAnimationDuration))
                (press, shouldFinishPressAfterActivation) = (0, false);
        }
        else if (isPressing || shouldFinishPress)
        {
            if (Rise(TogglePhase.ActivatedPress, ref press, PressAnimationDuration))
                shouldFinishPress = wasOn = false;
        }
        else
        {
            wasOn = false;
            Fall(TogglePhase.ActivatedRelease, ref press, ReleaseAnimationDuration);
        }
    }

    private void StepActivation()
    {
        if (isActivating)
        {
            // Waits until the time left fits the build-up, so that both end together: a
            // LongPressDuration of 0.5 and a press of 0.1 start it 0.4 before the long press.
            if (NextLongPressTime - Clock.Time <= LeadTime)
                Rise(TogglePhase.Activation, ref activation, LeadTime);
        }
        else if (activation >= 1 && PerformDeactivationAnimationOnlyIfActivationWasInterrupted)
        {
            // A completed build-up is dropped without any Deactivation report.
            activation = 0;
        }
        else
        {
            Fall(TogglePhase.Deactivation, ref activation, DeactivationAnimationDuration);
        }
    }

    private void StepPressWhileOff()
    {
        if (!isPressing && !shouldFinishPress)
        {
            Fall(TogglePhase.DeactivatedRelease, ref press, ReleaseAnimationDuration);
        }
        else if (Rise(TogglePhase.DeactivatedPress, ref press, PressAnimationDuration))
        {
            shouldFinishPress = false;
            // Rise is true only in the completing frame, so holding on does not restart the
            // build-up. A press that fills the whole long press leaves no LeadTime and starts
            // none.
            if (ActivateEvent == ToggleEvent.LongClick && isPressing && (PressAnimationDuration <= 0 || LeadTime > 0))
                (activation, isActivating) = (0, true);
        }
    }

    /// <summary>True in the frame in which the phase completes.</summary>
    private bool Rise(TogglePhase phase, ref float progress, float duration)
    {
        if (progress >= 1)
            return false;

        progress = Math.Min(progress + AnimatedButton.StepOf(duration), 1);
        Report(phase, progress);
        return progress >= 1;
    }

    private void Fall(TogglePhase phase, ref float progress, float duration)
    {
        if (progress <= 0)
            return;

        progress = Math.Max(progress - AnimatedButton.StepOf(duration), 0);
        // Falling phases count upwards too: press at 0.7 is reported as 0.3, and press at 0 as the
        // 1 that completes the phase.
        Report(phase, 1 - progress);
    }

    private void Report(TogglePhase phase, float normTime)
    {
        if (started.Add(phase))
            OnAnimationStarted(phase);
        OnAnimationUpdate(phase, normTime);
        if (normTime < 1)
            return;

        OnAnimationCompleted(phase);
        started.Remove(phase);
    }
}
