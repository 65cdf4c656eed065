/*
 * Moves a single progress value between 0 (released) and 1 (pressed), a step per update, and
 * passes it to the virtual methods. Press and release only set flags; OnUpdate does the moving, so
 * a release that interrupts a press starts from wherever the press had got to.
 */
namespace Tidecall.Game.UI;

/// <summary>Turns press and release into two timed animations, which its heirs show.</summary>
public class AnimatedButton : PressReleaseButton
{
    private bool isPressing, shouldFinishPressAnimation;
    private float progress;

    public float PressAnimationDuration { get; init; } = 0.1f;

    public float ReleaseAnimationDuration { get; init; } = 0.1f;

    /// <summary>A quick click still plays the whole press before the release.</summary>
    public bool AlwaysFinishPressAnimationWhenClicked { get; init; } = true;

    /// <summary>This frame's share of an animation.</summary>
    internal static float StepOf(float duration) => duration > 0 ? Clock.DeltaTime / duration : 1;

    protected override void OnPressStart() => isPressing = true;

    /// <summary>
    /// The test for progress below 1 matters: only a completing press clears the flag, so setting
    /// it on a full press would hold the button down for good.
    /// </summary>
    protected override void OnReleaseStart(bool willBeClick) =>
        (isPressing, shouldFinishPressAnimation) = (false, willBeClick && AlwaysFinishPressAnimationWhenClicked && progress < 1);

    protected virtual void OnPressAnimationUpdate(float normTime) { }

    protected virtual void OnPressAnimationCompleted() { }

    protected virtual void OnReleaseAnimationUpdate(float normTime) { }

    protected virtual void OnReleaseAnimationCompleted() { }

    protected override void OnUpdate()
    {
        var rises = isPressing || shouldFinishPressAnimation;
        if (rises && progress < 1)
        {
            progress = Math.Min(progress + StepOf(PressAnimationDuration), 1);
            OnPressAnimationUpdate(progress);
            if (progress < 1)
                return;

            OnPressAnimationCompleted();
            shouldFinishPressAnimation = false;
        }
        else if (!rises && progress > 0)
        {
            progress = Math.Max(progress - StepOf(ReleaseAnimationDuration), 0);
            // Heirs get a rising value here as well: progress falling from 0.4 to 0.2 is passed as
            // 0.8.
            OnReleaseAnimationUpdate(1 - progress);
            if (progress == 0)
                OnReleaseAnimationCompleted();
        }
    }
}
