/*
 * Runs navigation as step-by-step routines over a stack of entries and a dictionary of live items.
 * GoTo, GoBack and Remove check the request, then either answer at once through Proceed or hand a
 * routine to the queue through Start. GoToRoutine covers the screen, creates or rebuilds what will
 * be seen, animates, updates the stack and ends in Arrive. An entry can outlive its item, which is
 * then made again from the entry's record and argument. Recover brings the items back in line with
 * the stack after a failure.
 */
using System.Collections;
using ItemPhase = Tidecall.Game.Navigation.ActiveItem.Phase;

namespace Tidecall.Game.Navigation;

// The stack: what moves states and popups on and off the screen.
public sealed partial class ScreenManager
{
    // What a failed or interrupted routine leaves behind.
    private RunningTransition? runningTransition;
    /// <summary>
    /// Set only until the item enters stack.Live. Before that, nothing but this field leads to it,
    /// so AbandonOperation can free it.
    /// </summary>
    private ActiveItem? itemInCreation;

    // The one that was last brought to the front; its transition may still be running.
    private ActiveItem? foregroundItem;

    /// <summary>
    /// True means that the request was accepted, not that the transition is over. Asking for the
    /// item already on top also answers true, but the new argument is not delivered.
    /// </summary>
    private bool GoTo(Destination target, TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow() || !RequireRecord(target.Name, target.IsPopup))
            return false;

