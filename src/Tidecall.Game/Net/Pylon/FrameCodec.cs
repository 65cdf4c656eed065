using System.Buffers.Binary;

namespace Tidecall.Game.Net;

/// <summary>
/// A frame is three big-endian words and the payload: the total length (20 bits) with the message code (12 bits),
/// the sequence number, the request number.
/// </summary>
public static class FrameCodec
{
    public const int FixedLength = 12;
    public const int MaxLength = 0xFFFFF;

    private const int CodeBits = 12;
    private const int CodeMask = (1 << CodeBits) - 1;

    public static byte[] Encode(Frame frame)
    {
        ArgumentNullException.ThrowIfNull(frame);
        var length = FixedLength + frame.Payload.Length;
        if (length > MaxLength)
            throw new ArgumentException("frame payload too long");

        var bytes = new byte[length];
        BinaryPrimitives.WriteInt32BigEndian(bytes, length << CodeBits | frame.Code);
        BinaryPrimitives.WriteInt32BigEndian(bytes.AsSpan(4), frame.SequenceNo);
        BinaryPrimitives.WriteInt32BigEndian(bytes.AsSpan(8), frame.RequestNo);
        frame.Payload.CopyTo(bytes, FixedLength);
        return bytes;
    }

    public static bool CanDecode(ReadOnlySpan<byte> bytes) => bytes.Length >= FixedLength && bytes.Length >= TotalLength(bytes);

    /// <summary>The frame at the start of the bytes, or null while it is incomplete.</summary>
    /// <exception cref="FormatException">The header is malformed; nothing behind it can be trusted.</exception>
    public static Frame? Decode(ReadOnlySpan<byte> bytes, out int read)
    {
        read = 0;
        if (!CanDecode(bytes))
            return null;

        var length = TotalLength(bytes);
        if (length < FixedLength)
            throw new FormatException($"A frame header announces a total length of {length} bytes.");

        read = length;
        return new Frame(
            BinaryPrimitives.ReadInt32BigEndian(bytes) & CodeMask,
            BinaryPrimitives.ReadInt32BigEndian(bytes[4..]),
            BinaryPrimitives.ReadInt32BigEndian(bytes[8..]),
            bytes[FixedLength..length].ToArray());
    }

    private static int TotalLength(ReadOnlySpan<byte> bytes) => (int)(BinaryPrimitives.ReadUInt32BigEndian(bytes) >> CodeBits);
}
