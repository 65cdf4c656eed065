/*
 * Applies the operations of a patch to a JSON document, one after another, and returns the result
 * as text. The public Patch tries a quick parse and starts over from the texts with a slower one
 * after an ArgumentException. The private Patch hands each operation to Apply and keeps the
 * document that comes back, since an operation may replace the root. JsonPointer finds the places,
 * KindOf checks the operation's form and Spend limits growth. If an operation fails, no text is
 * returned.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Tidecall.Core;

/// <summary>JSON Patch (RFC 6902). Unlike there, a test tells integers from fractions: 1 is not 1.0.</summary>
public static class JsonPatch
{
    /// <summary>The memory that a patch may fill, in bytes. Copies of copies soon need all there is.</summary>
    private const long Budget = 128 << 20;

    /// <summary>
    /// Charged for each node on top of its text, nulls included.
    /// </summary>
    private const int BytesPerNode = 100;

    /// <summary>What is nested deeper can't be read again.</summary>
    private const int DeepestLevel = 64;

    /// <summary>
    /// Serves both as wording for messages and as the mark by which AreEqual picks the comparison
    /// of doubles.
    /// </summary>
    private const string Fraction = "a fraction";

    /// <summary>
    /// Leaves characters such as é or + as they are instead of writing them as escapes.
    /// </summary>
    private static readonly JsonSerializerOptions Compact = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <exception cref="FormatException">The document or the patch is malformed.</exception>
    /// <exception cref="ArgumentException">The patch doesn't fit the document.</exception>
    public static string Patch(string originalJson, string patchJson)
    {
        try
        {
            return Patch(originalJson, patchJson, hasDoubleNames: false);
        }
        catch (ArgumentException)
        {
            // An object that has a name twice can't be touched, unless all are read anew, which takes much longer.
            return Patch(originalJson, patchJson, hasDoubleNames: true);
        }
    }

    private static string Patch(string originalJson, string patchJson, bool hasDoubleNames)
    {
        var operations = Read(patchJson, hasDoubleNames) as JsonArray
            ?? throw new FormatException($"JsonPatch root object not a valid json array - {patchJson}");
        // Read gives null for malformed text and for a JSON null alike, so a document that is only
        // null is refused as well.
        var document = Read(originalJson, hasDoubleNames)
            ?? throw new FormatException($"originalJson not a valid json object - {originalJson}");
        // One budget covers the whole patch. Apply only draws on it; what a remove or replace
        // frees isn't paid back.
        var budget = Budget;
        foreach (var operation in operations)
        {
            try
            {
                document = Apply(operation, document, ref budget);
            }
            catch (FormatException failure)
            {
                throw new FormatException($"JsonPatch patch object invalid - {failure.Message} - patch: {Write(operation)}", failure);
            }
            catch (ArgumentException failure)
            {
                // Test reports a mismatch by ArgumentOutOfRangeException, which becomes "failed".
                // The new exception is again an ArgumentException, so the public Patch tries once
                // more.
                var what = failure is ArgumentOutOfRangeException ? "failed" : "path invalid";
                throw new ArgumentException($"JsonPatch patch {what} - {failure.Message} - patch: {Write(operation)}", failure);
            }
        }

        return Write(document);
    }

    private static JsonNode? Apply(JsonNode? operation, JsonNode? document, ref long budget)
    {
        var kind = KindOf(operation) ?? throw new FormatException($"JsonPatch patch object not a valid json object - {Write(operation)}");
        var value = operation!["value"];
        JsonPointer? source = null;
        if (kind is "move" or "copy")
        {
            source = JsonPointer.Resolve(document, operation["from"]) ?? throw new ArgumentException("can't move a scalar");
            value = source.Value.Get();
        }

        // The slashes in the path give the level at which the value will sit: 2 for "/a/b". The
        // check comes before the clone, so that a copy that is too large is never made.
        if (kind is not ("test" or "remove"))
            Spend(value, $"{operation["path"]}".AsSpan().Count('/'), ref budget);
        // A JsonNode can have only one parent, so a moved value must leave its old place first,
        // and others are cloned. The target is resolved after that: once "/a/0" has left an array,
        // the former "/a/1" is at "/a/0".
        value = kind == "move" ? source!.Value.Remove() : value?.DeepClone();

        switch (kind, JsonPointer.Resolve(document, operation["path"]))
        {
            case ("test", var target):
                Test(value, target is { } location ? location.Get() : document);
                break;
            case ("remove", null):
                throw new ArgumentException("can't remove a scalar");
            // A null pointer stands for the whole document here, so an add, replace, move or copy
            // makes the value the new document.
            case (_, null):
                return value;
            case ("remove", { } target):
                target.Remove();
                break;
            case ("replace", { } target):
                target.Replace(value);
                break;
            case (_, { } target):
                target.Add(value);
                break;
        }

        return document;
    }

    /// <summary>Null when the operation is unknown or lacks a member it needs.</summary>
    private static string? KindOf(JsonNode? operation)
    {
        if (operation is not JsonObject members || !members.ContainsKey("path"))
            return null;

        // Checks that the members are there, not what they hold, because "value": null is a valid
        // value.
        var kind = members["op"]?.ToString();
        var complete = kind switch
        {
            "add" or "replace" or "test" => members.ContainsKey("value"),
            "move" or "copy" => members.ContainsKey("from"),
            _ => kind == "remove",
        };
        return complete ? kind : null;
    }

    private static void Spend(JsonNode? value, int level, ref long budget)
    {
        // The array [1,"ab"] costs 310: 100 for itself, 102 for the 1 and 108 for the text, whose
        // quotes count too. The limits are checked before going into children, which also bounds
        // the recursion.
        budget -= BytesPerNode + (value is JsonValue scalar ? Write(scalar).Length * sizeof(char) : 0);
        if (budget < 0 || level > DeepestLevel)
            throw new ArgumentException("the document grows too large or too deep");

        if (value is JsonArray elements)
        {
            foreach (var element in elements)
                Spend(element, level + 1, ref budget);
        }
        else if (value is JsonObject members)
        {
            foreach (var (name, member) in members)
            {
                budget -= name.Length * sizeof(char);
                Spend(member, level + 1, ref budget);
            }
        }
    }

    private static void Test(JsonNode? expected, JsonNode? found)
    {
        if (!AreEqual(expected, found))
            throw new ArgumentOutOfRangeException(null, $"expected: {Write(expected)} got: {Write(found)}");
    }

    /// <summary>
    /// Objects match in any order of members. Arrays compare their counts first, since Zip stops at
    /// the shorter one. Two scalars of different kinds throw instead of giving false: 1 against 1.0
    /// can't be compared, while 1.5 equals 1.50. Other mixed pairs, such as an object and a text,
    /// are simply unequal.
    /// </summary>
    private static bool AreEqual(JsonNode? first, JsonNode? second) => (first, second) switch
    {
        (JsonObject a, JsonObject b) => a.Count == b.Count
            && a.All(member => b.TryGetPropertyValue(member.Key, out var other) && AreEqual(member.Value, other)),
        (JsonArray a, JsonArray b) => a.Count == b.Count && a.Zip(b, AreEqual).All(equal => equal),
        (JsonValue a, JsonValue b) when ScalarKind(a) != ScalarKind(b) =>
            throw new ArgumentException($"can't compare {ScalarKind(a)} with {ScalarKind(b)}"),
        (JsonValue a, JsonValue b) when ScalarKind(a) == Fraction => a.GetValue<double>().Equals(b.GetValue<double>()),
        _ => JsonNode.DeepEquals(first, second),
    };

    private static string ScalarKind(JsonValue value) => value.GetValueKind() switch
    {
        JsonValueKind.String => "a text",
        JsonValueKind.Number => value.TryGetValue(out long _) ? "an integer" : Fraction,
        _ => "a boolean",
    };

    /// <summary>
    /// JsonNode.Parse puts off the check for double names until an object is used, so that error
    /// shows up in Apply and not here.
    /// </summary>
    private static JsonNode? Read(string json, bool hasDoubleNames)
    {
        try
        {
            return hasDoubleNames ? NodeOf(JsonElement.Parse(json)) : JsonNode.Parse(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Of a name that comes twice, the last value counts, as it does for every reader of the document.</summary>
    private static JsonNode? NodeOf(JsonElement json)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Object:
                var members = new JsonObject();
                // Setting by name overwrites, so {"a":1,"a":2} becomes {"a":2}.
                foreach (var member in json.EnumerateObject())
                    members[member.Name] = NodeOf(member.Value);
                return members;
            case JsonValueKind.Array:
                return new JsonArray([.. json.EnumerateArray().Select(NodeOf)]);
            default:
                return JsonValue.Create(json);
        }
    }

    private static string Write(JsonNode? node) => node?.ToJsonString(Compact) ?? "null";
}