        return stack.Top is { } top && top.Name == target.Name && top.Description is PopupDescription == target.IsPopup
            ? Proceed(true)
            : Start(target.Name, GoToRoutine(target, transition, durations));
    }

    private bool GoBack(TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow())
            return false;

        // Looks for the nearest entry under the top that still has a record, dropping the others.
        // With [A, B, C] and no record for B, B is removed and the target is A. With fewer than
        // two entries the pattern fails and the answer is false.
        while (stack is [.., var below, _])
        {
            if (records.Contains(below))
                return GoTo(new Destination(below.Name, below.Description is PopupDescription, null, false), transition, durations);
            stack.RemoveAt(stack.Count - 2);
        }

        return Proceed(false);
    }

    private bool Remove(string name, bool isPopup, TransitionChoice transition, Durations durations)
    {
        if (!CanChangeStateNow() || !RequireRecord(name, isPopup))
            return false;

        // Three cases follow: the top entry goes by going back, a visible one below it needs a
        // transition, and a hidden one can simply be dropped from the stack.
        if (stack.Top?.Name == name)
        {
            GoBack(transition, durations);
            return true;
        }

        var position = stack.FindBelowTop(name);
        if (position >= stack.VisibleFrom)
            return Start(name, DeactivateRoutine(position, transition, durations));

        if (position >= 0)
            stack.RemoveAt(position);
        return Proceed(position >= 0);
    }

    private bool RequireRecord(string name, bool isPopup)
    {
        if (records.Contains(name, isPopup))
            return true;

        // A refused request still calls Proceed, so that it doesn't hold up the requests behind
        // it.
        PlatformLog.Error($"{(isPopup ? "Popup" : "State")} '{name}' was not found", this);
        return Proceed(false);
    }

    /// <summary>
    /// Initialize comes first because the queue is of interest only once the manager is set up. A
    /// request made during a running navigation is refused, not stored.
    /// </summary>
    private bool CanChangeStateNow() => Initialize() && !queue.IsBusy;

    private bool Start(string name, IEnumerator steps)
    {
        queue.Navigate(name, steps, Recover);
        return true;
    }

    /// <summary>Lets others have their turn, and passes a request's answer through.</summary>
    private bool Proceed(bool answer)
    {
        queue.Proceed();
        return answer;
    }

    private IEnumerator GoToRoutine(Destination target, TransitionChoice choice, Durations durations)
    {
        var description = records.Require(target.Name, target.IsPopup);
        var old = stack.TopItem;
        // The old front item loses focus and input before anything is awaited, so the player can't
        // use it while the target loads.
        if (old is { CurrentPhase: ItemPhase.Ongoing })
        {
            old.CallOnBackground(fromForeground: true);
            SetInteraction(old, false);
        }

        // A Default choice asks the target's description. If that says Default as well, the next
        // step turns it into None.
        if (choice.Type == TransitionType.Default && description.DefaultTransition != TransitionType.Default)
            choice = new TransitionChoice(description.DefaultTransition, description.DefaultCustomTransition);
        var transition = BeginTransition(choice.Type == TransitionType.Default ? TransitionType.None : choice, durations);
        yield return transition.Cover();

        // Looked up after the cover, on the stack as it is now. With [A, B, C], target A gives 0
        // and goes back, while an unknown D gives -1 and goes forward.
        var position = PositionOf(target);
        var goingForward = position < 0;
        var rebuilt = new List<ActiveItem>();
        if (!goingForward)
        {
            // Dropping entries moves the target down, so the returned position replaces the old
            // one.
            position = DropUnconfiguredUnder(position);
            // The last visible entry is the target itself, which is prepared separately below.
            yield return Rebuild(stack.VisibleAt(position).SkipLast(1), rebuilt);
        }

        var isNew = !stack.Live.ContainsKey(target.Name);
        if (isNew)
        {
            FreeOlderResources();
            yield return CreateActiveItem(description, isAnimated: transition.IsAnimated);
        }

        var item = stack.Live[target.Name];
        // Going back, the target first gets the argument it was pushed with, marked as cached, and
        // then the request's own, which is null when the call came from GoBack.
        if (!goingForward)
            yield return Prepare(item, stack[position], willStayInBackground: false);
        item.CallOnArgument(target.Argument, isCachedArgument: false, old?.Name, goingForward);
        yield return item.CallContentLoadingTask();
        ShowInFront(item, rebuilt);

        // With [A, P] and P a popup, going back to live A only removes P. A was on view the whole
        // time, so it gets no entering animation.
        var stayedVisible = !goingForward && !isNew && rebuilt.Count == 0 && old is { Description.IsOpaque: false };
        var leaving = goingForward ? stack.CoveredBy(item) : stack.UnwoundAbove(position);
        IEnumerable<ActiveItem> order = goingForward ? [.. leaving, item] : [.. stack.ItemsVisibleAt(position), .. leaving];
        // The leaving items were collected above, so the animation still gets them after this. The
        // later Unwind then finds nothing left over the target.
        if (!goingForward && transition.HidesOldStateFirst)
            Unwind(position);
        yield return transition.Animate(handlers, stayedVisible ? [] : [.. rebuilt, item], leaving, order, goingForward);

        rebuilt.ForEach(each => each.CurrentPhase = ItemPhase.Background);
        // Going forward, the entry is pushed only after the animation. If a step before this
        // fails, the stack still names the old top, and that is what Recover shows. Popups record
        // no previous state.
        if (goingForward)
            Push(new StackItem(description, target.Argument, target.IsPopup ? null : old?.Name), leaving);
        else
            Unwind(position);
        yield return Arrive(item, old, transition, goingForward);
    }

    /// <summary>
    /// Foreground callback, input, held messages and the change event come in this order, so
    /// listeners meet an item that is ready. The cover goes before or after all of them, as the
    /// transition asks.
    /// </summary>
    private IEnumerator Arrive(ActiveItem item, ActiveItem? old, RunningTransition transition, bool goingForward)
    {
        if (!transition.UncoversAfterForeground)
            yield return transition.Uncover();

        item.CallOnForeground(goingForward);
        SetInteraction(item, true);
        heldMessages.DeliverTo(item);
        // The very first item has no predecessor, so no change is announced for it.
        if (old is not null)
            OnActiveStateChanged?.Invoke(old.Name, item.Name, goingForward);

        if (transition.UncoversAfterForeground)
            yield return transition.Uncover();
    }

    /// <summary>Takes away a visible entry under the top one. The front item is not touched.</summary>
    private IEnumerator DeactivateRoutine(int position, TransitionChoice choice, Durations durations)
    {
        var transition = BeginTransition(choice, durations);
        yield return transition.Cover();

        var rebuilt = new List<ActiveItem>();
        // Only an opaque entry hides what lies below, so only its removal can bring hidden items
        // back into view.
        if (stack[position].Description.IsOpaque)
            yield return Reveal(stack.VisibleAt(position - 1), rebuilt);

        // Must be read before the removal, after which this index belongs to the entry above.
        var item = stack.LiveItemOf(stack[position]);
        stack.RemoveAt(position);
        // Two entries can share one live item, as DoNotUnwindStack allows pushing a name again. An
        // item still shown through its other entry must not leave.
        List<ActiveItem> leaving = item is null || stack.Shows(item.Name) ? [] : [item];
        var above = stack.Skip(position).Select(stack.LiveItemOf).OfType<ActiveItem>();
        if (transition.HidesOldStateFirst)
            leaving.ForEach(PutInWaiting);
        yield return transition.Animate(
            handlers, rebuilt, leaving, [.. stack.ItemsVisibleAt(position - 1), .. leaving, .. above], goingForward: false);

        rebuilt.ForEach(each => each.CurrentPhase = ItemPhase.Background);
        if (!transition.HidesOldStateFirst)
            leaving.ForEach(PutInWaiting);
        yield return transition.Uncover();
    }

    /// <summary>
    /// Creates the item ahead of time and leaves it hidden. If the stack already has an entry for
    /// it below the top, that entry's argument and content are loaded too.
    /// </summary>
    private IEnumerator PreloadRoutine(Destination target)
    {
        if (stack.Live.ContainsKey(target.Name))
            yield break;

        yield return CreateActiveItem(records.Require(target.Name, target.IsPopup));
        if (PositionOf(target) is not (>= 0 and var position))
            yield break;

        // It is still hidden, and only a waiting item is brought back when what covers it goes.
        var item = stack.Live[target.Name];
        yield return Prepare(item, stack[position], willStayInBackground: true);
        item.CurrentPhase = ItemPhase.Waiting;
    }

    /// <summary>After a failure: shows exactly what the stack says, and gives its top item the input back.</summary>
    private void Recover()
    {
        AbandonOperation();
        // Walks a copy, because the calls below run item callbacks, which might add to Live and
        // break a direct loop.
        foreach (var item in stack.Live.Values.ToList())
        {
            item.ResetPose();
            if (!stack.Shows(item.Name))
            {
                if (!item.IsWaiting)
                    Host.Guard(item, PutInWaiting);
            }
            else if (item.CurrentPhase is not (ItemPhase.Ongoing or ItemPhase.Background) || item == stack.TopItem)
            {
                // Reached by shown items stuck in the middle of a phase, and by the top item in
                // any phase. Reinstate leaves an Ongoing one alone.
                Host.Guard(item, Reinstate);
            }
        }

        foregroundItem = stack.TopItem;
        if (foregroundItem is not null)
            SetInteraction(foregroundItem, true);
    }

    private void Reinstate(ActiveItem item)
    {
        if (item.CurrentPhase == ItemPhase.Ongoing)
            return;

        // The phase is set by hand, since the interrupted routine may have stopped anywhere in the
        // sequence.
        item.CurrentPhase = ItemPhase.Background;
        RestoreFromWaiting(item);
        if (item == stack.TopItem)
            item.CallOnForeground(goingForward: false);
    }

    private void AbandonOperation()
    {
        if (runningTransition is not null)
            Host.Guard(runningTransition.EndCover);
        itemInCreation?.Free();
        (runningTransition, itemInCreation) = (null, null);
    }

    /// <summary>
    /// Stored before the cover begins, so that a failure during it can still be cleaned up.
    /// </summary>
    private RunningTransition BeginTransition(TransitionChoice choice, Durations durations) =>
        runningTransition = choice.CustomName is { } name
            ? customTransitions.Start(name, durations, settings.CustomTransitions)
            : new RunningTransition(choice.Type, durations);

    private IEnumerator CreateActiveItem(StackItemDescription description, bool isAnimated = false)
    {
        var item = itemInCreation = description is PopupDescription popup
            ? new ActivePopupState(popup)
            : new ActiveScreenState((ScreenStateDescription)description);
        item.Instantiate(handlers);
        item.CallOnCreation();
        yield return item.CallLoadingTask();

        // Making a screen and filling it are a frame's work each. Without a transition it is there at once.
        if (isAnimated)
            yield return null;
        // Rebuild and Reveal count on a new item being in Waiting: they bring back only items in
        // that phase.
        item.CurrentPhase = ItemPhase.Waiting;
        stack.Live[item.Name] = item;
        // From here stack.Live owns the item, and AbandonOperation must no longer free it.
        itemInCreation = null;
    }

    /// <summary>Replays the argument with which the entry was pushed.</summary>
    private IEnumerator Prepare(ActiveItem item, StackItem entry, bool willStayInBackground)
    {
        item.CallOnArgument(entry.Argument, isCachedArgument: true, entry.PreviousState, goingForward: true);
        // Only background items load their content here. The front item gets one more argument
        // first, and GoToRoutine loads its content after that.
        if (willStayInBackground)
        {
            yield return item.CallContentLoadingTask();
            item.CallOnBackground(fromForeground: false);
        }

        SetInteraction(item, false);
        heldMessages.DeliverTo(item);
    }

    /// <summary>Makes the hidden ones of these entries ready to be seen again under a popup or a transparent state.</summary>
    private IEnumerator Rebuild(IEnumerable<StackItem> entries, List<ActiveItem> rebuilt)
    {
        foreach (var entry in entries)
        {
            if (stack.LiveItemOf(entry) is null)
                yield return CreateActiveItem(entry.Description);
            // Items already on view are skipped and keep their state.
            if (stack.LiveItemOf(entry) is not { IsWaiting: true } item)
                continue;

            yield return Prepare(item, entry, willStayInBackground: true);
            rebuilt.Add(item);
        }
    }

    /// <summary>Brings back what an opaque state hid. Only items that have to be made anew get their argument again.</summary>
    private IEnumerator Reveal(List<StackItem> entries, List<ActiveItem> rebuilt)
    {
        foreach (var entry in entries)
        {
            if (stack.LiveItemOf(entry) is not { } item)
            {
                yield return Rebuild([entry], rebuilt);
                // A missing item is created in Waiting, so Rebuild has added exactly one and it is
                // the last in the list.
                RestoreFromWaiting(rebuilt[^1]);
            }
            else if (item.IsWaiting)
            {
                RestoreFromWaiting(item);
                item.CallOnBackground(fromForeground: false);
                SetInteraction(item, false);
                rebuilt.Add(item);
            }
        }
    }

    private void ShowInFront(ActiveItem item, List<ActiveItem> rebuilt)
    {
        // The front item goes first, then the ones rebuilt beneath it in stack order.
        foreach (var shown in rebuilt.Prepend(item))
        {
            RestoreFromWaiting(shown);
            shown.CurrentPhase = ItemPhase.Background;
            shown.CallOnInitialize();
            shown.CallOnShow();
        }

        heldMessages.DeliverTo(item);
        // Set before the conditioned actions are evaluated, so they already find the new item in
        // front.
        foregroundItem = item;
        SetInteraction(item, false);
        conditionedActions.Evaluate();
    }

    private void Push(StackItem entry, List<ActiveItem> covered)
    {
        // Called through Enumerable because List has its own Reverse, which would turn the
        // caller's list around in place. The topmost covered item is put away first.
        Enumerable.Reverse(covered).ForEach(PutInWaiting);
        stack.Add(entry);
    }

    private void Unwind(int position)
    {
        // Taken before entries go, because an item above may also be seen through an entry that
        // stays. For position 0 in [A, B, C], C goes first, then B, and A is left.
        var staying = stack.ItemsVisibleAt(position);
        while (stack.Count > position + 1)
        {
            if (stack.TopItem is { IsWaiting: false } item && !staying.Contains(item))
                PutInWaiting(item);
            stack.RemoveAt(stack.Count - 1);
        }
    }

    private void PutInWaiting(ActiveItem item)
    {
        // Hiding the item and disposing its contexts must happen even when its own callback
        // throws. The exception still reaches the caller.
        try
        {
            item.CallOnWaiting();
        }
        finally
        {
            item.Handlers.ForEach(handler => handler.PutInWaiting(item.Name));
            ContextsOf(item).ForEach(context => contexts.Dispose(item.Name, context));
        }
    }

    private void RestoreFromWaiting(ActiveItem item)
    {
        item.Handlers.ForEach(handler => handler.RestoreFromWaiting(item.Name));
        ContextsOf(item).ForEach(context => contexts.Load(item.Name, context));
    }

    private void SetInteraction(ActiveItem item, bool interactable)
    {
        settings.InteractivityBehaviour.UpdateInteractivity(item, interactable);
        // Switching on is done whatever the setting says, while switching off needs
        // ModifyCanvasInteractivity. An item can thus not stay disabled after the setting changes.
        if (interactable || settings.InteractivityBehaviour.ModifyCanvasInteractivity)
            item.SetInteractable(interactable);
    }

    private void SetInteraction(ActiveOverlay overlay, bool interactable)
    {
        settings.InteractivityBehaviour.UpdateInteractivity(overlay, interactable);
        if (settings.InteractivityBehaviour.ModifyCanvasInteractivity)
            overlay.SetInteractable(interactable);
    }

    /// <summary>Forgets the entries that would be seen under this one but have lost their record; returns its new position.</summary>
    private int DropUnconfiguredUnder(int position)
    {
        // Goes down as long as the entries let something through. With [A, X, P, Q], P transparent
        // at 2 and X without a record, X is removed and P's new position is 1.
        for (var i = position; i > 0 && !stack[i].Description.IsOpaque; i--)
        {
            while (i > 0 && !records.Contains(stack[i - 1]))
            {
                stack.RemoveAt(--i);
                position--;
            }
        }

        return position;
    }

    /// <summary>The entry to go back to, or -1 for going forward.</summary>
    private int PositionOf(Destination target) => target.DoNotUnwindStack ? -1 : stack.FindBelowTop(target.Name);

    /// <summary>
    /// Popups use no contexts and get an empty array, so callers need no null check.
    /// </summary>
    private static string[] ContextsOf(ActiveItem item) => (item as ActiveScreenState)?.StateDescription.UsesContexts ?? [];

    /// <summary>
    /// DoNotUnwindStack forces a forward push even when the name is already in the stack.
    /// </summary>
    private sealed record Destination(string Name, bool IsPopup, object? Argument, bool DoNotUnwindStack);
}
