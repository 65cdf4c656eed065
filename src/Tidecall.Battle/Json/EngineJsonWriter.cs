/*
 * Turns a value into a JSON tree and then into text. Write recurses through maps and lists, passes
 * engine objects to WriteObject and leaves other values to System.Text.Json. WriteObject puts down
 * the class name, the members that differ from a new instance and the parameter bindings.
 */
using System.Collections;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Tidecall.Battle;

/// <summary>Writes engine objects, and maps and lists that hold them, as the JSON that <see cref="EngineJson"/> reads.</summary>
public static class EngineJsonWriter
{
    private static readonly JsonSerializerOptions Compact = new()
    {
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        IncludeFields = true,
    };

    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    public static string Serialize(object? value, bool indented = false) =>
        Write(value)?.ToJsonString(indented ? Indented : Compact) ?? "null";

    /// <summary>
    /// The order of the cases matters: texts and maps are sequences too and must be caught before
    /// the general one. Null entries of a map are dropped, but null items of a list stay, so that
    /// the others keep their index.
    /// </summary>
    private static JsonNode? Write(object? value) => value switch
    {
        null => null,
        string text => text,
        IDictionary map => new JsonObject(
            from string key in map.Keys where map[key] is not null select KeyValuePair.Create(key, Write(map[key]))),
        IEnumerable items => new JsonArray([.. items.Cast<object?>().Select(Write)]),
        _ when TypeBinder.For(value.GetType()) is not null || value is SerializedExposedParameter => WriteObject(value),
        _ => JsonSerializer.SerializeToNode(value, Compact),
    };

    private static JsonObject WriteObject(object value)
    {
        var type = value.GetType();
        var json = new JsonObject();
        if (TypeBinder.For(type) is not null)
            json["type"] = type.Name;

        // Only what a reader would not get anyway is written.
        var fresh = Activator.CreateInstance(type)!;
        foreach (var member in EngineClass.Of(type).Members)
        {
            // Compared as JSON, so two arrays with equal content count as equal though they are
            // different objects.
            if (Write(member.Get(value)) is { } written && !JsonNode.DeepEquals(written, Write(member.Get(fresh))))
                json[member.Key] = written;
        }

        if (value is ParameterizedBase parameterized)
        {
            // Writes the text that ReadInputs and ReadOutputs stored, not the property's current
            // value.
            foreach (var binding in parameterized.Parameters.Concat(parameterized.Outputs))
                json[binding.FieldInfo.Key] = binding.ParameterName;
        }

        return json;
    }
}
