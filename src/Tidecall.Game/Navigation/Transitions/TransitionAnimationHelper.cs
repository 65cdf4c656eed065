using System.Collections;

namespace Tidecall.Game.Navigation;

internal static class TransitionAnimationHelper
{
    public const float DefaultDuration = 0.3f;

    /// <summary>One step a frame of game time, with a share that starts at 0 and stays below 1.</summary>
    public static IEnumerator Over(float duration, Action<float> step)
    {
        var start = Clock.Seconds(TimeBase.Scaled);
        for (var elapsed = 0f; elapsed < duration; elapsed = (float)(Clock.Seconds(TimeBase.Scaled) - start))
        {
            step(elapsed / duration);
            yield return null;
        }
    }

    public static void ApplyBuiltIn(SMRectHandler handler, string name, TransitionType type, float time, bool entering)
    {
        var presence = entering ? time : 1 - time;
        if (type == TransitionType.Animator)
            handler.ManipulateAnimator(name, entering ? "Entry" : "Exit", time);
        else if (Pose.StartOf(type, handler is SMUIOverlayHandler) is { } start)
            handler.Manipulate(name, start.TowardsRest(presence), backdropAlpha: presence);
    }

    /// <summary>Unlike states, an overlay gets no last call with 1, and its animator is started once and then runs by itself.</summary>
    public static IEnumerator AnimateOverlay(ActiveOverlay overlay, TransitionType type, bool entering, float? duration)
    {
        if (type != TransitionType.Default)
            yield return Over(duration ?? DefaultDuration, Step);
        overlay.ResetPose();

        void Step(float time)
        {
            if (type == TransitionType.Animator && time > 0)
                return;

            if (entering)
                overlay.CallOnEnterAnimation(time);
            else
                overlay.CallOnExitAnimation(time);
            ApplyBuiltIn(overlay.Handler, overlay.Name, type, time, entering);
        }
    }
}
