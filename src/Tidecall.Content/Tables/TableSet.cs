using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Tidecall.Game.Config;

namespace Tidecall.Content.Tables;

/// <summary>A configuration document in the making. A row is any object whose properties are named like its columns.</summary>
internal sealed class TableSet
{
    private static readonly JsonSerializerOptions Options = new()
    {
        Converters = { new JsonStringEnumConverter() },
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    private readonly JsonObject tables = [];

    public TableSet(int version)
    {
        tables["modelVersion"] = version;
        var registry = Model.GetSettings();
        foreach (var name in registry.TypeByTable.Keys.Concat(registry.TypeByJoinTable.Keys))
            tables[name] = new JsonArray();
    }

    public Dictionary<string, string> Texts { get; } = [];

    /// <summary>The value at a step of a curve that grows by the same factor at each step, counted from 1.</summary>
    public static int Grown(double first, double factor, int step) => Round(first * Math.Pow(factor, step - 1));

    public static int Round(double value) => (int)Math.Round(value, MidpointRounding.AwayFromZero);

    /// <summary>Adds one row with the columns of all the parts.</summary>
    public void Add(string table, params object[] parts) =>
        (tables[table] ?? throw new ArgumentException($"There is no table {table}")).AsArray().Add(Row(parts));

    /// <summary>Writes a table that is a single object.</summary>
    public void Set(string table, params object[] parts) => tables.Add(table, Row(parts));

    /// <summary>Notes the English for a translation key and returns the key.</summary>
    public string Text(string key, string english)
    {
        Texts.Add(key, english);
        return key;
    }

    public string ToJson() => tables.ToJsonString(Options);

    private static JsonObject Row(object[] parts) => new(parts
        .SelectMany(part => JsonSerializer.SerializeToNode(part, Options)!.AsObject())
        .Select(column => KeyValuePair.Create(column.Key, column.Value?.DeepClone())));
}

/// <summary>The two columns that name an asset which has a bundle of its own name.</summary>
internal sealed record OwnBundle(string AssetName)
{
    public string AssetBundle => AssetName;
}
