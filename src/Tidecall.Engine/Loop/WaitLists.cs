namespace Tidecall.Engine;

/// <summary>The pending waits of every phase, in the order in which they began.</summary>
internal sealed class WaitLists
{
    private readonly List<Waiter>[] lists = [.. Enum.GetValues<Phase>().Select(_ => new List<Waiter>())];

    public int Count => lists.Sum(list => list.Count(waiter => !waiter.Task.IsCompleted));

    public Task Add(Phase phase, Func<bool> isOver, CancellationToken token)
    {
        if (token.IsCancellationRequested)
            return Task.FromCanceled(token);
        var waiter = new Waiter(isOver, token);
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

    private sealed class Waiter : TaskCompletionSource
    {
        private readonly Func<bool> isOver;
        private readonly CancellationTokenRegistration registration;

        public Waiter(Func<bool> isOver, CancellationToken token)
        {
            this.isOver = isOver;
            registration = token.UnsafeRegister((waiter, cancelled) => ((Waiter)waiter!).TrySetCanceled(cancelled), this);
        }

        public void Poll()
        {
            try
            {
                if (Task.IsCompleted || !isOver())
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
    }
}
