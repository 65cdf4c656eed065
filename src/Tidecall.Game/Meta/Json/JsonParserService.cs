/*
 * Turns payloads into text and back with one shared set of System.Text.Json options. The two
 * modifiers adjust each type's contract when the serializer builds it: OpenPrivateMembers adds
 * hidden constructors, setters and fields, and DropNulls has lists cleaned after they are read.
 * Reading starts in DeserializeObject, which reports a null result or an unsupported type as a
 * JsonException, and TryDeserializeObject turns that exception into false. The options lock on
 * first use, so converters and modifiers must be set up here.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Tidecall.Game.Meta;

/// <summary>The one JSON form of every server payload: camel case, private members included, dates as Unix milliseconds.</summary>
public sealed class JsonParserService
{
    private const BindingFlags Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    /// <summary>
    /// Populate adds to what a member already holds: a list that its constructor fills with [1] and
    /// that reads [2] ends as [1, 2].
    /// </summary>
    public static JsonSerializerOptions Settings { get; } = new(JsonSerializerDefaults.Web)
    {
        DictionaryKeyPolicy = JsonNamingPolicy.CamelCase,
        IncludeFields = true,
        PreferredObjectCreationHandling = JsonObjectCreationHandling.Populate,
        AllowOutOfOrderMetadataProperties = true,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
        Converters = { new UnixMsDateTimeConverter(), new UnixMsDateTimeOffsetConverter(), new EquipmentSlotTypeConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { OpenPrivateMembers, DropNulls } },
    };

    // Items and actions get their "type" member only when they are written as their base.
    public string SerializeObject(object? value) => value switch
    {
        BaseInventoryItem item => JsonSerializer.Serialize(item, Settings),
        BaseItemAction action => JsonSerializer.Serialize(action, Settings),
        _ => JsonSerializer.Serialize(value, Settings),
    };

    /// <exception cref="JsonException">The text holds no <typeparamref name="T"/>.</exception>
    public T DeserializeObject<T>(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(JsonText.WithoutHalfPairs(json), Settings)
                ?? throw new JsonException($"Expected {typeof(T).Name}, got null.");
        }
        catch (NotSupportedException failure)
        {
            // The serializer throws NotSupportedException for a type it can't build. Rethrown as
            // JsonException, it reaches callers, TryDeserializeObject among them, as the one kind
            // they catch.
            throw new JsonException(failure.Message, failure);
        }
    }

    public bool TryDeserializeObject<T>(string json, [NotNullWhen(true)] out T? value) where T : class
    {
        try
        {
            value = DeserializeObject<T>(json);
        }
        catch (JsonException)
        {
            value = null;
        }

        return value is not null;
    }

    /// <summary>Of every list.</summary>
    private static void DropNulls(JsonTypeInfo contract)
    {
        // Arrays are left out because their size is fixed, so Clear and Add would throw.
        if (contract.Kind == JsonTypeInfoKind.Enumerable && contract.Type.IsAssignableTo(typeof(IList)) && !contract.Type.IsArray)
            contract.OnDeserialized = RemoveNulls;

        static void RemoveNulls(object list)
        {
            var items = (IList)list;
            // A List<int> can hold no null, so it answers false and is left as it is.
            if (!items.Contains(null))
                return;

            // The copy must be made before Clear, since a lazy query would then run over an
            // emptied list. [a, null, b] becomes [a, b] in the same list object.
            var things = items.Cast<object?>().Where(item => item is not null).ToArray();
            items.Clear();
            things.ForEach(thing => items.Add(thing));
        }
    }

    private static void OpenPrivateMembers(JsonTypeInfo contract)
    {
        if (contract.Kind != JsonTypeInfoKind.Object || contract.Type.IsAbstract)
            return;

        // A creator that the resolver has already found is kept.
        if (contract.Type.GetConstructor(Hidden | BindingFlags.Public, Type.EmptyTypes) is { } constructor)
            contract.CreateObject ??= () => constructor.Invoke(null);

        foreach (var member in contract.Properties.Where(member => member.Get is not null))
        {
            // CanWrite is also true for a private setter, which reflection can call.
            if (member.Set is null && member.AttributeProvider is PropertyInfo { CanWrite: true } property)
                member.Set = property.SetValue;
            else if (member.Set is null && member.PropertyType.IsAssignableTo(typeof(ICollection)))
                member.Set = (_, _) => { }; // Filled in place.

            // A JSON null leaves what the record itself begins with.
            if (member.Set is { } set && !member.PropertyType.IsValueType)
                member.Set = (record, value) => set(record, value ?? member.Get!(record));
        }

        foreach (var field in contract.Type.GetFields(Hidden).Where(TakesPart))
        {
            // A property wins over a field of the same name in any case: beside a property Level,
            // a field level is skipped, so the contract gets no second "level".
            if (contract.Properties.Any(member => member.Name.Equals(field.Name, StringComparison.OrdinalIgnoreCase)))
                continue;

            var member = contract.CreateJsonPropertyInfo(field.FieldType, JsonNamingPolicy.CamelCase.ConvertName(field.Name));
            (member.Get, member.Set) = (field.GetValue, field.SetValue);
            contract.Properties.Add(member);
        }
    }

    /// <summary>
    /// Backing fields of auto-properties are compiler generated, and their data already travels
    /// with the property.
    /// </summary>
    private static bool TakesPart(FieldInfo field) =>
        !field.IsDefined(typeof(JsonIgnoreAttribute)) && !field.IsDefined(typeof(CompilerGeneratedAttribute));
}
