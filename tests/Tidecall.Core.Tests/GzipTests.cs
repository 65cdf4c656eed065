/*
 * Packs a text in memory and checks that Gzip.Unpack returns it whole at exactly the size limit,
 * and throws when the limit is one byte short or the file is cut.
 */
using System.IO.Compression;

namespace Tidecall.Core.Tests;

public sealed class GzipTests
{
    private static readonly byte[] Text = [.. Enumerable.Range(0, 50_000).Select(i => (byte)(i * i % 251))];

    [Fact]
    public void OnlyAWholeFileWithinTheLimitIsUnpacked()
    {
        var file = new MemoryStream();
        using (var zip = new GZipStream(file, CompressionLevel.Fastest))
            zip.Write(Text);
        var packed = file.ToArray();

        Assert.Equal(Text, Gzip.Unpack(packed, Text.Length));
        Assert.Throws<InvalidDataException>(() => Gzip.Unpack(packed, Text.Length - 1));
        // Cutting 8 bytes takes off the whole gzip trailer with its checksum and length, and the
        // last cut leaves an empty input.
        foreach (var cut in new[] { 1, 8, packed.Length / 2, packed.Length })
            Assert.Throws<InvalidDataException>(() => Gzip.Unpack(packed[..^cut], Text.Length));
    }
}
