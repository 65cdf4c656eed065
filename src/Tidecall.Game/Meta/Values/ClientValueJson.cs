using System.Text.Json;

namespace Tidecall.Game.Meta;

/// <summary>How an object is kept among small values: its members as they are declared, fields too.</summary>
internal static class ClientValueJson
{
    private static readonly JsonSerializerOptions Options = new() { IncludeFields = true };

    public static string Write<T>(T value) => JsonSerializer.Serialize(value, Options);

    /// <summary>The default for a text that is empty or unreadable.</summary>
    public static T? Read<T>(string text, T? defaultValue)
    {
        try
        {
            return text.Length > 0 ? JsonSerializer.Deserialize<T>(text, Options) : defaultValue;
        }
        catch (JsonException)
        {
            return defaultValue;
        }
    }
}
