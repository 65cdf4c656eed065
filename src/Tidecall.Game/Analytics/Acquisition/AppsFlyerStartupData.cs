/*
 * Turns the attribution service's conversion JSON into typed properties, and those into indented
 * text for the log and for storage. Parse and ToPrettyJson share one set of options, whose Lenient
 * converters take a value as text and parse that, so flags and numbers may come quoted or bare.
 * Keys without a property here are dropped, so ToPrettyJson can hold less than the JSON that went
 * in.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tidecall.Game.Analytics;

/// <summary>How this installation came about, as the attribution service tells it.</summary>
public sealed class AppsFlyerStartupData
{
    private static readonly JsonSerializerOptions Json = new()
    {
        WriteIndented = true,
        Converters = { new Lenient<DateTime>(), new Lenient<bool>(), new Lenient<string>(), new Lenient<float>(), new Lenient<int>() },
    };

    public enum AfStatus { Invalid, Organic, NonOrganic }

    [JsonPropertyName("af_status")] public string? Status { get; init; }
    [JsonPropertyName("install_time")] public DateTime? InstallTime { get; init; }
    [JsonPropertyName("af_message")] public string? AfMessage { get; init; }
    [JsonPropertyName("is_first_launch")] public bool IsFirstLaunch { get; init; }
    [JsonPropertyName("click_time")] public DateTime? ClickTime { get; init; }
    [JsonPropertyName("orig_cost")] public float? Cost { get; init; }
    [JsonPropertyName("cost_cents_USD")] public int? CostCentsUsd { get; init; }
    [JsonPropertyName("iscache")] public bool? IsCache { get; init; }
    [JsonPropertyName("adset")] public string? AdSet { get; init; }
    [JsonPropertyName("adset_id")] public string? AdSetId { get; init; }
    [JsonPropertyName("campaign_id")] public string? CampaignId { get; init; }
    [JsonPropertyName("media_source")] public string? MediaSource { get; init; }
    [JsonPropertyName("agency")] public string? Agency { get; init; }
    [JsonPropertyName("esp_name")] public string? EspName { get; init; }
    [JsonPropertyName("af_siteid")] public string? SiteId { get; init; }
    [JsonPropertyName("campaign")] public string? Campaign { get; init; }
    [JsonPropertyName("http_referrer")] public string? HttpReferrer { get; init; }
    [JsonPropertyName("is_universal_link")] public string? IsUniversalLink { get; init; }
    [JsonPropertyName("adgroup")] public string? AdGroup { get; init; }

    /// <summary>
    /// A missing status is Invalid, one that begins with "no" in any casing is NonOrganic, and all
    /// else counts as Organic. "Non-organic" thus meets the second test, and "Organic" falls
    /// through to the last. The attribute keeps this derived value out of the written JSON.
    /// </summary>
    [JsonIgnore]
    public AfStatus InstallType => string.IsNullOrEmpty(Status) ? AfStatus.Invalid
        : Status.StartsWith("no", StringComparison.OrdinalIgnoreCase) ? AfStatus.NonOrganic
        : AfStatus.Organic;

    public static AppsFlyerStartupData Parse(string json) => JsonSerializer.Deserialize<AppsFlyerStartupData>(json, Json)!;

    public string ToPrettyJson() => JsonSerializer.Serialize(this, Json);

    /// <summary>
    /// The service quotes flags and numbers as it pleases, and writes its times with a blank in them. What can't be read counts as unset.
    /// </summary>
    private sealed class Lenient<T> : JsonConverter<T> where T : IParsable<T>
    {
        /// <summary>
        /// ParseValue consumes the whole value, even an object or array, and so leaves the reader
        /// where the serializer expects it. A bare true becomes the text "True", which parses; a
        /// quoted "1.5" gives 1.5 whatever the device's language.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            T.TryParse(JsonElement.ParseValue(ref reader).ToString(), CultureInfo.InvariantCulture, out var value) ? value : default!;

        /// <summary>
        /// Passing the options on would make the serializer pick this converter again and recurse
        /// without end.
        /// </summary>
        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            JsonSerializer.Serialize(writer, value);
    }
}
