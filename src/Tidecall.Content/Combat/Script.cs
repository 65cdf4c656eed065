using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>
/// Writes a sequence of the simulation's action texts. An input is a number, or a text that names a parameter;
/// no parameter may be named like a stat or another enum member, since a parameter hides the literal.
/// </summary>
public sealed class Script
{
    public const string Self = "Self", Focus = "Focus", Owner = "Owner", Multiplier = "Multiplier", Bonus = "Bonus";

    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    private readonly List<string> actions = [];
    private readonly List<string> resources;

    public Script(string visualAction = "") : this(visualAction, [])
    {
    }

    private Script(string visualAction, List<string> resources)
    {
        VisualAction = visualAction;
        this.resources = resources;
    }

    /// <summary>The visual action that shows this sequence.</summary>
    public string VisualAction { get; }

    /// <summary>An engine object of a type, with the members of an anonymous object.</summary>
    public static JsonObject Object(string type, object? members = null)
    {
        var json = members is null ? [] : JsonSerializer.SerializeToNode(members)!.AsObject();
        json.Insert(0, "type", type);
        return json;
    }

    public static string Text(string type, object? members = null) => Object(type, members).ToJsonString(Plain);

    public Script Do(string type, object members) => Run(Text(type, members));

    /// <summary>Adds a finished action text, or a shared sequence by its name.</summary>
    public Script Run(string action)
    {
        actions.Add(action);
        return this;
    }

    public Script Delay(object seconds) => Do("Delay", new { seconds });

    public Script GetStat(string entity, StatType stat, object multiplier, string into, bool applyModifiers = true) =>
        Do("GetStat", new { entity, stat = stat.ToString(), multiplier, applyModifiers, outParam = into });

    public Script Calculate(object inputA, string operation, object inputB, string into) =>
        Do("Calculate", new { operation, inputA, inputB, outParam = into });

    public Script For(int loops, Action<Script> body) => Do("For", new { loops, loopAction = Container(body) });

    public Script ForEach(string data, string item, Action<Script> body) => Do("ForEach", new { data, item, loopAction = Container(body) });

    public Script SkipIf(string condition) => Do("SkipIterationIf", new { condition });

    public JsonObject Container(Action<Script> write)
    {
        var inner = new Script(VisualAction, resources);
        write(inner);
        return Object("ActionContainer", new { actionObjects = inner.actions });
    }

    /// <summary>The "bundle/asset" address of an asset, which is noted as one to load before the battle.</summary>
    public string Use(string group, string id)
    {
        var address = $"{id}/{id}";
        if (!resources.Contains($"{group}/{address}"))
            resources.Add($"{group}/{address}");
        return address;
    }

    public ActionSequenceData Compile() => new() { Actions = [.. actions], Resources = [.. resources] };
}
