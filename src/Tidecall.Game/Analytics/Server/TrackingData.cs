using System.Text.Encodings.Web;
using System.Text.Json;

namespace Tidecall.Game.Analytics;

/// <summary>An event for the game server: a name, and values that keep the order in which they were added.</summary>
public sealed class TrackingData
{
    internal static readonly JsonSerializerOptions Json = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
    };

    private readonly OrderedDictionary<string, object?> data = [];

    public TrackingData(string eventName, params ReadOnlySpan<(string Key, object? Value)> values)
    {
        EventName = eventName;
        foreach (var (key, value) in values)
            AddData(key, value);
    }

    public string EventName { get; }

    public void AddData(string key, object? value) => data[key] = value;

    public string ConvertToJson() => JsonSerializer.Serialize(data, Json);
}
