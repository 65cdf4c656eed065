using System.Collections;
using ItemPhase = Tidecall.Game.Navigation.ActiveItem.Phase;

namespace Tidecall.Game.Navigation;

// The routines that move states and popups on and off the screen.
public sealed partial class ScreenManager
{
    // What a failed or interrupted routine leaves behind.
    private RunningTransition? runningTransition;
    private ActiveItem? itemInCreation;

    private IEnumerator GoToRoutine(Destination target, TransitionChoice choice, Durations durations)
    {
        var description = RecordOf(target.Name, target.IsPopup);
        var old = LiveItemOf(screenStack.Top);
        if (old is { CurrentPhase: ItemPhase.Ongoing })
        {
            old.CallOnBackground(fromForeground: true);
            SetInteraction(old, false);
        }

        if (choice.Type == TransitionType.Default && description.DefaultTransition != TransitionType.Default)
            choice = new TransitionChoice(description.DefaultTransition, description.DefaultCustomTransition);
        var transition = BeginTransition(choice.Type == TransitionType.Default ? TransitionType.None : choice, durations);
        yield return transition.Cover();

        var position = PositionOf(target);
        var goingForward = position < 0;
        var rebuilt = new List<ActiveItem>();
        if (!goingForward)
        {
            position = DropUnconfiguredUnder(position);
            yield return Rebuild(screenStack.VisibleAt(position).SkipLast(1), rebuilt);
        }

        var isNew = !currentActiveItems.ContainsKey(target.Name);
        if (isNew)
        {
            FreeOlderResources();
            yield return CreateActiveItem(description, isAnimated: transition.IsAnimated);
        }

        var item = currentActiveItems[target.Name];
        if (!goingForward)
            yield return Prepare(item, screenStack[position], willStayInBackground: false);
        item.CallOnArgument(target.Argument, isCachedArgument: false, old?.Name, goingForward);
        yield return item.CallContentLoadingTask();
        ShowInFront(item, rebuilt);

        var stayedVisible = !goingForward && !isNew && rebuilt.Count == 0 && old is { Description.IsOpaque: false };
        var leaving = goingForward ? CoveredBy(item) : UnwoundAbove(position);
        if (!goingForward && transition.HidesOldStateFirst)
            Unwind(position);
        yield return transition.Animate(handlers, stayedVisible ? [] : [.. rebuilt, item], leaving, goingForward);

        rebuilt.ForEach(each => each.CurrentPhase = ItemPhase.Background);
        if (goingForward)
            Push(new StackItem(description, target.Argument, target.IsPopup ? null : old?.Name), leaving);
        else
            Unwind(position);
        yield return Arrive(item, old, transition, goingForward);
    }

    private IEnumerator Arrive(ActiveItem item, ActiveItem? old, RunningTransition transition, bool goingForward)
    {
        if (!transition.UncoversAfterForeground)
            yield return transition.Uncover();

        item.CallOnForeground(goingForward);
        SetInteraction(item, true);
        SendPendingMessages(item);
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
        if (screenStack[position].Description.IsOpaque)
            yield return Reveal(screenStack.VisibleAt(position - 1), rebuilt);

        var item = LiveItemOf(screenStack[position]);
        screenStack.RemoveAt(position);
        List<ActiveItem> leaving = item is null || screenStack.Shows(item.Name) ? [] : [item];
        if (transition.HidesOldStateFirst)
            leaving.ForEach(PutInWaiting);
        yield return transition.Animate(handlers, rebuilt, leaving, goingForward: false);

        rebuilt.ForEach(each => each.CurrentPhase = ItemPhase.Background);
        if (!transition.HidesOldStateFirst)
            leaving.ForEach(PutInWaiting);
        yield return transition.Uncover();
    }

    private IEnumerator PreloadRoutine(Destination target)
    {
        if (currentActiveItems.ContainsKey(target.Name))
            yield break;

        yield return CreateActiveItem(RecordOf(target.Name, target.IsPopup));
        if (PositionOf(target) is not (>= 0 and var position))
            yield break;

        // It is still hidden, and only a waiting item is brought back when what covers it goes.
        var item = currentActiveItems[target.Name];
        yield return Prepare(item, screenStack[position], willStayInBackground: true);
        item.CurrentPhase = ItemPhase.Waiting;
    }

    /// <summary>After a failure: shows exactly what the stack says, and gives its top item the input back.</summary>
    private void Recover()
    {
        AbandonOperation();
        foreach (var item in currentActiveItems.Values.ToList())
        {
            item.ResetPose();
            if (!screenStack.Shows(item.Name))
            {
                if (!item.IsWaiting)
                    Host.Guard(item, PutInWaiting);
            }
            else if (item.CurrentPhase is not (ItemPhase.Ongoing or ItemPhase.Background) || item == LiveItemOf(screenStack.Top))
            {
                Host.Guard(item, Reinstate);
            }
        }

        foregroundItem = LiveItemOf(screenStack.Top);
        if (foregroundItem is not null)
            SetInteraction(foregroundItem, true);
    }

    private void Reinstate(ActiveItem item)
    {
        if (item.CurrentPhase == ItemPhase.Ongoing)
            return;

        item.CurrentPhase = ItemPhase.Background;
        RestoreFromWaiting(item);
        if (item == LiveItemOf(screenStack.Top))
            item.CallOnForeground(goingForward: false);
    }

    private void AbandonOperation()
    {
        if (runningTransition is not null)
            Host.Guard(runningTransition.EndCover);
        itemInCreation?.Free();
        (runningTransition, itemInCreation) = (null, null);
    }

