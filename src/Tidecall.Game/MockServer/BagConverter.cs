using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

/// <summary>
/// Writes a bag as <see cref="JsonParserService"/> does, but makes the text of each unique item only once: such an item never changes,
/// and a week at sea gathers thousands.
/// </summary>
internal sealed class BagConverter : JsonConverter<List<BaseInventoryItem>>
{
    private readonly ConditionalWeakTable<BaseInventoryItem, byte[]> texts = [];

    public override List<BaseInventoryItem> Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        throw new NotSupportedException();

    public override void Write(Utf8JsonWriter writer, List<BaseInventoryItem> bag, JsonSerializerOptions options)
    {
        writer.WriteStartArray();
        foreach (var item in bag)
            writer.WriteRawValue(item is UniqueInventoryItem ? texts.GetValue(item, TextOf) : TextOf(item), skipInputValidation: true);
        writer.WriteEndArray();
    }

    private static byte[] TextOf(BaseInventoryItem item) => JsonSerializer.SerializeToUtf8Bytes(item, JsonParserService.Settings);
}
