/*
 * Keeps parameters by name as ParameterValue and offers reads of differing strictness. Get<T>
 * casts and throws on a value of another type, GetAs gives default instead, and GetAsInt and
 * GetAsDouble also convert numbers and text. Get gives null both for an absent name and for a
 * stored null; Has and GetAs tell them apart. GetValue and SetValue pass the struct itself, so
 * ParameterWrapper can move numbers without boxing them here.
 */
using System.Globalization;

namespace Tidecall.Battle;

/// <summary>The named values through which actions talk to each other.</summary>
public sealed class ParameterSet
{
    private Dictionary<string, ParameterValue> parameters = [];

    public ParameterSet()
    {
    }

    public ParameterSet(Dictionary<string, object?> values)
    {
        foreach (var (name, value) in values)
            Set(name, value);
    }

    public bool Has(string name) => parameters.ContainsKey(name);

    public bool Has(BuiltInParameterBase builtIn) => Has(builtIn.Name);

    public object? Get(string name) => GetValue(name).ToObject();

    public T? Get<T>(BuiltInParameter<T> builtIn) => Get(builtIn.Name) is { } value ? (T)value : default;

    /// <summary>
    /// Removes the parameter even when its value is null, so a second call gives default.
    /// </summary>
    public T? GetAndConsume<T>(BuiltInParameter<T> builtIn) =>
        parameters.Remove(builtIn.Name, out var stored) && stored.ToObject() is { } value ? (T)value : default;

    /// <summary>The default value stands in only for an absent parameter, not for one of another type.</summary>
    public T? GetAs<T>(string name, T? defaultValue = default)
    {
        if (!parameters.TryGetValue(name, out var value))
            return defaultValue;
        return value.ToObject() is T match ? match : default;
    }

    /// <summary>
    /// Text must be a whole number: "7" gives 7 and "7.5" the default, whereas the number 7.5 goes
    /// to ExactMath.Truncate. Flags and other objects give the default too.
    /// </summary>
    public int GetAsInt(string name, int defaultValue = 0) => Get(name) switch
    {
        int number => number,
        double number => ExactMath.Truncate(number),
        float number => ExactMath.Truncate(number),
        string text when int.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => number,
        _ => defaultValue,
    };

    public double GetAsDouble(string name, double defaultValue = 0) => Get(name) switch
    {
        int number => number,
        double number => number,
        float number => number,
        string text when double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) => number,
        _ => defaultValue,
    };

    /// <summary>
    /// Null is stored, not removed: Has then gives true, and GetAs no longer falls back on its
    /// defaultValue.
    /// </summary>
    public void Set(string name, object? value) => SetValue(name, ParameterValue.Of(value));

    public void Set<T>(BuiltInParameter<T> builtIn, T? value) => SetValue(builtIn.Name, ParameterValue.Of(value));

    public bool Unset(string name) => parameters.Remove(name);

    public bool Unset(BuiltInParameterBase builtIn) => Unset(builtIn.Name);

    /// <summary>Drops everything but the lasting built-in parameters.</summary>
    public void Clean() => parameters = parameters.Where(pair => BuiltInParameters.All.Any(kept => kept.Name == pair.Key)).ToDictionary();

    public ParameterSet Clone(BattlePool pool)
    {
        var copy = pool.NewParameterSet();
        // The copy is shallow: a list or entity held as a value is shared with the source.
        foreach (var (name, value) in parameters)
            copy.SetValue(name, value);
        return copy;
    }

    internal ParameterValue GetValue(string name) => parameters.TryGetValue(name, out var value) ? value : default;

    internal void SetValue(string name, ParameterValue value) => parameters[name] = value;

    internal void Clear() => parameters.Clear();

    internal void SetTexts(Dictionary<string, string> texts)
    {
        foreach (var (name, text) in texts)
        {
            // An empty text leaves the parameter as it was, so a reader's default can still apply.
            if (!string.IsNullOrEmpty(text))
                Set(name, text);
        }
    }
}
