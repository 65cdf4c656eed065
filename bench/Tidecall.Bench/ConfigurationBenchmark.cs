/*
 * Times two operations on the game's configuration, each beside a plain JSON counterpart: parsing
 * it into the model beside reading and walking the document, and patching rows beside a parse and
 * rewrite. Both pairs start from the same JSON text, and the patch is built before the timing
 * begins.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Tidecall.Content.Tables;
using Tidecall.Game.Config;

namespace Tidecall.Bench;

public sealed class ConfigurationBenchmark : IBenchmark
{
    private const int PatchedRows = 100;

    public string Name => "configuration";

    public void Run()
    {
        var json = ConfigurationDocument.Json;
        Measure.Compare($"Parsing {json.Length / 1024} KB into the model, against reading and walking the JSON", calls: 3,
            () => new ModelParser().Parse(json, Model.GetSettings(), new Model()),
            () =>
            {
                using var document = JsonDocument.Parse(json);
                Walk(document.RootElement);
            });

        // Row 7, for example, yields a replace of /equipmentStats/7/dust with 7. A replace needs
        // an existing target, so the table must have at least 100 rows with that member.
        var patch = JsonSerializer.Serialize(
            Enumerable.Range(0, PatchedRows).Select(row => new { op = "replace", path = $"/equipmentStats/{row}/dust", value = row }));
        Measure.Compare($"Patching {PatchedRows} rows, against reading and writing the JSON", calls: 3,
            () => JsonPatch.Patch(json, patch),
            () => JsonNode.Parse(json)!.ToJsonString());
    }

    /// <summary>
    /// The sum means nothing in itself; it forces every name, string and number to be read, which
    /// JsonDocument puts off until asked. Booleans and nulls add 0.
    /// </summary>
    private static double Walk(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => element.EnumerateObject().Sum(member => member.Name.Length + Walk(member.Value)),
        JsonValueKind.Array => element.EnumerateArray().Sum(Walk),
        JsonValueKind.String => element.GetString()!.Length,
        JsonValueKind.Number => element.GetDouble(),
        _ => 0,
    };
}
