using System.Text;

namespace Tidecall.Game.Net;

/// <summary>Received bytes that are not consumed yet: first the text of a handshake, then frames. The longest frame just fits.</summary>
public sealed class InputBuffer
{
    private readonly byte[] bytes = new byte[FrameCodec.MaxLength];
    private int start;
    private int end;

    public bool IsFull => end - start == bytes.Length;

    private Span<byte> Unread => bytes.AsSpan(start..end);

    /// <summary>Makes room behind the unread bytes; tell <see cref="Advance"/> how much of it a read has filled.</summary>
    public Memory<byte> GetFreeSpace()
    {
        if (start > 0)
        {
            Unread.CopyTo(bytes);
            (start, end) = (0, end - start);
        }

        return bytes.AsMemory(end);
    }

    /// <exception cref="EndOfStreamException">The read was empty: the peer has closed the stream.</exception>
    public void Advance(int count) => end += count > 0 ? count : throw new EndOfStreamException();

    public void Clear() => start = end = 0;

    /// <summary>The text up to the first empty line, or null while there is none. What came behind it stays for the frames.</summary>
    public string? TakeHandshake()
    {
        var emptyLine = "\r\n\r\n"u8;
        var index = Unread.IndexOf(emptyLine);
        if (index < 0)
            return null;

        var text = Encoding.UTF8.GetString(Unread[..index]);
        start += index + emptyLine.Length;
        return text;
    }

    public Frame? TakeFrame()
    {
        var frame = FrameCodec.Decode(Unread, out var read);
        start += read;
        return frame;
    }
}
