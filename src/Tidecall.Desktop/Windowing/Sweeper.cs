namespace Tidecall.Desktop;

/// <summary>
/// Moves the survivors of a young collection on, in the next frame that has none. The runtime would let several megabytes of them
/// gather, and move them all at once.
/// </summary>
internal sealed class Sweeper
{
    private int youngCollections;
    private bool isDue;

    public void Step()
    {
        // A collection counts for the younger generations too.
        var count = GC.CollectionCount(0) - GC.CollectionCount(1);
        if (isDue && count == youngCollections)
            GC.Collect(1, GCCollectionMode.Forced, blocking: false);
        (isDue, youngCollections) = (count != youngCollections, count);
    }
}
