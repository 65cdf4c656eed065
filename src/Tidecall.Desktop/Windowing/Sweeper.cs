namespace Tidecall.Desktop;

/// <summary>
/// Moves the survivors of a young collection on in the next frame. The runtime would let several megabytes of them gather, and
/// move them all in one.
/// </summary>
internal sealed class Sweeper
{
    private const int MostBytes = 256 * 1024;

    private int collections;
    private bool isDue;

    public void Step()
    {
        if (collections == GC.CollectionCount(0) && isDue)
            GC.Collect(1, GCCollectionMode.Forced, blocking: false);
        if (collections == GC.CollectionCount(0))
            return;

        collections = GC.CollectionCount(0);
        isDue = GC.GetGCMemoryInfo(GCKind.Ephemeral).GenerationInfo[1].SizeAfterBytes > MostBytes;
    }
}
