/*
 * Runs queued requests in their order, one operation at a time. Enqueue runs a request at once
 * when nothing is running or queued, and keeps it otherwise. An operation sets isNavigating or
 * isWaiting and goes through Run, which calls EndOperation after success and failure alike. That
 * clears both flags, and Proceed then tries the conditioned actions and after them the queue. An
 * action whose conditions do not hold at its turn moves to conditionedActions and no longer holds
 * up those behind it.
 */
using System.Collections;
using ConditionType = Tidecall.Game.Navigation.ScreenCondition.ConditionType;

namespace Tidecall.Game.Navigation;

// One operation (a navigation, a removal, a preload or a wait) runs at a time. The queue advances when one ends, never by the frame.
public sealed partial class ScreenManager
{
    private readonly Queue<(Action Run, bool IsOperation)> queuedRequests = [];
    private readonly List<ConditionedAction> conditionedActions = [];
    private bool isNavigating;
    private bool isWaiting;

    private bool IsBusy => isNavigating || isWaiting;

    /// <summary>
    /// The count matters while the queue is being emptied: what an action enqueues then goes behind
    /// the requests still queued, not ahead of them.
    /// </summary>
    private bool MustQueue => IsBusy || queuedRequests.Count > 0;

    public ScreenManager EnqueueAction(Action? action) => Enqueue(() => action?.Invoke());

    /// <summary>When its turn comes and the condition does not hold, the action steps aside until it does.</summary>
    public ScreenManager EnqueueActionWithCondition(Action? action, ScreenCondition condition) =>
        EnqueueActionWithConditions(action, ScreenCondition.Logic.Or, condition);

    public ScreenManager EnqueueActionWithConditions(
        Action? action, ScreenCondition.Logic logic, params IReadOnlyList<ScreenCondition>? conditions)
    {
        // Null conditions drop the action, while an empty list lets it run at its turn. The
        // conditions are first checked at that turn, not at this call.
        return conditions is null ? this : Enqueue(() =>
        {
            var conditioned = new ConditionedAction(action, logic, conditions);
            if (IsDue(conditioned))
                action?.Invoke();
            else
                conditionedActions.Add(conditioned);
        });
    }

    /// <summary>Holds the queue for so many seconds of game time.</summary>
    public ScreenManager EnqueueWait(float waitFor) => EnqueueWaitUntil(() => true, waitFor);

    public ScreenManager EnqueueWaitUntil(Func<bool> predicate, float alsoWaitForAtLeast = 0) => Enqueue(
        () =>
        {
            isWaiting = true;
            Run(WaitRoutine(predicate, alsoWaitForAtLeast), failure => LogFailure("A wait", failure));
        },
        isOperation: true);

    private static IEnumerator WaitRoutine(Func<bool> predicate, float minimum)
    {
        var start = Clock.Seconds(TimeBase.Scaled);
        yield return predicate;
        // With a minimum of 2 and a predicate that came true after 0.5 seconds, rest is 1.5. After
        // 3 seconds the difference is -1 and the wait is over.
        if (minimum - (float)(Clock.Seconds(TimeBase.Scaled) - start) is > 0 and var rest)
            yield return rest;
    }

    private ScreenManager Enqueue(Action request, bool isOperation = false)
    {
        if (!Initialize())
            return this;

        if (MustQueue)
            queuedRequests.Enqueue((request, isOperation));
        else
            request();
        return this;
    }

    /// <summary>
    /// Queued requests are left out of the check, because a queued operation that makes it must
    /// pass while others still stand behind it.
    /// </summary>
    private bool CanChangeStateNow() => Initialize() && !IsBusy;

    private bool StartOperation(string name, IEnumerator steps)
    {
        // Set before Run, which may fail at once: its EndOperation then clears the flag, whereas a
        // flag set afterwards would block the queue for good. The answer is true even in that
        // case.
        isNavigating = true;
        Run(steps, failure =>
        {
            LogFailure($"The navigation of '{name}'", failure);
            Recover();
        });
        EvaluateConditionedActions();
        return true;
    }

