/*
 * Reads and writes dates as whole Unix milliseconds. The DateTime converter takes a number out of
 * the token and checks that it lies between 0 and the last millisecond that a date can hold. The
 * DateTimeOffset converter hands its work to it, so both keep the same limits.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

/// <summary>Dates as milliseconds since 1970, written as a number and read from a number or a text.</summary>
public sealed class UnixMsDateTimeConverter : JsonConverter<DateTime>
{
    private const string Epoch = "Unix epoch of 00:00:00 UTC on 1 January 1970";

    private static readonly long Latest = DateTimeOffset.MaxValue.ToUnixTimeMilliseconds();

    public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // A number that is no 64-bit integer, such as 1.5, fails the first guard and ends in the
        // last arm.
        var milliseconds = reader.TokenType switch
        {
            JsonTokenType.Number when reader.TryGetInt64(out var number) => number,
            JsonTokenType.String when long.TryParse(reader.GetString(), CultureInfo.InvariantCulture, out var number) => number,
            JsonTokenType.String => throw Invalid(type),
            JsonTokenType.Null => throw new JsonException($"Cannot convert null value to {type}"),
            var token => throw new JsonException($"Unexpected token parsing date. Expected Integer or String, got {token}."),
        };
        if (milliseconds < 0)
            throw new JsonException($"Cannot convert value that is before {Epoch} to {milliseconds}.");
        // FromUnixTimeMilliseconds throws its own exception past Latest, so the range is checked
        // first.
        return milliseconds <= Latest ? DateTimeOffset.FromUnixTimeMilliseconds(milliseconds).UtcDateTime : throw Invalid(type);
    }

    public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options)
    {
        // ToUniversalTime takes a date of unspecified kind as local. The division drops part
        // milliseconds: 19,999 ticks give 1.
        var milliseconds = (value.ToUniversalTime() - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerMillisecond;
        if (milliseconds < 0)
            throw new JsonException($"Cannot convert date value that is before {Epoch}.");
        writer.WriteNumberValue(milliseconds);
    }

    private static JsonException Invalid(Type type) => new($"Cannot convert invalid value to {type}.");
}

public sealed class UnixMsDateTimeOffsetConverter : JsonConverter<DateTimeOffset>
{
    private readonly UnixMsDateTimeConverter dates = new();

    /// <summary>
    /// The UTC date converts to an offset of zero, so the moment survives a round trip but its
    /// original offset doesn't.
    /// </summary>
    public override DateTimeOffset Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
        dates.Read(ref reader, type, options);

    public override void Write(Utf8JsonWriter writer, DateTimeOffset value, JsonSerializerOptions options) =>
        dates.Write(writer, value.UtcDateTime, options);
}
