/*
 * Runs each show and each hide of an overlay as a routine of its own, so that overlays of
 * different names can move at the same time. Show and Hide decide what becomes of the job still
 * running for that name, then start ShowRoutine or HideRoutine under a new Job. Both routines
 * bring a half-entered overlay to its end through FinishEntering before they go on. A hidden
 * overlay stays in live for reuse until it is freed. A hide and a failure pass through End, which
 * clears what wanted and shown hold for the name.
 */
using System.Collections;
using static Tidecall.Game.Navigation.ActiveOverlay;

namespace Tidecall.Game.Navigation;

/// <summary>
/// The overlays, which come and go beside the stack and beside each other. A request that meets an overlay in the middle of
/// another first drives it through the remaining callbacks, so that its element always sees whole sequences.
/// </summary>
internal sealed class OverlayLayer(
    Component owner,
    RecordTable<UIOverlayDescription> records,
    HandlerRegistry handlers,
    HeldMessages heldMessages,
    Action<ActiveOverlay, bool> setInteraction)
{
    /// <summary>
    /// Holds hidden overlays too, so being in here does not mean being shown.
    /// </summary>
    private readonly Dictionary<string, ActiveOverlay> live = [];
    private readonly List<ActiveOverlay> shown = [];

    // The arguments with which overlays were asked to show, until they are asked to hide.
    private readonly Dictionary<string, object?> wanted = [];
    /// <summary>
    /// The latest job of each name. Finished ones stay until replaced, so read it through
    /// RunningJobOf.
    /// </summary>
    private readonly Dictionary<string, Job> jobs = [];

    /// <summary>From the end of their loading until they are hidden, in the order in which they came.</summary>
    public IReadOnlyList<ActiveOverlay> Shown => shown;

    public ActiveOverlay? Find(string name) => live.GetValue(name);

    public bool IsShown(string name) => Find(name) is { } overlay && shown.Contains(overlay);

    /// <summary>Does nothing when it is showing with an equal argument, unless <paramref name="forceReappearance"/>.</summary>
    public bool Show(string name, object? argument, TransitionType transition, bool forceReappearance, float? duration)
    {
        if (!IsKnown(name))
            return false;

        // After Show("x", 5) a second Show("x", 5) starts nothing and still returns true. Hide
        // removes the entry, so the same call works again after it.
        if (!forceReappearance && wanted.TryGetValue(name, out var current) && Equals(current, argument))
            return true;

        RunningJobOf(name)?.Stop();
        // Set before the routine starts, so that an equal request made from its first steps is
        // already recognised as a repeat.
        wanted[name] = argument;
        var job = new Job(name, isHiding: false);
        Start(job, ShowRoutine(job, argument, transition, duration));
        return true;
    }

    public bool Hide(string name, TransitionType transition, bool waitShowAnimationToFinish, float? duration)
    {
        if (!IsKnown(name))
            return false;

        var running = RunningJobOf(name);
        if (running is { IsHiding: true })
        {
            PlatformLog.Info("Someone is already hiding this overlay by now!", owner);
            return true;
        }

        // A stopped show counts as over, so the hide begins at once and FinishEntering makes up
        // for the missing callbacks. One left running is awaited through waitsFor.
        if (!waitShowAnimationToFinish)
            running?.Stop();
        wanted.Remove(name);
        var job = new Job(name, isHiding: true, waitsFor: running);
        Start(job, HideRoutine(job, transition, duration));
        return true;
    }

    public void CallOngoing()
    {
        // Goes by index because a callback may show or hide overlays, and a foreach would throw
        // once the list had changed.
        for (var i = 0; i < shown.Count; i++)
        {
            if (shown[i].Phase == OverlayPhase.Ongoing)
                Host.Guard(shown[i], overlay => overlay.CallOngoing());
        }
    }

    /// <summary>Frees hidden overlays, the longest unused first.</summary>
    public void FreeWaiting(Func<bool> isNeeded) =>
        live.Values.Where(overlay => overlay.IsWaiting).OrderBy(overlay => overlay.LastUsedAt).ToList()
            .TakeWhile(_ => isNeeded()).ForEach(Free);

    /// <summary>False while the overlay is not hidden.</summary>
    public bool TryFree(UIOverlayDescription record)
    {
        if (Find(record.Name) is { IsWaiting: true } overlay)
            Free(overlay);
        return !live.ContainsKey(record.Name);
    }

    public void FreeAll()
    {
        live.Values.ToList().ForEach(Free);
        shown.Clear();
    }

    private IEnumerator ShowRoutine(Job job, object? argument, TransitionType transition, float? duration)
    {
        if (live.TryGetValue(job.Name, out var overlay))
        {
            yield return FinishEntering(overlay);
            // An overlay that is already up leaves before it comes back: shown with 1 and asked
            // for 2, it gets its background and exit calls, is put in waiting, and then enters
            // again with 2. No exit transition is played.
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
            overlay = Create(records.Find(job.Name)!);
            yield return overlay.CallLoadingTask();
        }

        overlay.CallOnArgument(argument);
        yield return overlay.CallContentLoadingTask();
        overlay.Handler.RestoreFromWaiting(job.Name);
        // A show that replaces another does not pass through End, so the overlay may still be
        // listed; it then keeps its place.
        shown.AddIfNotPresent(overlay);
        overlay.CallOnInitialize();
        overlay.CallOnShow();
        // Messages are delivered here and again after OnForeground, because an overlay whose
        // option is ForegroundOnly, the default, cannot take them yet.
        heldMessages.DeliverTo(overlay);

        // Unlike a plain call, a nested routine does not begin if one of the callbacks above has stopped this one.
        yield return Animate(overlay, transition, entering: true, duration);
        // Set before OnForeground, so that a request made from that callback finds no running job
        // and does not stop this routine before its last two steps.
        job.IsOver = true;
        overlay.CallOnForeground();
        // The phase is read again because OnForeground may already have asked to hide the overlay;
        // it must not become interactive then.
        setInteraction(overlay, overlay.Phase == OverlayPhase.Ongoing);
        heldMessages.DeliverTo(overlay);
    }

    private IEnumerator HideRoutine(Job job, TransitionType transition, float? duration)
    {
        // Passes at once when there is no show to wait for, or when that show was stopped.
        yield return () => job.WaitsFor?.IsOver ?? true;
        if (live.TryGetValue(job.Name, out var overlay))
        {
            yield return FinishEntering(overlay);
            if (overlay.Phase == OverlayPhase.Ongoing)
            {
                overlay.CallOnBackground();
                setInteraction(overlay, false);
                yield return Animate(overlay, transition, entering: false, duration);
            }
        }

        // Comes before PutInWaiting, so that a request made during that call already finds the
        // hide over and the name no longer wanted.
        End(job);
        if (overlay is { IsWaiting: false })
            overlay.PutInWaiting();
    }

    /// <summary>
    /// Completes an entry that was cut short. From Loading it awaits the load, loads the content
    /// and makes the last two calls; from ContentLoading it only awaits and makes the calls. In
    /// other phases than the three tested it does nothing.
    /// </summary>
    private static IEnumerator FinishEntering(ActiveOverlay overlay)
    {
        if (overlay.Phase is not (OverlayPhase.Loading or OverlayPhase.ContentLoading or OverlayPhase.EnterAnimation))
            yield break;

        yield return overlay.CurrentLoad;
        if (overlay.Phase == OverlayPhase.Loading)
            yield return overlay.CallContentLoadingTask();
        overlay.CallOnEnterAnimation(1);
        overlay.CallOnForeground();
    }

    private static IEnumerator Animate(ActiveOverlay overlay, TransitionType transition, bool entering, float? duration)
    {
        if (transition == TransitionType.Default)
            transition = overlay.OverlayDescription.DefaultTransition;

        // None and Custom play nothing here. On leaving, the exit call is then made directly; on
        // entering, ShowRoutine goes straight on to OnForeground.
        if (transition is not (TransitionType.None or TransitionType.Custom))
            yield return TransitionAnimationHelper.AnimateOverlay(overlay, transition, entering, duration);
        else if (!entering)
            overlay.CallOnExitAnimation(1);
    }

    private ActiveOverlay Create(UIOverlayDescription description)
    {
        var handler = handlers.Named<SMUIOverlayHandler>(description.OverlayHandlerIdentifier) ?? handlers.Main<SMUIOverlayHandler>()
            ?? throw new InvalidOperationException("There is no overlay handler.");
        // Entered in live before Instantiate, so that the failure handler in Start can find and
        // free an overlay whose making fails. Without a handler the throw comes earlier and leaves
        // no entry.
        var overlay = live[description.Name] = new ActiveOverlay(description, handler);
        overlay.Instantiate();
        overlay.CallOnCreation();
        setInteraction(overlay, false);
        return overlay;
    }

    private void Start(Job job, IEnumerator steps)
    {
        // Registered before the routine starts, because its first steps may run inside
        // StartRoutine and ask for this overlay again.
        jobs[job.Name] = job;
        job.Routine = owner.StartRoutine(steps, failure =>
        {
            owner.LogFailure($"The overlay '{job.Name}'", failure);
            End(job);
            // An overlay that had finished loading is kept for reuse; one that had not is freed,
            // so the next show makes a new one.
            if (Find(job.Name) is not { IsWaiting: false } overlay)
                return;

            setInteraction(overlay, false);
            if (overlay.IsLoaded)
                overlay.PutInWaiting();
            else
                Free(overlay);
        });
        // A job stopped during its first steps had no Routine to stop yet, so the stop is made up
        // for here.
        if (job.IsOver)
            job.Routine?.Stop();
    }

    /// <summary>The overlay is gone: by wish or by a failure.</summary>
    private void End(Job job)
    {
        job.IsOver = true;
        wanted.Remove(job.Name);
        shown.RemoveAll(overlay => overlay.Name == job.Name);
    }

    private void Free(ActiveOverlay overlay)
    {
        live.Remove(overlay.Name);
        overlay.Free();
    }

    private bool IsKnown(string name)
    {
        if (records.Contains(name))
            return true;

        PlatformLog.Error($"Overlay '{name}' was not found", owner);
        return false;
    }

    private Job? RunningJobOf(string name) => jobs.GetValue(name) is { IsOver: false } job ? job : null;

    /// <summary>A show or a hide. It counts from before its first step, in which the element may already ask for another.</summary>
    private sealed class Job(string name, bool isHiding, Job? waitsFor = null)
    {
        public string Name => name;
        public bool IsHiding => isHiding;
        public Job? WaitsFor => waitsFor;
        public Routine? Routine { get; set; }
        public bool IsOver { get; set; }

        /// <summary>
        /// Stops the awaited show as well: when a new show replaces a hide that waits for an older
        /// show, that older show must not go on driving the same overlay.
        /// </summary>
        public void Stop()
        {
            IsOver = true;
            Routine?.Stop();
            waitsFor?.Stop();
        }
    }
}
