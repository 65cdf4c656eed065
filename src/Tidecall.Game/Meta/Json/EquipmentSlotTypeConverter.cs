using System.Text.Json;
using System.Text.Json.Serialization;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>A slot is a number, and a name where it is a key. A name that this version doesn't know is no slot.</summary>
public sealed class EquipmentSlotTypeConverter : JsonConverter<EquipmentSlotType>
{
    public override EquipmentSlotType Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        (EquipmentSlotType)reader.GetInt32();

    public override void Write(Utf8JsonWriter writer, EquipmentSlotType value, JsonSerializerOptions options) =>
        writer.WriteNumberValue((int)value);

    public override EquipmentSlotType ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        Enum.TryParse<EquipmentSlotType>(reader.GetString(), ignoreCase: true, out var slot) ? slot : EquipmentSlotType.None;

    public override void WriteAsPropertyName(Utf8JsonWriter writer, EquipmentSlotType value, JsonSerializerOptions options) =>
        writer.WritePropertyName(JsonNamingPolicy.CamelCase.ConvertName($"{value}"));
}
