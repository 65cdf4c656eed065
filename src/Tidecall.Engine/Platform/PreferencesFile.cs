using System.Security.Cryptography;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Engine;

/// <summary>What a file of preferences holds, and how it is written: one JSON object, whose last value is a checksum.</summary>
/// <param name="IsAltered">The checksum is wrong: the file was damaged, or edited. One from an earlier version has none.</param>
internal sealed record PreferencesFile(Dictionary<string, Lazy<string>> Values, bool IsAltered)
{
    private const string Checksum = "checksum";

    /// <summary>Null for a file that is missing or no JSON.</summary>
    public static PreferencesFile? Read(SafeFolder files, string file)
    {
        if (!files.FileExists(file))
            return null;
        try
        {
            var text = files.ReadBytes(file).AsMemory();
            if (text.Span.StartsWith(Encoding.UTF8.Preamble))
                text = text[Encoding.UTF8.Preamble.Length..];
            using var document = JsonDocument.Parse(text);
            var values = document.RootElement.EnumerateObject()
                .ToDictionary(entry => entry.Name, entry => new Lazy<string>(entry.Value.ToString()));
            return new(values, IsAltered: values.Remove(Checksum, out var checksum) && checksum.Value != ChecksumOf(text.Span));
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }

    public static byte[] Encode(Dictionary<string, Lazy<string>> values)
    {
        var stream = new MemoryStream();
        var options = new JsonWriterOptions { Indented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
        using (var writer = new Utf8JsonWriter(stream, options))
        {
            writer.WriteStartObject();
            foreach (var (key, value) in values)
            {
                writer.WritePropertyName(key);
                WriteText(writer, value.Value);
            }

            writer.WritePropertyName(Checksum);
            writer.Flush();
            writer.WriteStringValue(ChecksumOf(stream.GetBuffer().AsSpan(0, (int)stream.Length)));
            writer.WriteEndObject();
        }

        return stream.ToArray();
    }

    /// <summary>Of all that stands before it.</summary>
    private static string ChecksumOf(ReadOnlySpan<byte> text) =>
        Convert.ToHexStringLower(SHA256.HashData(text[..text.LastIndexOf("\"checksum\""u8)]), 0, 8);

    /// <summary>Bit by bit: the writer takes six times a text's length from a pool, where each thread keeps what it has taken.</summary>
    private static void WriteText(Utf8JsonWriter writer, ReadOnlySpan<char> text)
    {
        const int Bit = 4096;
        for (; text.Length > Bit; text = text[Bit..])
            writer.WriteStringValueSegment(text[..Bit], isFinalSegment: false);
        writer.WriteStringValueSegment(text, isFinalSegment: true);
    }
}
