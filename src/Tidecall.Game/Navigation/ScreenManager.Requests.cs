/*
 * Holds the calls that move the stack, show overlays, send messages, load contexts and set
 * durations. An immediate form goes straight to the worker it shares with its queued twin, such as
 * GoTo, Remove or the overlay layer, and returns the answer. An Enqueue form wraps the work in a
 * closure and returns the manager, so that calls can be chained. Where a request uses the set
 * durations, it takes them when it is made and not when its turn comes, so a later change does not
 * reach it. Requests marked isOperation may keep the queue busy until they end.
 */
namespace Tidecall.Game.Navigation;

// The immediate forms of what moves the stack are refused while a navigation or a wait runs.
public sealed partial class ScreenManager
{
    /// <summary>Goes back to the state if it is in the stack already, unless <paramref name="doNotUnwindStack"/>.</summary>
    public bool GoToState(SMScreenItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        GoToState(name, null!, transition, doNotUnwindStack);

    /// <summary>
    /// The durations are taken before GoTo is entered, so a request that GoTo refuses has taken
    /// them as well.
    /// </summary>
    public bool GoToState<T>(SMScreenItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        GoTo(new Destination(name, IsPopup: false, argument, doNotUnwindStack), transition, times.TakeForState());

    public ScreenManager EnqueueGoToState(
        SMScreenItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        EnqueueGoToState(name, null!, transition, doNotUnwindStack);

    /// <summary>
    /// Whether GoTo accepts the destination is decided at the request's turn, and its answer is
    /// dropped there. A caller who needs the answer has to use GoToState.
    /// </summary>
    public ScreenManager EnqueueGoToState<T>(
        SMScreenItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        EnqueueNavigation(durations => GoTo(new Destination(name, IsPopup: false, argument, doNotUnwindStack), transition, durations));

    /// <summary>
    /// A Destination carries an argument in every case, so a popup without one gets null.
    /// </summary>
    public bool ShowPopup(SMPopupItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        ShowPopup(name, null!, transition, doNotUnwindStack);

    /// <summary>Alone among the requests it takes no durations along: its transition runs for its own default time.</summary>
    public bool ShowPopup<T>(SMPopupItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        GoTo(new Destination(name, IsPopup: true, argument, doNotUnwindStack), transition, default);

    public ScreenManager EnqueueShowPopup(
        SMPopupItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        EnqueueShowPopup(name, null!, transition, doNotUnwindStack);

    /// <summary>
    /// Unlike ShowPopup, this form does take the durations along, through EnqueueNavigation.
    /// </summary>
    public ScreenManager EnqueueShowPopup<T>(
        SMPopupItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        EnqueueNavigation(durations => GoTo(new Destination(name, IsPopup: true, argument, doNotUnwindStack), transition, durations));

    /// <summary>
    /// The overload called here has the durations as a parameter, so that the queued form can pass
    /// on those it took earlier.
    /// </summary>
    public bool GoBack(TransitionChoice transition = default) => GoBack(transition, times.TakeForState());

    public ScreenManager EnqueueGoBack(TransitionChoice transition = default) =>
        EnqueueNavigation(durations => GoBack(transition, durations));

    /// <summary>
    /// Shares Remove with RemoveStateFromStack; isPopup says which of the two kinds the name is
    /// meant for.
    /// </summary>
    public bool HidePopup(SMPopupItemName name, TransitionChoice transition = default) =>
        Remove(name, isPopup: true, transition, times.TakeForState());

    public ScreenManager EnqueueHidePopup(SMPopupItemName name, TransitionChoice transition = default) =>
        EnqueueNavigation(durations => Remove(name, isPopup: true, transition, durations));

    public bool RemoveStateFromStack(SMScreenItemName name, TransitionChoice transition = default) =>
        Remove(name, isPopup: false, transition, times.TakeForState());

    public ScreenManager EnqueueRemoveStateFromStack(SMScreenItemName name, TransitionChoice transition = default) =>
        EnqueueNavigation(durations => Remove(name, isPopup: false, transition, durations));

    /// <summary>Creates and loads a state or popup without showing it.</summary>
    public bool PreloadItem(string name, bool doNotUnwindStack = false)
    {
        // No Proceed is needed here: either the manager is destroyed, or an operation is running
        // whose end moves the queue on.
        if (!CanChangeStateNow())
            return false;

        // A plain string does not tell the kind. A name among the popup records is taken as a
        // popup, and any other is looked up as a state.
        var isPopup = records.Popups.Contains(name);
        // An unknown name starts no operation whose end could move the queue on, so Proceed does
        // that and passes the false through.
        return records.Contains(name, isPopup)
            ? Start(name, PreloadRoutine(new Destination(name, isPopup, null, doNotUnwindStack)))
            : Proceed(false);
    }

    /// <summary>
    /// Marked as an operation, so that the requests behind it wait until the preload has ended. The
    /// answer of PreloadItem is dropped.
    /// </summary>
    public ScreenManager EnqueuePreloadItem(string name, bool doNotUnwindStack = false) =>
        Enqueue(() => PreloadItem(name, doNotUnwindStack), isOperation: true);

    public bool ShowUIOverlay(
        SMOverlayItemName<NoArgument> name, TransitionType transition = TransitionType.None, bool forceReappearance = false) =>
        ShowUIOverlay(name, null!, transition, forceReappearance);

    /// <summary>Does nothing when it is showing with an equal argument, unless <paramref name="forceReappearance"/>.</summary>
    public bool ShowUIOverlay<T>(
        SMOverlayItemName<T> name, T argument, TransitionType transition = TransitionType.None, bool forceReappearance = false)
    {
        // Taken ahead of the checks, so a request that is turned down has taken its duration too.
        var duration = times.TakeForOverlay();
        return Initialize() && overlays.Show(name, argument, transition, forceReappearance, duration);
    }

    public bool ShowUIOverlay<T>(SMOverlayItemName<T> name, T argument, bool forceReappearance) =>
        ShowUIOverlay(name, argument, TransitionType.None, forceReappearance);

    public ScreenManager EnqueueShowUIOverlay(
        SMOverlayItemName<NoArgument> name, TransitionType transition = TransitionType.None, bool forceReappearance = false) =>
        EnqueueShowUIOverlay(name, null!, transition, forceReappearance);

    /// <summary>
    /// Not an operation: the requests behind it go on without waiting for the overlay's transition.
    /// </summary>
    public ScreenManager EnqueueShowUIOverlay<T>(
        SMOverlayItemName<T> name, T argument, TransitionType transition = TransitionType.None, bool forceReappearance = false)
    {
        // Read outside the lambda, so that the closure keeps the duration that was set at this
        // call, whatever is set before its turn.
        var duration = times.TakeForOverlay();
        return Enqueue(() => overlays.Show(name, argument, transition, forceReappearance, duration));
    }

    public ScreenManager EnqueueShowUIOverlay<T>(SMOverlayItemName<T> name, T argument, bool forceReappearance) =>
        EnqueueShowUIOverlay(name, argument, TransitionType.None, forceReappearance);

    /// <summary>
    /// Without a word from the caller, an overlay that is still appearing finishes its show
    /// animation before it is hidden.
    /// </summary>
    public bool HideUIOverlay(SMOverlayItemName name, TransitionType transition = TransitionType.None) =>
        HideUIOverlay(name, waitShowAnimationToFinish: true, transition);

    public bool HideUIOverlay(SMOverlayItemName name, bool waitShowAnimationToFinish, TransitionType transition = TransitionType.None)
    {
        var duration = times.TakeForOverlay();
        return Initialize() && overlays.Hide(name, transition, waitShowAnimationToFinish, duration);
    }

    public ScreenManager EnqueueHideUIOverlay(SMOverlayItemName name, TransitionType transition = TransitionType.None) =>
        EnqueueHideUIOverlay(name, waitShowAnimationToFinish: true, transition);

    public ScreenManager EnqueueHideUIOverlay(
        SMOverlayItemName name, bool waitShowAnimationToFinish, TransitionType transition = TransitionType.None)
    {
        // Fixed at the call, as in EnqueueShowUIOverlay.
        var duration = times.TakeForOverlay();
        return Enqueue(() => overlays.Hide(name, transition, waitShowAnimationToFinish, duration));
    }

    /// <summary>Delivers now, or keeps the message until the item takes messages: at the latest when it comes to the front.</summary>
    public void SendMessageToItem(string receiverName, object messageContent, object? sender = null)
    {
        if (!Initialize())
            return;

        // The time and the name of the top item are those of the sending, and a held message keeps
        // them however late it is delivered.
        var message = new MessageDescription(messageContent, sender, Clock.Time, stack.Top?.Name);
        // A live item is tried first, then an overlay, then the message is held. A live item that
        // does not accept messages yet falls through to the later steps. A name without a record
        // is held too, because null differs from Never; a record that says Never lets the message
        // drop.
        if (stack.Live.GetValue(receiverName) is ILiveItem { AcceptsMessages: true } item)
            item.CallOnMessage(message);
        else if (overlays.Find(receiverName) is ILiveItem { AcceptsMessages: true } overlay)
            overlay.CallOnMessage(message);
        else if (records.Find(receiverName)?.ReceiverOption != MessageReceiverOption.Never)
            heldMessages.Hold(receiverName, message);
    }

    public ScreenManager EnqueueSendMessageToItem(string receiverName, object messageContent, object? sender = null)
    {
        // A fight sends many of these, and only one that has to wait needs a closure.
        if (queue.MustWait)
            return EnqueueMessage(receiverName, messageContent, sender);

        // Nothing is ahead of it in the queue, so delivering on the spot keeps the order. A
        // message that has to wait goes through this same method at its turn and gets its time and
        // top item only then.
        SendMessageToItem(receiverName, messageContent, sender);
        return this;
    }

    public ScreenManager EnqueueAction(Action? action) => Enqueue(() => action?.Invoke());

    /// <summary>When its turn comes and the condition does not hold, the action steps aside until it does.</summary>
    public ScreenManager EnqueueActionWithCondition(Action? action, ScreenCondition condition) =>
        EnqueueActionWithConditions(action, ScreenCondition.Logic.Or, condition);

    /// <summary>
    /// Null conditions drop the action without an error, and the chain goes on. Otherwise the
    /// conditions are handed over at the request's turn.
    /// </summary>
    public ScreenManager EnqueueActionWithConditions(
        Action? action, ScreenCondition.Logic logic, params IReadOnlyList<ScreenCondition>? conditions) =>
        conditions is null ? this : Enqueue(() => conditionedActions.Run(action, logic, conditions));

    /// <summary>Holds the queue for so many seconds of game time.</summary>
    public ScreenManager EnqueueWait(float waitFor) => EnqueueWaitUntil(() => true, waitFor);

    /// <summary>
    /// Being an operation, the wait holds back the requests behind it until it ends.
    /// </summary>
    public ScreenManager EnqueueWaitUntil(Func<bool> predicate, float alsoWaitForAtLeast = 0) =>
        Enqueue(() => queue.Wait(predicate, alsoWaitForAtLeast), isOperation: true);

    public bool IsContextActive(SMContextItemName name) => contexts.IsLoaded(name);

    /// <summary>
    /// Initialize comes first because it fills the records from the configuration, and a destroyed
    /// manager stops there with false.
    /// </summary>
    public bool LoadContext(SMContextItemName name, object? argument = null) =>
        Initialize() && contexts.Load(LoadedContexts.TheGame, name, argument);

    /// <summary>
    /// The answer of LoadContext is dropped, so a load that fails does not stop the chain.
    /// </summary>
    public ScreenManager EnqueueLoadContext(SMContextItemName name, object? argument = null) => Enqueue(() => LoadContext(name, argument));

    public bool DisposeContext(SMContextItemName name) => contexts.Dispose(LoadedContexts.TheGame, name);

    public ScreenManager EnqueueDisposeContext(SMContextItemName name) => Enqueue(() => DisposeContext(name));

    /// <summary>For the next request only.</summary>
    public ScreenManager SetNextAnimationDuration(float duration)
    {
        // Works at once and not in turn, so in a chain it stands before its request: in
        // SetNextAnimationDuration(0.5f).EnqueueGoBack() the 0.5 is there when EnqueueGoBack takes
        // its durations.
        times.Once = duration;
        return this;
    }

    /// <summary>"Default" durations are those of the built-in transitions. Without one, a transition runs for its own time.</summary>
    public ScreenManager SetAnimationsDurations(
        float? customAnimationsDuration,
        float? defaultAnimationsDuration,
        float? customAnimationsDurationForOverlays,
        float? defaultAnimationsDurationForOverlays) =>
        ForStates(new Durations(customAnimationsDuration, defaultAnimationsDuration))
            .ForOverlays(new Durations(customAnimationsDurationForOverlays, defaultAnimationsDurationForOverlays));

    /// <summary>
    /// One number for custom and built-in transitions, of states and overlays alike.
    /// </summary>
    public ScreenManager SetAnimationsDurations(float duration) => SetAnimationsDurations(duration, duration, duration, duration);

    /// <summary>
    /// Null means not set, which differs from 0: the transitions go back to their own time.
    /// </summary>
    public ScreenManager ResetAnimationsDurations() => SetAnimationsDurations(null, null, null, null);

    public ScreenManager SetStateAnimationsDurations(float duration) => ForStates(Durations.Both(duration));

    /// <summary>
    /// The with expression copies the pair and changes one value: Custom 1 and BuiltIn 2 become
    /// Custom 0.5 and BuiltIn 2 after a call with 0.5.
    /// </summary>
    public ScreenManager SetStateCustomAnimationsDuration(float duration) => ForStates(times.OfStates with { Custom = duration });

    public ScreenManager SetStateDefaultAnimationsDuration(float duration) => ForStates(times.OfStates with { BuiltIn = duration });

    public ScreenManager ResetStateAnimationsDurations() => ForStates(default);

    /// <summary>
    /// A BuiltIn duration set earlier stays in force.
    /// </summary>
    public ScreenManager ResetStateCustomAnimationsDuration() => ForStates(times.OfStates with { Custom = null });

    public ScreenManager ResetStateDefaultAnimationsDuration() => ForStates(times.OfStates with { BuiltIn = null });

    public ScreenManager SetOverlaysAnimationsDurations(float duration) => ForOverlays(Durations.Both(duration));

    /// <summary>
    /// Changes the overlays' pair alone; the durations of states have a pair of their own.
    /// </summary>
    public ScreenManager SetOverlaysCustomAnimationsDuration(float duration) => ForOverlays(times.OfOverlays with { Custom = duration });

    public ScreenManager SetOverlaysDefaultAnimationsDuration(float duration) => ForOverlays(times.OfOverlays with { BuiltIn = duration });

    public ScreenManager ResetOverlaysAnimationsDurations() => ForOverlays(default);

    public ScreenManager ResetOverlaysCustomAnimationsDuration() => ForOverlays(times.OfOverlays with { Custom = null });

    public ScreenManager ResetOverlaysDefaultAnimationsDuration() => ForOverlays(times.OfOverlays with { BuiltIn = null });

    private ScreenManager Enqueue(Action request, bool isOperation = false)
    {
        // On a destroyed manager the request is dropped silently. The manager is returned all the
        // same, so that a chain of calls does not break.
        if (Initialize())
            queue.Add(request, isOperation);
        return this;
    }

    private ScreenManager EnqueueNavigation(Action<Durations> request)
    {
        // Has to stay outside the lambda. Inside it, the durations would be read at the request's
        // turn, when they may already be meant for another request.
        var durations = times.TakeForState();
        return Enqueue(() => request(durations), isOperation: true);
    }

    /// <summary>
    /// A method of its own because C# creates the closure for captured parameters on entry to the
    /// method that declares the lambda. Written inside EnqueueSendMessageToItem, it would be
    /// created for messages delivered at once as well.
    /// </summary>
    private ScreenManager EnqueueMessage(string receiverName, object messageContent, object? sender) =>
        Enqueue(() => SendMessageToItem(receiverName, messageContent, sender));

    /// <summary>
    /// Returns the manager so that SetAnimationsDurations can go on with ForOverlays.
    /// </summary>
    private ScreenManager ForStates(Durations durations)
    {
        times.OfStates = durations;
        return this;
    }

    private ScreenManager ForOverlays(Durations durations)
    {
        times.OfOverlays = durations;
        return this;
    }
}
