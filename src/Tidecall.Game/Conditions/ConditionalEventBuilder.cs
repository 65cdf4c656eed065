/*
 * Collects parts through chained Add calls and joins them in Build into one
 * GenericConditionalEvent, whose action awaits the steps in the order they were added. After
 * Dispose, adding and building throw, while an event already built keeps its steps.
 */
namespace Tidecall.Game.Conditions;

/// <summary>Builds an event that fires on any of its triggers, needs all its prerequisites and runs its actions in turn.</summary>
public sealed class ConditionalEventBuilder : IDisposable
{
    private readonly List<IPrerequisite> prerequisites = [];
    private readonly List<IConditionalTrigger> triggers = [];
    private readonly List<Func<CancellationToken, Task>> actions = [];
    private string? id;
    private bool disposed;

    public ConditionalEventBuilder AddPrerequisite(IPrerequisite prerequisite) => Add(prerequisites, prerequisite);

    public ConditionalEventBuilder AddTrigger(IConditionalTrigger trigger) => Add(triggers, trigger);

    public ConditionalEventBuilder AddAction(Func<CancellationToken, Task> action) => Add(actions, action);

    public ConditionalEventBuilder SetId(string? value)
    {
        id = value;
        return this;
    }

    public GenericConditionalEvent Build()
    {
        ThrowIfDisposed();
        // A copy, since Dispose clears the list while a built event may still have to run its
        // steps.
        var steps = actions.ToArray();
        return new GenericConditionalEvent(new WhenAllPrerequisites(prerequisites), new WhenAnyTrigger(triggers), RunInTurn, id);

        async Task RunInTurn(CancellationToken token)
        {
            foreach (var step in steps)
            {
                // Stops between two steps even if the finished one ignored the token.
                token.ThrowIfCancellationRequested();
                await step(token);
            }
        }
    }

    public void Dispose()
    {
        disposed = true;
        // The prerequisites are left in place, because a built event reads them from the builder's
        // own list.
        actions.Clear();
    }

    private ConditionalEventBuilder Add<T>(List<T> list, T item)
    {
        ThrowIfDisposed();
        list.Add(item);
        return this;
    }

    private void ThrowIfDisposed()
    {
        if (disposed)
            throw new ObjectDisposedException(nameof(ConditionalEventBuilder));
    }
}
