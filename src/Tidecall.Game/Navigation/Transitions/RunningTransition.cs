/*
 * Takes one navigation through its cover, its animation and the uncovering, as coroutines that
 * yield once a frame. Cover marks the start, which EndCover needs to see before it ends anything;
 * Uncover waits for the cover's consent and then calls EndCover. Animate sets the drawing order,
 * then lets Step pass the time to the items and the cover, while Move picks the record's curves
 * for a custom transition or the shared helper for a built-in one.
 */
using System.Collections;

namespace Tidecall.Game.Navigation;

/// <summary>The transition of one navigation of states and popups.</summary>
internal sealed class RunningTransition(
    TransitionType type, Durations durations, SMTransitionAnimation? record = null, ISMFullScreenTransition? cover = null)
{
    /// <summary>
    /// Set by Cover and cleared by EndCover, so that OnTransitionEnded comes once for each start,
    /// however often EndCover is called.
    /// </summary>
    private bool isCovering;

    public bool IsAnimated => type != TransitionType.None;

    public bool HidesOldStateFirst => cover is { HideOldStateBeforeBackwardTransition: true };

    public bool UncoversAfterForeground => record is { FullScreenTransitionIsRemovedAfterNewStateIsInForeground: true };

    public IEnumerator Cover()
    {
        if (cover is null)
            yield break;

        isCovering = true;
        cover.OnTransitionStarted();
        cover.InUse = true;
        for (var i = 0; !cover.BeforeTransitionActs(i); i++)
            yield return null;
    }

    public IEnumerator Uncover()
    {
        for (var i = 0; cover is not null && !cover.AfterTransitionActs(i); i++)
            yield return null;
        EndCover();
    }

    public void EndCover()
    {
        if (cover is null || !isCovering)
            return;

        isCovering = cover.InUse = false;
        cover.OnTransitionEnded();
        // A cover from a record is switched off here; one made by a factory is left as its own
        // OnTransitionEnded leaves it.
        if (record is not null && cover is Component { IsDestroyed: false } copy)
            copy.Object.Active = false;
    }

    /// <summary>All lists are bottom first.</summary>
    /// <param name="order">How they are drawn over each other meanwhile, and over whatever stays.</param>
    public IEnumerator Animate(
        HandlerRegistry handlers, List<ActiveItem> entering, List<ActiveItem> leaving, IEnumerable<ActiveItem> order, bool goingForward)
    {
        PrioritizeRendering(handlers, entering, order, goingForward);
        var isCustom = type == TransitionType.Custom;
        // The request's wish goes first, then the cover's duration, then the record's. A cover
        // always has a number, so the record's counts only without one: no wish, no cover and a
        // record of 0.4 give 0.4.
        var duration = isCustom
            ? durations.Custom ?? cover?.DefaultDuration ?? record?.DefaultDuration ?? 0
            : durations.BuiltIn ?? TransitionAnimationHelper.DefaultDuration;
        // Leaving here skips the final calls with 1 and the pose resets, but the drawing order is
        // already set.
        if (type == TransitionType.None || (isCustom && duration <= 0))
            yield break;

        // Items that already wait are neither moved nor reset. FindAll makes a new list, so the
        // caller's stays whole.
        if (isCustom)
            leaving = leaving.FindAll(item => !item.IsWaiting);
        if (type != TransitionType.Default)
            yield return TransitionAnimationHelper.Over(duration, time => Step(entering, leaving, goingForward, time));

        // Over stops short of 1, so the end is told here. Default gets only this part, without any
        // steps.
        foreach (var item in entering)
        {
            item.CallOnEnterAnimation(1);
            // The animator is driven to its end by hand. Going back, Move passes over entering
            // items, so this has an effect only going forward.
            if (type == TransitionType.Animator)
                Move(item, 1, goingForward, isEntering: true);
            item.ResetPose();
        }

        foreach (var item in leaving)
        {
            item.CallOnExitAnimation(1);
            item.ResetPose();
        }
    }

    private static void PrioritizeRendering(
        HandlerRegistry handlers, List<ActiveItem> entering, IEnumerable<ActiveItem> order, bool goingForward)
    {
        var names = order.Select(item => item.Name).ToList();
        foreach (var handler in handlers.OfType<SMCanvasHandler>())
        {
            handler.PrioritizeItemsRendering(names);
            if (goingForward && entering is [.., { Description.IsOpaque: false } front])
                handler.SetAsLastSibling(front.Name);
        }
    }

    private void Step(List<ActiveItem> entering, List<ActiveItem> leaving, bool goingForward, float time)
    {
        foreach (var item in entering)
        {
            item.CallOnEnterAnimation(time);
            Move(item, time, goingForward, isEntering: true);
        }

        foreach (var item in leaving)
        {
            item.CallOnExitAnimation(time);
            Move(item, time, goingForward, isEntering: false);
        }

        cover?.OnAnimation(time, goingForward);
    }

    private void Move(ActiveItem item, float time, bool goingForward, bool isEntering)
    {
        foreach (var each in item.Handlers)
        {
            if (each is not SMCanvasHandler handler)
                continue;

            // Built-in transitions move only the upper side: going forward the newcomer, going back the one that leaves.
            if (type == TransitionType.Custom)
                record?.For(handler)?.Apply(handler, item.Name, time, goingForward, isEntering);
            else if (isEntering == goingForward)
                TransitionAnimationHelper.ApplyBuiltIn(handler, item.Name, type, time, isEntering);
        }
    }
}
