namespace Tidecall.Game.Navigation;

// The immediate forms are refused while a navigation or a wait runs.
public sealed partial class ScreenManager
{
    /// <summary>Goes back to the state if it is in the stack already, unless <paramref name="doNotUnwindStack"/>.</summary>
    public bool GoToState(SMScreenItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        GoToState(name, null!, transition, doNotUnwindStack);

    public bool GoToState<T>(SMScreenItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        GoTo(new Destination(name, IsPopup: false, argument, doNotUnwindStack), transition, TakeDurations());

    public ScreenManager EnqueueGoToState(
        SMScreenItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        EnqueueGoToState(name, null!, transition, doNotUnwindStack);

    public ScreenManager EnqueueGoToState<T>(
        SMScreenItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        EnqueueNavigation(durations => GoTo(new Destination(name, IsPopup: false, argument, doNotUnwindStack), transition, durations));

    public bool ShowPopup(SMPopupItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        ShowPopup(name, null!, transition, doNotUnwindStack);

    /// <summary>Alone among the requests it takes no durations along: its transition runs for its own default time.</summary>
    public bool ShowPopup<T>(SMPopupItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        GoTo(new Destination(name, IsPopup: true, argument, doNotUnwindStack), transition, default);

    public ScreenManager EnqueueShowPopup(
        SMPopupItemName<NoArgument> name, TransitionChoice transition = default, bool doNotUnwindStack = false) =>
        EnqueueShowPopup(name, null!, transition, doNotUnwindStack);

    public ScreenManager EnqueueShowPopup<T>(
        SMPopupItemName<T> name, T argument, TransitionChoice transition, bool doNotUnwindStack = false) =>
        EnqueueNavigation(durations => GoTo(new Destination(name, IsPopup: true, argument, doNotUnwindStack), transition, durations));

    public bool GoBack(TransitionChoice transition = default) => GoBack(transition, TakeDurations());

    public ScreenManager EnqueueGoBack(TransitionChoice transition = default) =>
        EnqueueNavigation(durations => GoBack(transition, durations));

    public bool HidePopup(SMPopupItemName name, TransitionChoice transition = default) =>
        Remove(name, isPopup: true, transition, TakeDurations());

    public ScreenManager EnqueueHidePopup(SMPopupItemName name, TransitionChoice transition = default) =>
        EnqueueNavigation(durations => Remove(name, isPopup: true, transition, durations));

    public bool RemoveStateFromStack(SMScreenItemName name, TransitionChoice transition = default) =>
        Remove(name, isPopup: false, transition, TakeDurations());

    public ScreenManager EnqueueRemoveStateFromStack(SMScreenItemName name, TransitionChoice transition = default) =>
        EnqueueNavigation(durations => Remove(name, isPopup: false, transition, durations));

    /// <summary>Creates and loads a state or popup without showing it.</summary>
    public bool PreloadItem(string name, bool doNotUnwindStack = false)
    {
        if (!CanChangeStateNow())
            return false;

        var isPopup = allPopups.Contains(name);
        return IsConfigured(name, isPopup)
            ? StartOperation(name, PreloadRoutine(new Destination(name, isPopup, null, doNotUnwindStack)))
            : Proceed(false);
    }

    public ScreenManager EnqueuePreloadItem(string name, bool doNotUnwindStack = false) =>
        Enqueue(() => PreloadItem(name, doNotUnwindStack), isOperation: true);

    private ScreenManager EnqueueNavigation(Action<Durations> request)
    {
        var durations = TakeDurations();
        return Enqueue(() => request(durations), isOperation: true);
    }

    private bool GoTo(Destination target, TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow() || !RequireRecord(target.Name, target.IsPopup))
            return false;

        return screenStack.Top is { } top && top.Name == target.Name && top.Description is PopupDescription == target.IsPopup
            ? Proceed(true)
            : StartOperation(target.Name, GoToRoutine(target, transition, durations));
    }

    private bool GoBack(TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow())
            return false;

        while (screenStack is [.., var below, _])
        {
            if (IsConfigured(below))
                return GoTo(new Destination(below.Name, below.Description is PopupDescription, null, false), transition, durations);
            screenStack.RemoveAt(screenStack.Count - 2);
        }

        return Proceed(false);
    }

    private bool Remove(string name, bool isPopup, TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow() || !RequireRecord(name, isPopup))
            return false;

        if (screenStack.Top?.Name == name)
        {
            GoBack(transition, durations);
            return true;
        }

        var position = screenStack.FindBelowTop(name);
        if (position >= screenStack.VisibleFrom)
            return StartOperation(name, DeactivateRoutine(position, transition, durations));

        if (position >= 0)
            screenStack.RemoveAt(position);
        return Proceed(position >= 0);
    }

    private bool RequireRecord(string name, bool isPopup)
    {
        if (IsConfigured(name, isPopup))
            return true;

        PlatformLog.Error($"{(isPopup ? "Popup" : "State")} '{name}' was not found", this);
        return Proceed(false);
    }

    private sealed record Destination(string Name, bool IsPopup, object? Argument, bool DoNotUnwindStack);
}
