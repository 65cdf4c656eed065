/*
 * Shows and hides overlays, each request running as an OverlayJob with its own routine.
 * ShowOverlay and HideOverlay compare the request with the running job for that name, then ignore
 * it, stop the job or let the hide wait for it. The routines read the overlay's phase to learn
 * where an earlier job left it and complete that sequence before starting their own. A hidden
 * overlay stays in currentOverlays, waiting to be reused. When a routine fails, the handler in
 * StartJob withdraws the request and puts the overlay away or frees it.
 */
using System.Collections;
using OverlayPhase = Tidecall.Game.Navigation.ActiveOverlay.OverlayPhase;

namespace Tidecall.Game.Navigation;

// Overlays come and go beside the stack and never make the manager busy. A request that meets an overlay in the middle of
// another first drives it through the remaining callbacks, so that its element always sees whole sequences.
public sealed partial class ScreenManager
{
    private readonly Dictionary<string, ActiveOverlay> currentOverlays = [];
    /// <summary>
    /// Filled once an overlay is made visible and cleared by ForgetRequest, so one that is still
    /// loading is not in it.
    /// </summary>
    private readonly List<ActiveOverlay> shownOverlays = [];

    // The overlays that were asked to show and not yet hidden, with the argument of that request.
    private readonly Dictionary<string, object?> requestedOverlays = [];
    /// <summary>
    /// The latest job for a name stays listed when it is over, so read this through RunningJobOf.
    /// </summary>
    private readonly Dictionary<string, OverlayJob> overlayJobs = [];

    public bool ShowUIOverlay(
        SMOverlayItemName<NoArgument> name, TransitionType transition = TransitionType.None, bool forceReappearance = false) =>
        ShowUIOverlay(name, null!, transition, forceReappearance);

    /// <summary>Does nothing when it is showing with an equal argument, unless <paramref name="forceReappearance"/>.</summary>
    public bool ShowUIOverlay<T>(
        SMOverlayItemName<T> name, T argument, TransitionType transition = TransitionType.None, bool forceReappearance = false) =>
        ShowOverlay(name, argument, transition, forceReappearance, TakeOverlayDuration());

    public bool ShowUIOverlay<T>(SMOverlayItemName<T> name, T argument, bool forceReappearance) =>
        ShowUIOverlay(name, argument, TransitionType.None, forceReappearance);

    public ScreenManager EnqueueShowUIOverlay(
        SMOverlayItemName<NoArgument> name, TransitionType transition = TransitionType.None, bool forceReappearance = false) =>
        EnqueueShowUIOverlay(name, null!, transition, forceReappearance);

    public ScreenManager EnqueueShowUIOverlay<T>(
        SMOverlayItemName<T> name, T argument, TransitionType transition = TransitionType.None, bool forceReappearance = false)
    {
        // Taken now and not inside the closure, which might otherwise use up a one-shot duration
        // meant for a later request.
        var duration = TakeOverlayDuration();
        return Enqueue(() => ShowOverlay(name, argument, transition, forceReappearance, duration));
    }

    public ScreenManager EnqueueShowUIOverlay<T>(SMOverlayItemName<T> name, T argument, bool forceReappearance) =>
        EnqueueShowUIOverlay(name, argument, TransitionType.None, forceReappearance);

    public bool HideUIOverlay(SMOverlayItemName name, TransitionType transition = TransitionType.None) =>
        HideUIOverlay(name, waitShowAnimationToFinish: true, transition);

    public bool HideUIOverlay(SMOverlayItemName name, bool waitShowAnimationToFinish, TransitionType transition = TransitionType.None) =>
        HideOverlay(name, transition, waitShowAnimationToFinish, TakeOverlayDuration());

    public ScreenManager EnqueueHideUIOverlay(SMOverlayItemName name, TransitionType transition = TransitionType.None) =>
        EnqueueHideUIOverlay(name, waitShowAnimationToFinish: true, transition);

    public ScreenManager EnqueueHideUIOverlay(
        SMOverlayItemName name, bool waitShowAnimationToFinish, TransitionType transition = TransitionType.None)
    {
        var duration = TakeOverlayDuration();
        return Enqueue(() => HideOverlay(name, transition, waitShowAnimationToFinish, duration));
    }

