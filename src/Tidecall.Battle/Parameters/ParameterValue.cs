/*
 * Holds a parameter value in two fields, so that common numbers and flags pass through without
 * allocation. For an unboxed number, reference is one of the static Kind markers and number has
 * the value; otherwise reference is the value itself, and null means no value. Of builds it,
 * ChangeType converts it to a wanted type, and Is takes it out as exactly that type; ToObject
 * makes an ordinary object, boxing where needed. Text or numbers that don't fit the wanted type
 * become the null value.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Tidecall.Battle;

/// <summary>Any value of a parameter. Numbers, flags and numbers written as text need no object of their own.</summary>
public readonly struct ParameterValue
{
    /// <summary>
    /// Enough for Write: a long G15 text such as -1.23456789012345E-308 takes 22 characters.
    /// </summary>
    private const int MaxNumberLength = 32;

    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;
    private static readonly Kind Int = new(typeof(int)), Float = new(typeof(float)), Double = new(typeof(double));
    /// <summary>
    /// Marks a number that reads as a string; its text is written only when asked for.
    /// </summary>
    private static readonly Kind Text = new(typeof(string));
    private static readonly object True = true, False = false;

    // The value itself, or the kind of the number.
    private readonly object? reference;
    private readonly double number;

    private ParameterValue(object? reference, double number = 0) => (this.reference, this.number) = (reference, number);

    public bool IsNull => reference is null;

    internal Type? Type => reference is Kind kind ? kind.Type : reference?.GetType();

    public static ParameterValue Of<T>(T value)
    {
        if (typeof(T) == typeof(ParameterValue))
            return Unsafe.BitCast<T, ParameterValue>(value);
        if (typeof(T) == typeof(int))
            return new(Int, Unsafe.BitCast<T, int>(value));
        if (typeof(T) == typeof(double))
            return new(Double, Unsafe.BitCast<T, double>(value));
        if (typeof(T) == typeof(bool))
            return new(Unsafe.BitCast<T, bool>(value) ? True : False);
        // Floats, and numbers typed as object, end here and stay boxed.
        return new(value);
    }

    public object? ToObject()
    {
        if (reference is not Kind)
            return reference;
        if (reference == Text)
            return new string(Write(stackalloc char[MaxNumberLength]));
        if (reference == Int)
            return (int)number;
        // Without the cast to object, the float would widen to double before boxing.
        return reference == Float ? (object)(float)number : number;
    }

    /// <summary>What <see cref="ValueConversion.TryChangeType"/> gives, without a box on the common ways.</summary>
    internal ParameterValue ChangeType(Type type)
    {
        if (IsNull || Type == type)
            return this;
        if (reference == Double && type == typeof(string))
            return new(Text, number);
        if (type != typeof(int) && type != typeof(double) && type != typeof(float) && type != typeof(bool))
            return new(ValueConversion.TryChangeType(ToObject(), type));

        // Text is written out and parsed, not cast, so that it acts like any other string: as int,
        // the text 2.5 gives null, while the number 2.5 gives 2. Its case must precede the plain
        // Kind.
        return reference switch
        {
            string text => Parse(text, type),
            Kind when reference == Text => Parse(Write(stackalloc char[MaxNumberLength]), type),
            Kind => Convert(number, type),
            bool flag => Convert(flag ? 1 : 0, type),
            _ => new(ValueConversion.TryChangeType(reference, type)),
        };
    }

    /// <summary>Takes the value out, if it has that type.</summary>
    internal bool Is<T>(out T value)
    {
        // Nothing is converted: an int asked for as double gives false.
        if (typeof(T) == typeof(ParameterValue))
            value = Unsafe.BitCast<ParameterValue, T>(this);
        else if (typeof(T) == typeof(int) && reference == Int)
            value = Unsafe.BitCast<int, T>((int)number);
        else if (typeof(T) == typeof(double) && reference == Double)
            value = Unsafe.BitCast<double, T>(number);
        else if ((reference is Kind kind && kind.Type != typeof(T) ? null : ToObject()) is T match)
            value = match;
        else
        {
            value = default!;
            return false;
        }

        return true;
    }

    internal static ParameterValue Parse(ReadOnlySpan<char> text, Type type)
    {
        if (type == typeof(int))
            return int.TryParse(text, Invariant, out var whole) ? Of(whole) : default;
        if (type == typeof(double))
            return double.TryParse(text, Invariant, out var real) ? Of(real) : default;
        if (type == typeof(float))
            return float.TryParse(text, Invariant, out var single) ? new(Float, single) : default;
        return type == typeof(bool) && bool.TryParse(text, out var flag) ? Of(flag) : default;
    }

    private static ParameterValue Convert(double number, Type type)
    {
        // Rounds half to even before the range check, so 2.5 gives 2 and 3.5 gives 4; NaN and 3e9
        // give null.
        if (type == typeof(int))
            return Math.Round(number) is >= int.MinValue and <= int.MaxValue and var whole ? Of((int)whole) : default;
        if (type == typeof(float))
            return new(Float, (float)number);
        return type == typeof(bool) ? Of(number != 0) : Of(number);
    }

    /// <summary>
    /// Adding 0.0 turns negative zero into zero, so that it isn't written as -0. The result lies in
    /// the caller's buffer.
    /// </summary>
    private Span<char> Write(Span<char> buffer)
    {
        (number + 0.0).TryFormat(buffer, out var length, ValueConversion.DoubleFormat, Invariant);
        return buffer[..length];
    }

    private sealed class Kind(Type type)
    {
        public Type Type => type;
    }
}
