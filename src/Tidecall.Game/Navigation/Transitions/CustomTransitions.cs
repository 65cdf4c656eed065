/*
 * Resolves a name to a RunningTransition. A record of that name goes first, and the cover it may
 * name is shown by the container that Subscribe has kept; without a container the record runs
 * uncovered. Only when there is no record must the caller's factories supply the cover.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Starts transitions by their names: those of the records, and those that the game makes itself.</summary>
internal sealed class CustomTransitions(RecordTable<SMTransitionAnimation> records)
{
    private SMFullScreenContainer? container;

    /// <summary>
    /// The first container stays for as long as it exists; a newcomer is taken only when none is
    /// left.
    /// </summary>
    public void Subscribe(SMFullScreenContainer newcomer) => container = container.Exists() ? container : newcomer;

    public RunningTransition Start(string name, Durations durations, Dictionary<string, Func<ISMFullScreenTransition>> factories)
    {
        ISMFullScreenTransition? cover = null;
        var record = records.Find(name);
        if (record is null)
        {
            cover = factories.GetValue(name)?.Invoke()
                ?? throw new KeyNotFoundException($"Could not find a custom transition with name '{name}'");
            cover.OnCreation(name);
        }
        else if (record.FullScreenTransitionTemplate is { } template && container.Exists())
        {
            cover = container.Show(template);
            cover.DefaultDuration = record.DefaultDuration;
        }

        return new RunningTransition(TransitionType.Custom, durations, record, cover);
    }

    /// <summary>False while the record's cover is in use.</summary>
    public bool TryFree(SMTransitionAnimation record) =>
        record.FullScreenTransitionTemplate is not { } template || !container.Exists() || container.TryRemove(template);
}
