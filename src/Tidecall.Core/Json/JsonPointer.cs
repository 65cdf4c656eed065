/*
 * Locates a place in a JSON tree from a pointer text such as "/a/0", so that callers can read or
 * change it there. Resolve walks the segments with Get and keeps the last container with the last
 * segment. Get, Add, Replace and Remove then act on that pair, reading the segment as Key in an
 * object and as Index in an array.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Tidecall.Core;

/// <summary>A location in a JSON document (RFC 6901): the container that holds it, and its name or index there.</summary>
internal readonly struct JsonPointer(JsonNode? container, string segment)
{
    /// <summary>
    /// Both are negative, so Get refuses them as it does an index past the end; Add alone accepts
    /// End.
    /// </summary>
    private const int End = -1, NoIndex = -99;

    /// <summary>
    /// "~1" must be decoded first: "~01" then yields "~1", while the opposite order would yield
    /// "/".
    /// </summary>
    private string Key => segment.Replace("~1", "/").Replace("~0", "~");

    /// <summary>
    /// Only plain digits make an index: "01", "+1" and a number too large for an int all give
    /// NoIndex, while "0" passes.
    /// </summary>
    private int Index => segment switch
    {
        "-" => End,
        ['0', _, ..] => NoIndex,
        _ => int.TryParse(segment, NumberStyles.None, CultureInfo.InvariantCulture, out var index) ? index : NoIndex,
    };

    /// <summary>Null for the empty pointer, which means the whole document.</summary>
    public static JsonPointer? Resolve(JsonNode? document, JsonNode? pointer)
    {
        if (pointer is not JsonValue value || !value.TryGetValue(out string? path) || path is [not '/', ..])
            throw new FormatException($"invalid path format - {pointer}");

        JsonPointer? location = null;
        // The last segment is not looked up, so Add can name a member that does not exist yet. For
        // "/a/b", "a" is read and "b" is only kept.
        foreach (var segment in path.Split('/').AsSpan(1))
            location = new JsonPointer(location is { } parent ? parent.Get() : document, segment);
        return location;
    }

    public JsonNode? Get() => container switch
    {
        JsonObject members when members.TryGetPropertyValue(Key, out var member) => member,
        JsonArray elements when Index is >= 0 and var index && index < elements.Count => elements[index],
        _ => throw NotValid(),
    };

    public void Add(JsonNode? value)
    {
        // With 3 elements, "3" and "-" both append, "1" shifts the later ones, and "4" throws. An
        // existing object member is overwritten.
        if (container is JsonObject members)
            members[Key] = value;
        else if (container is not JsonArray elements)
            throw NotValid();
        else if (Index < End || Index > elements.Count)
            throw new ArgumentException($"invalid array index: {Index}");
        else
            elements.Insert(Index == End ? elements.Count : Index, value);
    }

    public void Replace(JsonNode? value)
    {
        // Called for its exception: what is replaced must exist, and "-" is refused. Past this
        // line the container is known to be an object or array.
        Get();
        if (container is JsonArray elements)
            elements[Index] = value;
        else
            container![Key] = value;
    }

    public JsonNode? Remove()
    {
        var value = Get();
        if (container is JsonArray elements)
            elements.RemoveAt(Index);
        else
            container!.AsObject().Remove(Key);
        return value;
    }

    private ArgumentException NotValid() => new($"path not valid - {segment}");
}
