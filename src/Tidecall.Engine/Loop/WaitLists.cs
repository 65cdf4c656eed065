namespace Tidecall.Engine;

/// <summary>The pending waits of every phase, in the order in which they began.</summary>
internal sealed class WaitLists
{
    private readonly List<Waiter>[] lists = [.. Enum.GetValues<Phase>().Select(_ => new List<Waiter>())];

    public int Count => lists.Sum(list => list.Count(waiter => !waiter.Task.IsCompleted));

    public Task Add(Phase phase, Waiter waiter, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        waiter.EndWith(token);
        lists[(int)phase].Add(waiter);
        return waiter.Task;
    }

    public void Run(Phase phase)
    {
        // Waits that begin during this pass land behind `count` and belong to the next one.
        var list = lists[(int)phase];
        int count = list.Count, kept = 0;
        for (var i = 0; i < count; i++)
        {
            var waiter = list[i];
            waiter.Poll();
            if (!waiter.Task.IsCompleted)
                list[kept++] = waiter;
        }

        list.RemoveRange(kept, count - kept);
    }
}

/// <summary>One pending wait. Each kind carries what it waits for in itself, so that the common ones need no closure.</summary>
internal abstract class Waiter : TaskCompletionSource
{
    private CancellationTokenRegistration registration;

    public void EndWith(CancellationToken token) =>
        registration = token.UnsafeRegister((waiter, cancelled) => ((Waiter)waiter!).TrySetCanceled(cancelled), this);

    public void Poll()
    {
        try
        {
            if (Task.IsCompleted || !IsOver())
                return;
            registration.Unregister();
            TrySetResult();
        }
        catch (Exception failure)
        {
            registration.Unregister();
            TrySetException(failure);
        }
    }

    protected abstract bool IsOver();

    public sealed class ForCondition(Func<bool> condition, bool wanted) : Waiter
    {
        protected override bool IsOver() => condition() == wanted;
    }

    public sealed class ForTime(int frame, double seconds, TimeBase timeBase) : Waiter
    {
        protected override bool IsOver() => Clock.Frame >= frame && Clock.Seconds(timeBase) >= seconds;
    }
}
