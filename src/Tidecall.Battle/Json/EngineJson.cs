/*
 * Turns JSON text into engine objects. Read chooses a path by the target type, and for objects
 * Bind finds the class and ReadObject fills it, calling Read again for nested members. Inputs and
 * outputs go another way: they become ParameterWrapper bindings, handed over through
 * ParameterizedBase.Bind. A wrong shape raises an exception, whereas an unknown class name is
 * logged and yields null.
 */
using System.Collections;
using System.Globalization;
using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>Reads the JSON in which all behaviour arrives. A text that can't be read raises a <see cref="JsonException"/>.</summary>
public sealed class EngineJson(TagLogger? logger)
{
    public const int MaxTextLength = 1 << 20;

    private const int MaxLoggedLength = 1000;
    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>Null, after a log line, when the "type" names no class of the family.</summary>
    public T? Deserialize<T>(string? text) where T : class
    {
        // The document is disposed on return, so what Read builds must hold copied values and no
        // JsonElement.
        using var document = Parse(text);
        try
        {
            return (T?)Read(document.RootElement, typeof(T));
        }
        catch (InvalidOperationException failure)
        {
            // JsonElement throws this when asked for the wrong kind, such as the items of a
            // number. Wrapping it lets callers catch one type, as TryDeserialize does.
            throw new JsonException(failure.Message, failure);
        }
    }

    /// <summary>Null, after a log line, when the text can't be read.</summary>
    public T? TryDeserialize<T>(string? text) where T : class
    {
        try
        {
            return Deserialize<T>(text);
        }
        catch (JsonException)
        {
            logger?.LogRelease(LogLevel.Error, $"Could not deserialize TBaseType {Shorten(text)}");
            return null;
        }
    }

    internal static JsonDocument Parse(string? text)
    {
        // The pattern fails for null as well as for a long text, so both are refused before any
        // parsing.
        if (text is not { Length: <= MaxTextLength })
            throw new JsonException($"The text is missing or longer than {MaxTextLength} characters.");

        try
        {
            return JsonDocument.Parse(text, Lenient);
        }
        catch (ArgumentException failure)
        {
            // The parser reports text that can't be encoded as UTF-8, such as a lone surrogate, as
            // an argument error.
            throw new JsonException(failure.Message, failure);
        }
    }

    /// <summary>
    /// Null compares as not longer and is returned as null.
    /// </summary>
    internal static string? Shorten(string? text) => text?.Length > MaxLoggedLength ? $"{text[..MaxLoggedLength]}..." : text;

    /// <summary>A number, bool or text as text; null for anything else.</summary>
    internal static string? TextOf(JsonElement json) => json.ValueKind switch
    {
        JsonValueKind.String => json.GetString(),
        JsonValueKind.Number => json.GetDouble().ToString(CultureInfo.InvariantCulture),
        JsonValueKind.True => bool.TrueString,
        JsonValueKind.False => bool.FalseString,
        _ => null,
    };

    /// <summary>A plain value as the given type; null when it isn't one.</summary>
    internal static object? ReadPlain(JsonElement json, Type type) => ValueConversion.TryChangeType(TextOf(json), type);

    private object? Read(JsonElement json, Type type)
    {
        // Comes before the type checks, so null is accepted for value types too: ReadObject then
        // keeps the member's default, and an array item becomes the type's zero.
        if (json.ValueKind == JsonValueKind.Null)
            return null;
        // Unlike an unknown class, a plain value that doesn't convert ends the whole read.
        if (type.IsValueType || type == typeof(string))
            return ReadPlain(json, type) ?? throw new JsonException($"{Shorten(json.GetRawText())} is not a {type.Name}.");
        if (type.IsArray)
            return ReadArray(json, type.GetElementType()!);
        if (type == typeof(List<string>))
            return new List<string>((string[])ReadArray(json, typeof(string)));
        if (type == typeof(Dictionary<string, string>))
            return ReadTexts(json);
        // Null from Bind has been logged already and is passed on, so one unknown class costs just
        // its own member or item.
        return Bind(json, type) is { } bound ? ReadObject(json, bound) : null;
    }

