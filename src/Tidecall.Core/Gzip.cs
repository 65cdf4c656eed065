using System.Buffers.Binary;
using System.IO.Compression;

namespace Tidecall.Core;

public static class Gzip
{
    private const int ShortestFile = 18;

    /// <exception cref="InvalidDataException">It is no whole gzip file, or holds more than the limit.</exception>
    public static byte[] Unpack(byte[] packed, int mostBytes)
    {
        using var zip = new GZipStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        var buffer = new byte[64 * 1024];
        while (zip.Read(buffer) is var count and > 0)
        {
            unpacked.Write(buffer.AsSpan(0, count));
            if (unpacked.Length > mostBytes)
                throw new InvalidDataException($"It unpacks to more than {mostBytes:N0} bytes.");
        }

        // The stream takes a file that was cut off for a whole one. The last four bytes say how long it was.
        var isWhole = packed.Length >= ShortestFile && BinaryPrimitives.ReadUInt32LittleEndian(packed.AsSpan(^4..)) == unpacked.Length;
        return isWhole ? unpacked.ToArray() : throw new InvalidDataException("It was cut off.");
    }
}
