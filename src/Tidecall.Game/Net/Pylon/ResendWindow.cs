namespace Tidecall.Game.Net;

/// <summary>
/// The frames to write again after a reconnect, oldest first: the latest ones, and however old whatever is not written or not answered,
/// or was written since the server was last heard.
/// </summary>
internal sealed class ResendWindow(int size)
{
    private readonly List<OutgoingFrame> frames = [];

    public IEnumerable<byte[]> Frames => frames.Select(frame => frame.Bytes);

    public IEnumerable<int> Requests => frames.Select(frame => frame.RequestNo);

    public int Unanswered { get; private set; }

    /// <param name="requestNo">0 for a notification, which has no answer.</param>
    public void Add(int requestNo, byte[] bytes, bool isWritten)
    {
        frames.Add(new OutgoingFrame(requestNo, bytes, isWritten, IsAnswered: requestNo == 0));
        if (requestNo != 0)
            Unanswered++;
    }

    public void SetAllWritten()
    {
        for (var i = 0; i < frames.Count; i++)
            frames[i] = frames[i] with { IsWritten = true };
    }

    /// <summary>False when no such request is waiting.</summary>
    public bool Settle(int requestNo)
    {
        for (var i = 0; i < frames.Count; i++)
        {
            if (frames[i].RequestNo != requestNo || frames[i].IsAnswered)
                continue;

            frames[i] = frames[i] with { IsAnswered = true };
            Unanswered--;
            return true;
        }

        return false;
    }

    /// <summary>Forgets what a server may have read already, and yields the requests among it that were never answered.</summary>
    public int[] DropWritten()
    {
        int[] lost = [.. frames.Where(frame => frame is { IsWritten: true, IsAnswered: false }).Select(frame => frame.RequestNo)];
        frames.RemoveAll(frame => frame.IsWritten);
        Unanswered -= lost.Length;
        return lost;
    }

    public void Clear()
    {
        frames.Clear();
        Unanswered = 0;
    }

    /// <summary>For when a frame has arrived: what was written on a line that has fallen silent may never have reached the server.</summary>
    public void Trim()
    {
        while (frames.Count > size && frames.FindIndex(frame => frame is { IsWritten: true, IsAnswered: true }) is >= 0 and var oldest)
            frames.RemoveAt(oldest);
    }

    private readonly record struct OutgoingFrame(int RequestNo, byte[] Bytes, bool IsWritten, bool IsAnswered);
}
