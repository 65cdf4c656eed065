/*
 * Turns a state into JSON in two steps, so that the costly part can run later and elsewhere.
 * Serialize writes the state at once, with a placeholder in each bag that has unique items, and
 * collects those items in putOff. The Lazy that it returns runs Complete, which puts their JSON in
 * the places. Placeholders and collected lists must stay in the same order, for they are matched
 * by position alone.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

/// <summary>
/// Writes a state as <see cref="JsonParserService"/> does, but leaves the unique items to another thread: they never change, and a week
/// at sea gathers thousands.
/// </summary>
internal sealed class BagConverter : JsonConverter<List<BaseInventoryItem>>
{
    // No text can hold it: there it would be escaped.
    private const char Place = '\u0001';

    private readonly JsonSerializerOptions options;
    private List<List<BaseInventoryItem>> putOff = [];

    public BagConverter() => options = new(JsonParserService.Settings) { Converters = { this } };

    public Lazy<string> Serialize(object state)
    {
        // A fresh list for each call, because the Lazy of an earlier call still holds the old one.
        putOff = [];
        var (text, bags) = (JsonSerializer.Serialize(state, options), putOff);
        return new(() => Complete(text, bags));
    }

    public override List<BaseInventoryItem> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        throw new NotSupportedException();

    public override void Write(Utf8JsonWriter writer, List<BaseInventoryItem> bag, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        if (bag.FindAll(item => item is UniqueInventoryItem) is { Count: > 0 } unique)
        {
            putOff.Add(unique);
            // The bare character is no valid JSON, so validation has to be skipped. Unique A and B
            // with a stack C give "[", the place, ",C]", and later "[A,B,C]".
            writer.WriteRawValue([Place], skipInputValidation: true);
        }

        foreach (var item in bag.Where(item => item is not UniqueInventoryItem))
            JsonSerializer.Serialize(writer, item, JsonParserService.Settings);
        writer.WriteEndArray();
    }

    private static string Complete(string text, List<List<BaseInventoryItem>> bags)
    {
        var complete = new StringBuilder();
        var rest = text.AsSpan();
        foreach (var bag in bags)
        {
            var place = rest.IndexOf(Place);
            complete.Append(rest[..place]).AppendJoin(',', bag.Select(item => JsonSerializer.Serialize(item, JsonParserService.Settings)));
            rest = rest[(place + 1)..];
        }

        return complete.Append(rest).ToString();
    }
}
