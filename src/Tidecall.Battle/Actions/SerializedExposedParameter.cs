/*
 * Turns a type name and a piece of JSON into a parameter value. Resolve reads the two texts once
 * and keeps the result: a literal is then returned as it is, while a name is looked up in the
 * given ParameterSet on every call, as its value can change. What cannot be resolved gives an
 * empty value instead of an exception from the lookup.
 */
using System.Text.Json;

namespace Tidecall.Battle;

/// <summary>A value for a visual action: JSON of the given type, or a JSON string that names a parameter.</summary>
public sealed class SerializedExposedParameter
{
    // The name comes from downloaded data, so it can pick only among these.
    private static readonly Dictionary<string, Type> Types = new(new[]
    {
        typeof(bool), typeof(int), typeof(float), typeof(double), typeof(string), typeof(Vector2), typeof(Vector3), typeof(Vector4),
        typeof(StatType), typeof(SlotType), typeof(ClassArchetype), typeof(DamageType), typeof(StatusType), typeof(MathOperationType),
        typeof(Entity),
    }.ToDictionary(type => type.Name), StringComparer.OrdinalIgnoreCase)
    {
        // Keywords whose .NET names differ: Boolean, Int32 and Single. The keywords double and
        // string already match, because case is ignored.
        ["bool"] = typeof(bool),
        ["int"] = typeof(int),
        ["float"] = typeof(float),
    };

    /// <summary>
    /// Both texts are init-only, so a kept reading cannot go stale. A failed one is null and not
    /// kept, so an unsupported type is logged again on each call.
    /// </summary>
    private Reading? reading;

    /// <summary>A type's name, with or without its namespace and assembly.</summary>
    [ExposedObject] public string? ParamType { get; init; }

    [ExposedObject] public string? Value { get; init; }
    [ExposedObject] public string ParamName { get; init; } = "";

    internal ParameterValue Resolve(BattleContext context, ParameterSet parameters)
    {
        if (string.IsNullOrEmpty(ParamType))
            return default;
        if ((reading ??= Read(ParamType, context)) is not { } known)
            return default;
        // A JSON string counts as a name only when no literal of the type could be read from it.
        return known is { Literal: null, Name: { } name }
            ? LookUp(name, known.Type, context, parameters)
            : ParameterValue.Of(known.Literal);
    }

    private Reading? Read(string typeName, BattleContext context)
    {
        // "System.Int32, mscorlib" is cut at the comma and then at the last dot, which leaves
        // "Int32".
        if (!Types.TryGetValue(typeName.Split(',')[0].Split('.')[^1], out var type))
        {
            context.LogError($"Parameter {ParamName} has the unsupported type {EngineJson.Shorten(typeName)}");
            return null;
        }

        using var document = EngineJson.Parse(Value);
        var json = document.RootElement;
        var literal = json.ValueKind == JsonValueKind.Object ? ReadVector(json, type) : EngineJson.ReadPlain(json, type);
        return new Reading(type, literal, json.ValueKind == JsonValueKind.String ? json.GetString() : null);
    }

    private static object? ReadVector(JsonElement json, Type type)
    {
        // Missing components count as 0: {"X": 1, "y": 2} read as a Vector3 gives (1, 2, 0). An
        // object given for a type that is no vector yields null.
        var vector = new Vector4(Component("X"), Component("Y"), Component("Z"), Component("W"));
        if (type == typeof(Vector2))
            return vector.AsVector2();
        if (type == typeof(Vector3))
            return vector.AsVector3();
        return type == typeof(Vector4) ? vector : null;

        float Component(string name) => json.TryGetProperty(name, out var value) || json.TryGetProperty(name.ToLowerInvariant(), out value)
            ? EngineJson.ReadPlain(value, typeof(float)) as float? ?? 0
            : 0;
    }

    private static ParameterValue LookUp(string name, Type type, BattleContext context, ParameterSet parameters)
    {
        var found = parameters.GetValue(name);
        var value = found.ChangeType(type);
        // Tested first, so that an absent parameter is not reported as a failed conversion.
        if (found.IsNull)
            context.LogError($"Parameter resolution failed: {name} not found");
        else if (value.IsNull)
            context.LogError($"Could not convert parameter: {found.ToObject()} of type {found.Type} to {type}");
        return value;
    }

    private sealed record Reading(Type Type, object? Literal, string? Name);
}
