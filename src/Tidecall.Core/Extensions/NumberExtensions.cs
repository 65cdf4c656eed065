using System.Globalization;

namespace Tidecall.Core;

/// <summary>Whether positions are counted from 0 or from 1.</summary>
public enum NumberingType { NonNegative, Positive }

/// <summary>The truth values that a condition accepts.</summary>
[Flags]
public enum BooleanValue { False = 1, True = 2 }

public static class NumberExtensions
{
    public static bool AlmostEqual(this float a, float b) =>
        Math.Abs(b - a) < Math.Max(1e-6f * Math.Max(Math.Abs(a), Math.Abs(b)), 8 * float.Epsilon);

    public static bool AlmostZero(this float a) => a.AlmostEqual(0);

    /// <summary>Of length 1, or zero for a vector too short to have a direction.</summary>
    public static Vector3 Normalized(this Vector3 vector) => vector.LengthSquared() > 1e-10f ? Vector3.Normalize(vector) : Vector3.Zero;

    public static float Squared(this float a) => a * a;

    public static int ConvertIndex(this int index, NumberingType to, NumberingType from = NumberingType.NonNegative)
    {
        if (to == from)
            return index;
        return index < 0 ? -1 : index + (from == NumberingType.NonNegative ? 1 : -1);
    }

    /// <summary>Whole thousands, millions or billions, as far as their suffixes are given.</summary>
    public static string FormatToString(
        this int value, string? thousandSuffix = null, string? millionSuffix = null, string? billionSuffix = null) => value switch
    {
        >= 1_000_000_000 when billionSuffix.NotNullOrEmpty() => $"{value / 1_000_000_000:n0}{billionSuffix}",
        >= 1_000_000 when millionSuffix.NotNullOrEmpty() => $"{value / 1_000_000:n0}{millionSuffix}",
        >= 1_000 when thousandSuffix.NotNullOrEmpty() => $"{value / 1_000:n0}{thousandSuffix}",
        _ => $"{value:n0}",
    };

    /// <summary>42.00, 1,234, 12.3K, 1.2M, 12B.</summary>
    public static string AbbreviateXP(this long number)
    {
        if (number < 10_000)
            return number.ToString(number < 100 ? "n2" : "n0", CultureInfo.InvariantCulture);

        var lastKeptDigit = (long)Math.Pow(10, (int)Math.Log10(number) - 2);
        return (number - number % lastKeptDigit) switch
        {
            >= 10_000_000_000 and var n => $"{n / 1e9:0}B",
            >= 1_000_000_000 and var n => $"{n / 1e9:0.#}B",
            >= 10_000_000 and var n => $"{n / 1e6:0}M",
            >= 1_000_000 and var n => $"{n / 1e6:0.#}M",
            var n => $"{n / 1e3:0.#}K",
        };
    }

    /// <summary>The next member; after the last, or after a value that is no member, the first.</summary>
    public static T NextValue<T>(this T value) where T : struct, Enum
    {
        var values = Enum.GetValues<T>().Order().ToList();
        return values[(values.LastIndexOf(value) + 1) % values.Count];
    }

    public static bool Contains(this BooleanValue accepted, bool value) => accepted.HasFlag(value ? BooleanValue.True : BooleanValue.False);
}
