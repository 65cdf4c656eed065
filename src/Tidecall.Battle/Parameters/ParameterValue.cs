using System.Globalization;
using System.Runtime.CompilerServices;

namespace Tidecall.Battle;

/// <summary>Any value of a parameter. Those that every blow passes around, ints, doubles and flags, need no box of their own.</summary>
internal readonly struct ParameterValue
{
    private static readonly object IntMark = new(), DoubleMark = new(), True = true, False = false;

    // The value itself, or the mark that says which kind of number it is.
    private readonly object? reference;
    private readonly double number;

    private ParameterValue(object? reference, double number = 0) => (this.reference, this.number) = (reference, number);

    public bool IsNull => reference is null;

    public static ParameterValue Of<T>(T value)
    {
        if (typeof(T) == typeof(int))
            return new(IntMark, Unsafe.BitCast<T, int>(value));
        if (typeof(T) == typeof(double))
            return new(DoubleMark, Unsafe.BitCast<T, double>(value));
        if (typeof(T) == typeof(bool))
            return new(Unsafe.BitCast<T, bool>(value) ? True : False);
        return new(value);
    }

    public object? ToObject()
    {
        if (reference == IntMark)
            return (int)number;
        return reference == DoubleMark ? number : reference;
    }

    /// <summary>The common ways to an int or a double, as <see cref="ValueConversion"/> goes them; false leaves the value to it.</summary>
    public bool TryGetNumber<T>(out T value)
    {
        if (typeof(T) == typeof(int) && AsInt() is { } whole)
        {
            value = Unsafe.BitCast<int, T>(whole);
            return true;
        }

        if (typeof(T) == typeof(double) && AsDouble() is { } real)
        {
            value = Unsafe.BitCast<double, T>(real);
            return true;
        }

        value = default!;
        return false;
    }

    private int? AsInt()
    {
        if (reference == IntMark)
            return (int)number;
        return reference is string text && int.TryParse(text, CultureInfo.InvariantCulture, out var parsed) ? parsed : null;
    }

    private double? AsDouble()
    {
        if (reference == IntMark || reference == DoubleMark)
            return number;
        return reference is string text && double.TryParse(text, CultureInfo.InvariantCulture, out var parsed) ? parsed : null;
    }
}
