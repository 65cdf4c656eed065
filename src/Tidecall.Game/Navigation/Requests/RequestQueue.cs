using System.Collections;

namespace Tidecall.Game.Navigation;

/// <summary>
/// Runs one operation (a navigation, a removal, a preload or a wait) at a time, while later requests wait their turn. It advances
/// when an operation ends, never by the frame.
/// </summary>
internal sealed class RequestQueue(Component owner, ConditionedActions conditionedActions)
{
    private readonly Queue<(Action Run, bool IsOperation)> requests = [];
    private Operation running;

    private enum Operation { None, Navigation, Wait }

    public bool IsNavigating => running == Operation.Navigation;

    public bool IsBusy => running != Operation.None;

    public bool IsEmpty => requests.Count == 0;

    /// <summary>Whether a request that is made now has to wait.</summary>
    public bool MustWait => IsBusy || !IsEmpty;

    public void Add(Action request, bool isOperation = false)
    {
        if (MustWait)
            requests.Enqueue((request, isOperation));
        else
            request();
    }

    /// <summary>Holds the queue until the condition holds and so many seconds have passed.</summary>
    public void Wait(Func<bool> predicate, float minimum) => Start(Operation.Wait, "A wait", WaitRoutine(predicate, minimum));

    /// <summary>Starts a navigation, which nothing else may be running beside.</summary>
    public void Navigate(string name, IEnumerator steps, Action recover)
    {
        Start(Operation.Navigation, $"The navigation of '{name}'", steps, recover);
        conditionedActions.Evaluate();
    }

    /// <summary>Lets waiting actions and requests have their turn.</summary>
    public void Proceed()
    {
        conditionedActions.Evaluate();
        if (IsBusy)
            return;

        // An action may start a navigation itself; the next operation then keeps its place.
        while (!owner.IsDestroyed && requests.TryPeek(out var next) && !(next.IsOperation && IsBusy))
        {
            Host.Guard(requests.Dequeue().Run);
            if (next.IsOperation && IsBusy)
                return;
        }
    }

    private static IEnumerator WaitRoutine(Func<bool> predicate, float minimum)
    {
        var start = Clock.Seconds(TimeBase.Scaled);
        yield return predicate;
        if (minimum - (float)(Clock.Seconds(TimeBase.Scaled) - start) is > 0 and var rest)
            yield return rest;
    }

    private void Start(Operation operation, string what, IEnumerator steps, Action? recover = null)
    {
        running = operation;
        if (owner.Object.ActiveInHierarchy)
            owner.StartRoutine(WithEnd(), Fail);
        else
            Fail(new InvalidOperationException("The screen manager is switched off."));

        IEnumerator WithEnd()
        {
            yield return steps;
            End();
        }

        void Fail(Exception failure)
        {
            owner.LogFailure(what, failure);
            if (recover is not null)
                Host.Guard(recover);
            End();
        }
    }

    private void End()
    {
        running = Operation.None;
        Proceed();
    }
}
