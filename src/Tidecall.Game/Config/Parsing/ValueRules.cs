/*
 * Builds the reading function for a member's type by taking the type apart: containers ask For
 * again for their elements, and other types become references, scalars or nested objects.
 * References go back to the parser through findRecord and nested JSON through assignMembers, so
 * reading one cell can fill other records. The functions throw on bad input and leave the
 * reporting to the parser. An empty container comes from a shared instance, so a holder must not
 * change a collection it was given.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json;

namespace Tidecall.Game.Config;

/// <summary>Chooses, once for each member, the function that turns a cell into a value of the member's type.</summary>
internal sealed class ValueRules(string[]? separators, Func<string, object?> findRecord, Action<object, JsonElement> assignMembers)
{
    /// <summary>
    /// Drops empty pieces, so with a comma as separator "a, ,b" gives just "a" and "b".
    /// </summary>
    private const StringSplitOptions Tidy = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;

    private readonly EmptyCollectionFactory empties = new();

    /// <summary>
    /// The order of the tests matters. A nullable type is generic too and must be unwrapped before
    /// the generic test, and a record type must be seen as a reference before NestedRule would
    /// build a second object for it.
    /// </summary>
    public Func<Cell, object?> For(Type type, ModelPropertyAttribute options)
    {
        if (type.IsArray)
            return ListRule(type.GetElementType()!, type, options, list => ToArray(list, type));
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return For(inner, options);
        if (type.IsGenericType)
            return ContainerRule(type, options) ?? NestedRule(type, options);
        if (type.IsAssignableTo(typeof(IIdentifiable)))
            return cell => Reference(cell.Text, type);
        return ScalarRules.For(type, options.DurationFormat) ?? NestedRule(type, options);
    }

    private static Array ToArray(IList list, Type type)
    {
        var array = Array.CreateInstanceFromArrayType(type, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>
    /// Tries which concrete collection can be stored in the declared type: IReadOnlyList&lt;int&gt;
    /// and IEnumerable&lt;int&gt; get a List, ISet&lt;int&gt; a HashSet. Null means that the
    /// generic type is no known container, and For then treats it as a nested object.
    /// </summary>
    private Func<Cell, object?>? ContainerRule(Type type, ModelPropertyAttribute options)
    {
        var arguments = type.GetGenericArguments();
        if (arguments is [var element])
        {
            if (Fitting(typeof(List<>)) is { } list)
                return ListRule(element, list, options, items => items);
            if (Fitting(typeof(HashSet<>)) is { } set)
                return ListRule(element, set, options, items => Activator.CreateInstance(set, items)!);
        }

        return arguments is [var key, var value] && Fitting(typeof(Dictionary<,>)) is { } map ? MapRule(key, value, map, options) : null;

        Type? Fitting(Type container) => container.MakeGenericType(arguments) is var made && made.IsAssignableTo(type) ? made : null;
    }

    private Func<Cell, object?> ListRule(Type element, Type container, ModelPropertyAttribute options, Func<IList, object> finish)
    {
        // The member's options are passed on, so a duration format also holds for each duration in
        // a list.
        var readElement = For(element, options);
        var listType = typeof(List<>).MakeGenericType(element);
        return cell =>
        {
            IList? list = null;
            foreach (var item in Elements(cell))
            {
                // A null element becomes zero in a list of value types and is dropped from a list
                // of references. An element that throws spoils the whole cell, not just itself.
                if ((readElement(item) ?? Zero(element)) is { } value)
                    (list ??= (IList)Activator.CreateInstance(listType)!).Add(value);
            }

            // The list is made only for the first value, so an empty cell ends here with the
            // shared empty collection of the declared kind.
            return list is null ? empties.Of(container) : finish(list);
        };
    }

    private Func<Cell, object?> MapRule(Type key, Type value, Type container, ModelPropertyAttribute options)
    {
        var (readKey, readValue) = (For(key, options), For(value, options));
        return cell =>
        {
            IDictionary? map = null;
            // Add throws on a repeated key, which refuses the whole map. Unlike in a list, a null
            // value of a reference type is kept, because its key still counts.
            foreach (var (name, entry) in Entries(cell))
                (map ??= (IDictionary)Activator.CreateInstance(container)!).Add(readKey(new Cell(name))!, readValue(entry) ?? Zero(value));
            return map ?? empties.Of(container);
        };
    }

    private static object? Zero(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    /// <summary>
    /// Anything but a JSON array is split as text, so a single number 5 becomes a list of one, and
    /// null, whose text is empty, a list of none.
    /// </summary>
    private IEnumerable<Cell> Elements(Cell cell) => cell.Kind == JsonValueKind.Array
        ? cell.Json.EnumerateArray().Select(element => new Cell(element))
        : cell.Text.Split(separators, Tidy).Select(piece => new Cell(piece));

    private IEnumerable<(string Key, Cell Value)> Entries(Cell cell)
    {
        if (cell.Kind == JsonValueKind.Object)
            return cell.Json.EnumerateObject().Select(property => (property.Name, new Cell(property.Value)));

        // Each entry is a text such as "a=1", found either in one separated text or in a JSON
        // array. "a=" leaves only one piece after the split and throws.
        return Elements(cell).Select(entry => entry.Text.Split('=', Tidy) is [var key, var value, ..]
            ? (key, new Cell(value))
            : throw new FormatException($"The entry '{entry.Text}' has no value"));
    }

    private object? Reference(string id, Type type)
    {
        // Empty text means no reference. Whether the member can take that null is decided when it
        // is stored.
        if (id.Length == 0)
            return null;

        // The lookup also fills the target if that hasn't happened yet, and gives null for a row
        // that was left out.
        var record = findRecord(id) ?? throw new KeyNotFoundException($"Could not find item with id '{id}'");
        return type.IsInstanceOfType(record) ? record : throw new InvalidCastException($"Item with id='{id}' is not {type.Name}");
    }

    private Func<Cell, object?> NestedRule(Type type, ModelPropertyAttribute options)
    {
        // Looks only at public constructors and takes the first with one parameter. Having none
        // matters only when Construct is called.
        var constructor = type.GetConstructors().FirstOrDefault(candidate => candidate.GetParameters().Length == 1);
        Func<Cell, object?>? readArgument = null;
        return options.ClassFormat == ClassFormat.Constructor ? Construct : Read;

        object? Read(Cell cell)
        {
            if (cell.Kind == JsonValueKind.Object)
                return Fill(cell.Json);

            var jsonOnly = options.ClassFormat == ClassFormat.Json;
            // In Auto, text that doesn't open with a brace goes to the constructor. With the Json
            // format it goes on to the parser, and a syntax error is passed to the caller.
            if (!jsonOnly && !cell.Text.AsSpan().TrimStart().StartsWith('{'))
                return Construct(cell);

            JsonElement json;
            try
            {
                json = JsonElement.Parse(JsonText.WithoutHalfPairs(cell.Text));
            }
            catch (JsonException) when (!jsonOnly)
            {
                // Text may open with a brace without being JSON; in Auto the constructor still
                // gets it.
                return Construct(cell);
            }

            return json.ValueKind == JsonValueKind.Object ? Fill(json) : null;
        }

        // If the nested object lacks a value that it needs, assignMembers throws and the
        // half-filled instance is dropped.
        object Fill(JsonElement json)
        {
            var instance = Activator.CreateInstance(type, nonPublic: true)!;
            assignMembers(instance, json);
            return instance;
        }

        object Construct(Cell cell)
        {
            // A copy constructor would ask for itself for ever.
            if (constructor?.GetParameters()[0].ParameterType is not { } parameter || parameter == type)
                throw new MissingMethodException($"{type.Name} has no constructor that takes one value");

            // Chosen at the first use, not with the rule itself, because two classes whose
            // constructors take each other would otherwise ask for rules without end.
            readArgument ??= For(parameter, options);
            // Exceptions of the constructor arrive unwrapped, so the report shows their own
            // message.
            return constructor.Invoke(BindingFlags.DoNotWrapExceptions, null, [readArgument(cell)], null);
        }
    }
}
