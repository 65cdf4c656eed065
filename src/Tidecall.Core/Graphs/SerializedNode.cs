/*
 * Saves a node as its type name and the JSON of its authored properties, and builds it again from
 * both. The type name goes through SerializableType, which limits what can be created, and
 * KeepAuthored trims the JSON in both directions.
 */
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Tidecall.Core;

/// <summary>A node's type and plain authored values as text, apart from any graph.</summary>
public readonly record struct SerializedNode(string Type, string JsonDatas)
{
    /// <summary>
    /// IncludeFields is needed for values such as Vector3, whose components are fields.
    /// </summary>
    private static readonly JsonSerializerOptions AuthoredOnly = new()
    {
        IncludeFields = true,
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { KeepAuthored } },
    };

    public static SerializedNode Of(BaseNode node) =>
        new(node.GetType().ToString(), JsonSerializer.Serialize(node, node.GetType(), AuthoredOnly));

    /// <summary>Null unless the type is one of the program's node classes: nothing else is ever created.</summary>
    public BaseNode? DeserializeNode() =>
        new SerializableType { TypeString = Type }.Type is { IsAbstract: false } type && type.IsAssignableTo(typeof(BaseNode))
            ? (BaseNode?)JsonSerializer.Deserialize(JsonDatas, type, AuthoredOnly)
            : null;

    public override string ToString() => $"type: {Type} | JSON: {JsonDatas}";

    private static void KeepAuthored(JsonTypeInfo info)
    {
        if (!info.Type.IsAssignableTo(typeof(IData)))
            return;

        // The copy made by ToList is needed because the loop removes from the list it filters.
        foreach (var property in info.Properties.Where(property => !IsAuthored(property.AttributeProvider as PropertyInfo)).ToList())
            info.Properties.Remove(property);
    }

    /// <summary>
    /// Init-only properties count as authored without the attribute; their setter is recognised by
    /// its IsExternalInit modifier. Of a SerializableEdge, GUID stays and PassThroughBuffer goes.
    /// Fields arrive as null and are dropped.
    /// </summary>
    private static bool IsAuthored(PropertyInfo? property) => property?.SetMethod is { } setter
        && (property.IsDefined(typeof(AuthoredAttribute))
            || setter.ReturnParameter.GetRequiredCustomModifiers().Contains(typeof(IsExternalInit)));
}
