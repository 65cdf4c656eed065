/*
 * Walks an object graph by reflection and builds JSON from the properties that hold data. Of calls
 * itself for list items and property values, and the depth limit ends cycles.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using Tidecall.Game.Config;

namespace Tidecall.Game.DevTools;

/// <summary>A player record as JSON. Configuration records, which link the whole model, appear as their ids.</summary>
internal static class PlainMembers
{
    /// <summary>
    /// At this depth lists and objects become null, while simple values and configuration ids are
    /// still written.
    /// </summary>
    private const int MaxDepth = 9;

    /// <summary>
    /// The order of the arms matters: enums are IConvertible too and would come out as numbers, and
    /// strings are IEnumerable and would be split into characters.
    /// </summary>
    public static JsonNode? Of(object? value, int depth = 0) => value switch
    {
        null or Delegate => null,
        Enum => value.ToString(),
        IConvertible or TimeSpan => JsonSerializer.SerializeToNode(value),
        _ when IsConfiguration(value.GetType()) => value.GetType().GetProperty("Id")?.GetValue(value)?.ToString(),
        _ when depth == MaxDepth => null,
        IEnumerable items => new JsonArray([.. items.Cast<object?>().Select(item => Of(item, depth + 1))]),
        _ => new JsonObject(value.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(IsStored)
            .Select(property => KeyValuePair.Create(property.Name, Of(property.GetValue(value), depth + 1)))),
    };

    private static bool IsConfiguration(Type type) => type.Namespace == typeof(Model).Namespace;

    /// <summary>
    /// Keeps auto-properties, known by their compiler-made backing field, and skips computed ones.
    /// Structs keep all their properties, because those such as KeyValuePair, the items of a
    /// dictionary, use plain fields.
    /// </summary>
    private static bool IsStored(PropertyInfo property) => property.DeclaringType!.IsValueType
        || property.DeclaringType.GetField($"<{property.Name}>k__BackingField", BindingFlags.NonPublic | BindingFlags.Instance) is not null;
}