    private void Run(IEnumerator steps, Action<Exception> onFailure)
    {
        IEnumerator WithEnd()
        {
            yield return steps;
            EndOperation();
        }

        if (!Object.ActiveInHierarchy)
            Fail(new InvalidOperationException("The screen manager is switched off."));
        else
            StartRoutine(WithEnd(), Fail);

        void Fail(Exception failure)
        {
            // The failure is handled before the flags are cleared, so that no queued operation
            // starts in the middle of it.
            Host.Guard(failure, onFailure);
            EndOperation();
        }
    }

    private void EndOperation()
    {
        // Cleared before Proceed, since EvaluateQueuedRequests returns at once while the manager
        // is busy.
        isNavigating = isWaiting = false;
        Proceed(true);
    }

    /// <summary>Lets waiting actions and queued requests have their turn, and passes a request's answer through.</summary>
    private bool Proceed(bool answer)
    {
        EvaluateConditionedActions();
        EvaluateQueuedRequests();
        return answer;
    }

    private void EvaluateQueuedRequests()
    {
        if (IsBusy)
            return;

        // An action may start a navigation itself; the next operation then keeps its place.
        while (!IsDestroyed && queuedRequests.TryPeek(out var next) && !(next.IsOperation && IsBusy))
        {
            // Dequeued before it runs, so a request does not count itself as queued. Take an
            // action A that starts a navigation, an action B and an operation C: A and B run, and
            // C stays at the head until the navigation ends. An operation that starts nothing
            // leaves IsBusy false, and the loop goes on.
            Host.Guard(queuedRequests.Dequeue().Run);
            if (next.IsOperation && IsBusy)
                return;
        }
    }

    private void EvaluateConditionedActions()
    {
        // The last added comes first. The loop goes over a copy, because an action may change the
        // list. Each entry is removed before it runs, and Remove answers false if a nested
        // evaluation has taken it already, so it runs once.
        foreach (var waiting in Enumerable.Reverse(conditionedActions).ToList())
        {
            if (IsDue(waiting) && conditionedActions.Remove(waiting) && waiting.ToDo is { } action)
                Host.Guard(action);
        }
    }

    /// <summary>
    /// Any is false for an empty list and All is true. An empty list is therefore sent to All even
    /// under Or, or its action would wait for ever.
    /// </summary>
    private bool IsDue(ConditionedAction action) => action.Logic == ScreenCondition.Logic.And || action.Conditions.Count == 0
        ? action.Conditions.All(Holds)
        : action.Conditions.Any(Holds);

    private bool Holds(ScreenCondition condition) => condition.Negate ^ condition.CondType switch
    {
        ConditionType.IsInState => foregroundItem is ActiveScreenState && foregroundItem.Name == condition.Argument,
        ConditionType.IsShowingPopup => foregroundItem is ActivePopupState && foregroundItem.Name == condition.Argument,
        ConditionType.ItemIsInStack => screenStack.Exists(entry => entry.Name == condition.Argument),
        ConditionType.ItemIsVisible => screenStack.Shows(condition.Argument),
        ConditionType.IsTransitioning => isNavigating,
        ConditionType.QueueIsEmpty => queuedRequests.Count == 0,
        _ => false,
    };

    private void LogFailure(string what, Exception failure)
    {
        if (failure is not OperationCanceledException)
            PlatformLog.Error($"SM:: {what} failed: {failure}", this);
    }

    private sealed class ConditionedAction(Action? toDo, ScreenCondition.Logic logic, IReadOnlyList<ScreenCondition> conditions)
    {
        public Action? ToDo => toDo;
        public ScreenCondition.Logic Logic => logic;
        public IReadOnlyList<ScreenCondition> Conditions => conditions;
    }
}
