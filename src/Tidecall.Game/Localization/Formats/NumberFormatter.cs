/*
 * Registers two families of formats: one ends in whole numbers, the other in percentages. Both
 * first turn text into a number with ReadNumber, then check the type; a value that doesn't fit
 * goes through Unexpected, which TimeFormatter shares, and is logged and shown as it is.
 */
using System.Globalization;

namespace Tidecall.Game.Localization;

/// <summary>Signs, rounding and percentages. "%%" multiplies by 100, and a digit after it says how many decimals to keep.</summary>
public sealed class NumberFormatter(ILocalizationService localizationService)
{
    private static readonly string[] IntFormats = ["+", "x", "ceil", "floor", "round"];
    private static readonly string[] FloatFormats = ["%", "%0", "%1", "%2", "%%", "%%0", "%%1", "%%2"];

    public void RegisterAll()
    {
        Array.ForEach(IntFormats, format => localizationService.RegisterFormatter(format, DoFormatInt));
        Array.ForEach(FloatFormats, format => localizationService.RegisterFormatter(format, DoFormatFloat));
    }

    internal static string Unexpected(object arg, string expectedType)
    {
        PlatformLog.Error($"Unexpected argument '{arg}'. Expected to be of type {expectedType}");
        return arg.ToString() ?? "";
    }

    private static object ReadNumber(object arg) =>
        arg is string text && double.TryParse(text, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : arg;

    private static string DoFormatInt(string format, object arg)
    {
        arg = ReadNumber(arg);
        if (arg is not (int or uint or long or ulong or byte or float or double))
            return Unexpected(arg, "int");

        // ToInt64 rounds halves to the even neighbour, so 2.5 gives 2 and 3.5 gives 4, while
        // "ceil" gives 3 for 2.5.
        var value = (format, arg) switch
        {
            ("ceil", float or double) => Convert.ToInt64(Math.Ceiling(Convert.ToDouble(arg, CultureInfo.InvariantCulture))),
            ("floor", float or double) => Convert.ToInt64(Math.Floor(Convert.ToDouble(arg, CultureInfo.InvariantCulture))),
            _ => Convert.ToInt64(arg, CultureInfo.InvariantCulture),
        };
        // Only positive values get the prefix: 5 becomes "+5", but 0 and -3 stay "0" and "-3".
        return format is "+" or "x" && value > 0 ? format + value : value.ToString(CultureInfo.InvariantCulture);
    }

    private static string DoFormatFloat(string format, object arg)
    {
        arg = ReadNumber(arg);
        if (arg is not (float or double))
            return Unexpected(arg, "float");

        // With "%%1", 0.1234 becomes 12.34, keeps one digit and shows as "12.3%". Without a digit
        // it rounds to whole percents, halves to even.
        var percent = Convert.ToDecimal(arg, CultureInfo.InvariantCulture) * (format.StartsWith("%%", StringComparison.Ordinal) ? 100 : 1);
        var digits = char.IsDigit(format[^1]) ? format[^1] - '0' : 0;
        return Math.Round(percent, digits).ToString("0.###", CultureInfo.InvariantCulture) + "%";
    }
}