    private RunningTransition BeginTransition(TransitionChoice choice, Durations durations)
    {
        if (choice.CustomName is not { } name)
            return runningTransition = new RunningTransition(choice.Type, durations);

        ISMFullScreenTransition? cover = null;
        var record = allTransitions.Find(name);
        if (record is null)
        {
            cover = settings.CustomTransitions.GetValue(name)?.Invoke()
                ?? throw new KeyNotFoundException($"Could not find a custom transition with name '{name}'");
            cover.OnCreation(name);
        }
        else if (record.FullScreenTransitionTemplate is { } template && fullScreenContainer.Exists())
        {
            cover = fullScreenContainer.Show(template);
            cover.DefaultDuration = record.DefaultDuration;
        }

        return runningTransition = new RunningTransition(TransitionType.Custom, durations, record, cover);
    }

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
        item.CurrentPhase = ItemPhase.Waiting;
        currentActiveItems[item.Name] = item;
        itemInCreation = null;
    }

    /// <summary>Replays the argument with which the entry was pushed.</summary>
    private IEnumerator Prepare(ActiveItem item, StackItem entry, bool willStayInBackground)
    {
        item.CallOnArgument(entry.Argument, isCachedArgument: true, entry.PreviousState, goingForward: true);
        if (willStayInBackground)
        {
            yield return item.CallContentLoadingTask();
            item.CallOnBackground(fromForeground: false);
        }

        SetInteraction(item, false);
        SendPendingMessages(item);
    }

    /// <summary>Makes the hidden ones of these entries ready to be seen again under a popup or a transparent state.</summary>
    private IEnumerator Rebuild(IEnumerable<StackItem> entries, List<ActiveItem> rebuilt)
    {
        foreach (var entry in entries)
        {
            if (LiveItemOf(entry) is null)
                yield return CreateActiveItem(entry.Description);
            if (LiveItemOf(entry) is not { IsWaiting: true } item)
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
            if (LiveItemOf(entry) is not { } item)
            {
                yield return Rebuild([entry], rebuilt);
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
        foreach (var shown in rebuilt.Prepend(item))
        {
            RestoreFromWaiting(shown);
            shown.CurrentPhase = ItemPhase.Background;
            shown.CallOnInitialize();
            shown.CallOnShow();
        }

        SendPendingMessages(item);
        foregroundItem = item;
        SetInteraction(item, false);
        EvaluateConditionedActions();
    }

    private void Push(StackItem entry, List<ActiveItem> covered)
    {
        Enumerable.Reverse(covered).ForEach(PutInWaiting);
        screenStack.Add(entry);
    }

    private void Unwind(int position)
    {
        var staying = LiveItemsOf(screenStack.VisibleAt(position));
        while (screenStack.Count > position + 1)
        {
            if (LiveItemOf(screenStack.Top) is { IsWaiting: false } item && !staying.Contains(item))
                PutInWaiting(item);
            screenStack.RemoveAt(screenStack.Count - 1);
        }
    }

    private void PutInWaiting(ActiveItem item)
    {
        try
        {
            item.CallOnWaiting();
        }
        finally
        {
            item.Handlers.ForEach(handler => handler.PutInWaiting(item.Name));
            ContextsOf(item).ForEach(context => DisposeContextFor(item.Name, context));
        }
    }

    private void RestoreFromWaiting(ActiveItem item)
    {
        item.Handlers.ForEach(handler => handler.RestoreFromWaiting(item.Name));
        ContextsOf(item).ForEach(context => LoadContextFor(item.Name, context));
    }

    private void SetInteraction(ActiveItem item, bool interactable)
    {
        settings.InteractivityBehaviour.UpdateInteractivity(item, interactable);
        if (interactable || settings.InteractivityBehaviour.ModifyCanvasInteractivity)
            item.SetInteractable(interactable);
    }

    /// <summary>Forgets the entries that would be seen under this one but have lost their record; returns its new position.</summary>
    private int DropUnconfiguredUnder(int position)
    {
        for (var i = position; i > 0 && !screenStack[i].Description.IsOpaque; i--)
        {
            while (i > 0 && !IsConfigured(screenStack[i - 1]))
            {
                screenStack.RemoveAt(--i);
                position--;
            }
        }

        return position;
    }

    /// <summary>The entry to go back to, or -1 for going forward.</summary>
    private int PositionOf(Destination target) => target.DoNotUnwindStack ? -1 : screenStack.FindBelowTop(target.Name);

    // One live item may stand in several entries; it never leaves in favour of itself.
    private List<ActiveItem> CoveredBy(ActiveItem item) =>
        item.Description.IsOpaque ? LiveItemsOf(screenStack.VisibleAt(screenStack.Count - 1)).FindAll(other => other != item) : [];

    private List<ActiveItem> UnwoundAbove(int position)
    {
        var staying = LiveItemsOf(screenStack.VisibleAt(position));
        return LiveItemsOf(screenStack.Skip(position + 1)).FindAll(item => !item.IsWaiting && !staying.Contains(item));
    }

    private List<ActiveItem> LiveItemsOf(IEnumerable<StackItem> entries) => [.. entries.Select(LiveItemOf).OfType<ActiveItem>().Distinct()];

    private ActiveItem? LiveItemOf(StackItem? entry) => entry is null ? null : currentActiveItems.GetValue(entry.Name);

    private static string[] ContextsOf(ActiveItem item) => (item as ActiveScreenState)?.StateDescription.UsesContexts ?? [];
}