    private bool ShowOverlay(string name, object? argument, TransitionType transition, bool forceReappearance, float? duration)
    {
        if (!RequireOverlay(name))
            return false;

        var running = RunningJobOf(name);
        // During a hide the name is still listed, but the request counts as withdrawn, so showing
        // again is not mistaken for a repeat.
        var isRequested = requestedOverlays.TryGetValue(name, out var listed) && running is not { IsHiding: true };
        // Shown with 5, another request with 5 answers true and changes nothing, while one with 6
        // stops the running job and starts over.
        if (isRequested && !forceReappearance && Equals(listed, argument))
            return true;

        running?.Stop();
        requestedOverlays[name] = argument;
        var job = new OverlayJob(name, isHiding: false, waitsFor: null);
        StartJob(job, ShowOverlayRoutine(job, argument, transition, duration));
        return true;
    }

    private bool HideOverlay(string name, TransitionType transition, bool waitShowAnimationToFinish, float? duration)
    {
        if (!RequireOverlay(name))
            return false;

        var running = RunningJobOf(name);
        if (running is { IsHiding: true })
        {
            // The running hide goes on with its own transition and duration; those of this request
            // are dropped.
            PlatformLog.Info("Someone is already hiding this overlay by now!", this);
            return true;
        }

        if (!waitShowAnimationToFinish)
            running?.Stop();
        // A job just stopped is already over, so the hide doesn't wait for it. Otherwise the show
        // runs to its end first.
        var job = new OverlayJob(name, isHiding: true, waitsFor: running);
        StartJob(job, HideOverlayRoutine(job, transition, duration));
        return true;
    }

    private IEnumerator ShowOverlayRoutine(OverlayJob job, object? argument, TransitionType transition, float? duration)
    {
        if (currentOverlays.TryGetValue(job.Name, out var overlay))
        {
            // The element may have been left halfway by a stopped job. It is taken through
            // entering, background and exit as far as needed, then starts again with the new
            // argument.
            yield return FinishEntering(overlay);
            if (overlay.Phase == OverlayPhase.Ongoing)
                overlay.CallOnBackground();
            if (overlay.Phase is OverlayPhase.Ongoing or OverlayPhase.ExitAnimation)
            {
                overlay.CallOnExitAnimation(1);
                overlay.PutInWaiting();
            }

            overlay.Handler.SetAsLastSibling(job.Name);
        }
        else
        {
            overlay = CreateOverlay(allUIOverlays.Find(job.Name)!);
            yield return overlay.CallLoadingTask();
        }

        overlay.CallOnArgument(argument);
        yield return overlay.CallContentLoadingTask();
        // Made visible only after the content has loaded, so the old content doesn't show.
        overlay.Handler.RestoreFromWaiting(job.Name);
        shownOverlays.AddIfNotPresent(overlay);
        overlay.CallOnInitialize();
        overlay.CallOnShow();
        SendPendingMessages(overlay);

        // Unlike a plain call, a nested routine does not begin if one of the callbacks above has stopped this one.
        yield return AnimateOverlay(overlay, transition, entering: true, duration);
        // Set before the foreground callback, so a hide requested from inside it finds no running
        // job to wait for or stop.
        job.IsOver = true;
        overlay.CallOnForeground();
        // The callback may have moved the overlay on, so it takes input only if it is still
        // Ongoing.
        SetInteraction(overlay, overlay.Phase == OverlayPhase.Ongoing);
        SendPendingMessages(overlay);
    }

    private IEnumerator HideOverlayRoutine(OverlayJob job, TransitionType transition, float? duration)
    {
        // Yields a condition, which is true at once when there is no earlier job.
        yield return () => job.WaitsFor?.IsOver ?? true;
        if (currentOverlays.TryGetValue(job.Name, out var overlay))
        {
            yield return FinishEntering(overlay);
            // An overlay that is already waiting or was stopped in its exit has nothing to animate
            // and goes straight to the cleanup.
            if (overlay.Phase == OverlayPhase.Ongoing)
            {
                overlay.CallOnBackground();
                SetInteraction(overlay, false);
                yield return AnimateOverlay(overlay, transition, entering: false, duration);
            }
        }

        // Forgotten before the overlay is put away, so a show requested from that callback counts
        // as new.
        ForgetRequest(job);
        if (overlay is { IsWaiting: false })
            overlay.PutInWaiting();
    }

