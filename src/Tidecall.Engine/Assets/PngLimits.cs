using System.Buffers.Binary;
using System.IO.Compression;

namespace Tidecall.Engine;

/// <summary>What a PNG file will take to decode, as far as it can be told without doing it.</summary>
internal static class PngLimits
{
    private const int WidthAt = 16, HeightAt = 20, FirstChunkAt = 8, ChunkRim = 12, DeepestPixel = 8;

    /// <summary>Of a file that unpacks into no more than 256 MB however well it is packed.</summary>
    private const int HarmlessLength = (256 << 20) / 1032;

    private static ReadOnlySpan<byte> Signature => [0x89, 0x50, 0x4E, 0x47, 0x0D, 0x0A, 0x1A, 0x0A];

    /// <exception cref="InvalidDataException">It is no PNG file.</exception>
    public static (int Width, int Height) SizeOf(byte[] png)
    {
        InvalidDataException.ThrowIf(png.Length < HeightAt + sizeof(int) || !png.AsSpan().StartsWith(Signature));
        return (NumberAt(png, WidthAt), NumberAt(png, HeightAt));
    }

    /// <exception cref="InvalidDataException">It unpacks into more than its picture has room for.</exception>
    public static void VerifyLength(byte[] png)
    {
        if (png.Length <= HarmlessLength)
            return;

        var (width, height) = SizeOf(png);
        var room = (width + 1L) * (height + 1L) * DeepestPixel;
        using var unpacked = new ZLibStream(PackedPixels(png), CompressionMode.Decompress);
        var buffer = new byte[1 << 16];
        while (unpacked.Read(buffer) is var count and > 0)
        {
            room -= count;
            InvalidDataException.ThrowIf(room < 0);
        }
    }

    private static MemoryStream PackedPixels(byte[] png)
    {
        var pixels = new MemoryStream();
        for (var (at, length) = (FirstChunkAt, 0L); at + ChunkRim <= png.Length; at += (int)length + ChunkRim)
        {
            length = (uint)NumberAt(png, at);
            InvalidDataException.ThrowIf(length > png.Length - at - ChunkRim);
            if (png.AsSpan(at + sizeof(int)).StartsWith("IDAT"u8))
                pixels.Write(png, at + 2 * sizeof(int), (int)length);
        }

        pixels.Position = 0;
        return pixels;
    }

    private static int NumberAt(byte[] png, int at) => BinaryPrimitives.ReadInt32BigEndian(png.AsSpan(at));
}
