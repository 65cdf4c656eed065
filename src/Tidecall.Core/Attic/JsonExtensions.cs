/*
 * Indents JSON text by parsing it and writing it back; malformed text throws.
 */
using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Core.Attic;

public static class JsonExtensions
{
    /// <summary>
    /// The relaxed encoder leaves characters such as é and &lt; readable instead of escaping them.
    /// </summary>
    private static readonly JsonSerializerOptions Indented = new()
    {
        WriteIndented = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    public static string GetPretty(string json)
    {
        using var document = JsonDocument.Parse(json);
        return JsonSerializer.Serialize(document, Indented);
    }
}
