using System.Globalization;

namespace Tidecall.Battle;

/// <summary>How a parameter or a literal becomes the value of an input.</summary>
public static class ValueConversion
{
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
            return Parse(text, type);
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
        double number => (number + 0.0).ToString("G15", Invariant),
        float number => (number + 0f).ToString("G7", Invariant),
        IConvertible plain => plain.ToString(Invariant),
        _ => null,
    };

    private static object? Parse(string text, Type type) => Type.GetTypeCode(type) switch
    {
        TypeCode.Int32 when int.TryParse(text, Invariant, out var number) => number,
        TypeCode.Double when double.TryParse(text, Invariant, out var number) => number,
        TypeCode.Single when float.TryParse(text, Invariant, out var number) => number,
        TypeCode.Boolean when bool.TryParse(text, out var flag) => flag,
        _ => null,
    };
}