    private IList ReadArray(JsonElement json, Type itemType)
    {
        // Created with the exact item type, so that the result fits the property and the cast to
        // string[] in Read holds. Arrays of arrays work because each item goes through Read.
        IList items = Array.CreateInstance(itemType, json.GetArrayLength());
        var index = 0;
        foreach (var item in json.EnumerateArray())
            items[index++] = Read(item, itemType);
        return items;
    }

    private Dictionary<string, string> ReadTexts(JsonElement json)
    {
        var texts = new Dictionary<string, string>();
        // The last of several equal names wins, and a null becomes an empty text.
        foreach (var member in json.EnumerateObject())
            texts[member.Name] = (string?)Read(member.Value, typeof(string)) ?? "";
        return texts;
    }

    private Type? Bind(JsonElement json, Type declared)
    {
        // A type outside the binder's families is created as declared and needs no "type".
        if (TypeBinder.For(declared) is not { } binder)
            return declared;
        if (!json.TryGetProperty("type"u8, out var member) || TextOf(member) is not { } name)
            throw new JsonException($"A {declared.Name} needs a \"type\".");

        var bound = binder.BindToType(name);
        // False both for a name that yields no type and for a class of another family, so the two
        // share the log line below.
        if (declared.IsAssignableFrom(bound))
            return bound.IsAbstract ? throw new JsonException($"{name} is abstract.") : bound;

        logger?.LogRelease(LogLevel.Error,
            $"Attempt to deserialize action type {Shorten(name)} as {declared}, binding however failed! Are the types compatible?");
        return null;
    }

    private object ReadObject(JsonElement json, Type type)
    {
        var description = EngineClass.Of(type);
        var result = Activator.CreateInstance(type)!;
        // A member that is absent, null or of an unknown class is skipped and keeps the value that
        // its initialiser gave.
        foreach (var member in description.Members)
        {
            if (json.TryGetProperty(member.Key, out var value) && Read(value, member.Type) is { } read)
                member.TrySet(result, read);
        }

        // Bind is called even when both lists are empty.
        if (result is ParameterizedBase parameterized)
            parameterized.Bind(ReadInputs(json, type, description.Inputs), ReadOutputs(json, type, description.Outputs));
        return result;
    }

    private ParameterWrapper[] ReadInputs(JsonElement json, Type type, EngineField[] fields)
    {
        // An absent or null input gets no wrapper and no log line. The others keep their text
        // beside its converted value, which is null when the text doesn't fit the field's type.
        var inputs = new List<ParameterWrapper>(fields.Length);
        foreach (var field in fields)
        {
            if (!json.TryGetProperty(field.Key, out var value))
                continue;

            if (value.ValueKind == JsonValueKind.Array)
                throw new JsonException($"The input \"{field.Key}\" of {type.Name} is an array.");
            // An object is just logged and left out, while an array above ends the read.
            if (value.ValueKind == JsonValueKind.Object)
                logger?.LogRelease(LogLevel.Assert, $"InputValueAttribute cannot be used on complex types! Found in {type}:{field.Key}");
            else if (TextOf(value) is { } text)
                inputs.Add(new ParameterWrapper(text, field, ValueConversion.TryChangeType(text, field.Type)));
        }

        return [.. inputs];
    }

    private ParameterWrapper[] ReadOutputs(JsonElement json, Type type, EngineField[] fields)
    {
        // An output holds the name of a parameter, so it must be a string. Absent or other values
        // are logged and left out, and the remaining outputs are still bound.
        var outputs = new List<ParameterWrapper>(fields.Length);
        foreach (var field in fields)
        {
            if (!json.TryGetProperty(field.Key, out var value))
                logger?.LogRelease(LogLevel.Assert, $"Attempt to deserialize action type {type} missing required member {field.Key}");
            else if (value.ValueKind != JsonValueKind.String)
                logger?.LogRelease(LogLevel.Assert, $"OutputValueAttribute on {field.Key} must be serialized/deserialized to type string!");
            else
                outputs.Add(new ParameterWrapper(value.GetString()!, field));
        }

        return [.. outputs];
    }
}
