using System.Globalization;

namespace Tidecall.Battle;

/// <summary>How a parameter or a literal becomes the value of an input.</summary>
public static class ValueConversion
{
    internal const string DoubleFormat = "G15";

    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    /// <summary>The value as the given type, or null when it can't be one. Numbers are rounded to whole ones half to even.</summary>
    public static object? TryChangeType(object? value, Type type)
    {
        if (value is null || type.IsInstanceOfType(value))
            return value;
        if (type.IsEnum)
            return value is string name && Enum.TryParse(type, name, out var member) ? member : null;
        if (type == typeof(string))
            return ToText(value);
        if (value is string text)
            return ParameterValue.Parse(text, type).ToObject();
        if (value is not IConvertible)
            return null;

        try
        {
            return Convert.ChangeType(value, type, Invariant);
        }
        catch (Exception failure) when (failure is OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    /// <summary>Numbers are written with as many digits as the server writes them.</summary>
    private static string? ToText(object value) => value switch
    {
        double number => (number + 0.0).ToString(DoubleFormat, Invariant),
        float number => (number + 0f).ToString("G7", Invariant),
        IConvertible plain => plain.ToString(Invariant),
        _ => null,
    };
}