    private static IEnumerator FinishEntering(ActiveOverlay overlay)
    {
        if (overlay.Phase is not (OverlayPhase.Loading or OverlayPhase.ContentLoading or OverlayPhase.EnterAnimation))
            yield break;

        yield return overlay.CurrentLoad;
        // A job stopped during Loading never asked for the content, so that is done here. In the
        // later phases the load just awaited was enough.
        if (overlay.Phase == OverlayPhase.Loading)
            yield return overlay.CallContentLoadingTask();
        overlay.CallOnEnterAnimation(1);
        overlay.CallOnForeground();
    }

    private static IEnumerator AnimateOverlay(ActiveOverlay overlay, TransitionType transition, bool entering, float? duration)
    {
        if (transition == TransitionType.Default)
            transition = overlay.OverlayDescription.DefaultTransition;

        // None and Custom play nothing here. A leaving overlay still gets its exit callback with
        // the final value 1, while an entering one goes on to its foreground callback.
        if (transition is not (TransitionType.None or TransitionType.Custom))
            yield return TransitionAnimationHelper.AnimateOverlay(overlay, transition, entering, duration);
        else if (!entering)
            overlay.CallOnExitAnimation(1);
    }

    private ActiveOverlay CreateOverlay(UIOverlayDescription description)
    {
        var handler = handlers.Named<SMUIOverlayHandler>(description.OverlayHandlerIdentifier) ?? handlers.Main<SMUIOverlayHandler>()
            ?? throw new InvalidOperationException("There is no overlay handler.");
        // Registered before it is instantiated, so that the failure handler in StartJob can find
        // and free it if a later step throws.
        var overlay = currentOverlays[description.Name] = new ActiveOverlay(description, handler);
        overlay.Instantiate();
        overlay.CallOnCreation();
        SetInteraction(overlay, false);
        return overlay;
    }

    private void StartJob(OverlayJob job, IEnumerator steps)
    {
        // Listed before the routine starts, because its first step can run element code that makes
        // another request for this name.
        overlayJobs[job.Name] = job;
        job.Routine = StartRoutine(steps, failure =>
        {
            LogFailure($"The overlay '{job.Name}'", failure);
            ForgetRequest(job);
            if (currentOverlays.GetValue(job.Name) is not { IsWaiting: false } overlay)
                return;

            SetInteraction(overlay, false);
            // A loaded overlay is kept for the next show. One that never finished loading is
            // freed, and the next request creates it afresh.
            if (overlay.IsLoaded)
                overlay.PutInWaiting();
            else
                Free(overlay);
        });
        // If the job was stopped during its first step, Routine was not assigned yet and Stop
        // couldn't reach it, so it is stopped here.
        if (job.IsOver)
            job.Routine?.Stop();
    }

    private void ForgetRequest(OverlayJob job)
    {
        job.IsOver = true;
        requestedOverlays.Remove(job.Name);
        shownOverlays.RemoveAll(overlay => overlay.Name == job.Name);
    }

    private void SetInteraction(ActiveOverlay overlay, bool interactable)
    {
        settings.InteractivityBehaviour.UpdateInteractivity(overlay, interactable);
        if (settings.InteractivityBehaviour.ModifyCanvasInteractivity)
            overlay.SetInteractable(interactable);
    }

    /// <summary>
    /// Also initializes the manager, so it must come before any use of the overlay tables.
    /// </summary>
    private bool RequireOverlay(string name)
    {
        if (!Initialize())
            return false;
        if (allUIOverlays.Contains(name))
            return true;

        PlatformLog.Error($"Overlay '{name}' was not found", this);
        return false;
    }

    private OverlayJob? RunningJobOf(string name) => overlayJobs.GetValue(name) is { IsOver: false } job ? job : null;

    /// <summary>A show or a hide. It counts from before its first step, in which the element may already ask for another.</summary>
    private sealed class OverlayJob(string name, bool isHiding, OverlayJob? waitsFor)
    {
        public string Name => name;
        public bool IsHiding => isHiding;
        public OverlayJob? WaitsFor => waitsFor;
        public Routine? Routine { get; set; }
        public bool IsOver { get; set; }

        /// <summary>
        /// Follows the chain: a new show that stops a waiting hide also stops the show that hide
        /// was waiting for.
        /// </summary>
        public void Stop()
        {
            IsOver = true;
            Routine?.Stop();
            waitsFor?.Stop();
        }
    }
}
