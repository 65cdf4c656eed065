/*
 * Shortens large numbers with a translated unit and words differences by their sign. DoFormatMain
 * serves the formats that FormatMain matches, while DoFormatDiff only picks a key and hands the
 * value on as the parameter "value". Both take their words from the service, so the result follows
 * the current locale.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Localization;

/// <summary>
/// Short numbers and differences. "k" counts in thousands, "K" in millions too, and "$" like "K" but only from 100,000 on;
/// digits after the letter say how many decimals to keep.
/// </summary>
public sealed partial class TcNumberFormatter(ILocalizationService localizationService, Logger logger)
{
    public const string FormatDiff = "diff", FormatCurrency = "$";
    public const int DefaultPrecision = 2;

    // Whole numbers in millions have no more decimals than this.
    private const int MaxPrecision = 6;

    [GeneratedRegex(@"^(?<key>[kK$])(?<precision>\d+)?$")]
    private static partial Regex FormatMain { get; }

    public void RegisterAll()
    {
        localizationService.RegisterFormatter(FormatMain, DoFormatMain);
        localizationService.RegisterFormatter(FormatDiff, DoFormatDiff);
    }

    private string DoFormatMain(string format, object arg)
    {
        if (arg is not (int or uint or long or ulong or byte or float or double or decimal))
        {
            logger.LogRelease(LogLevel.Error, $"Unexpected argument '{arg}'. Expected to be of type int");
            return arg.ToString() ?? "";
        }

        var value = Convert.ToInt64(arg, CultureInfo.InvariantCulture);
        // Negative values are below either limit too and stay unshortened.
        if (value < (format.StartsWith(FormatCurrency, StringComparison.Ordinal) ? 100_000 : 1_000))
            return value.ToString(CultureInfo.InvariantCulture);

        // A bare letter means DefaultPrecision; "K1" means one decimal, and "K9" is cut to
        // MaxPrecision.
        var precision = format.Length > 1
            ? Math.Min(int.Parse(format.AsSpan(1), CultureInfo.InvariantCulture), MaxPrecision)
            : DefaultPrecision;
        var (unit, word) = format[0] != 'k' && value >= 1_000_000 ? (1_000_000m, "Numbers_Short_P6") : (1_000m, "Numbers_Short_P3");
        // Cutting towards zero never overstates: 999,999 with "K" gives 999.99 and not 1000, and
        // 1,259,999 gives 1.25 millions.
        var rounded = Math.Round(value / unit, precision, MidpointRounding.ToZero);
        return rounded.ToString("0.######", CultureInfo.InvariantCulture) + localizationService.GetTranslation(word);
    }

    private string DoFormatDiff(string format, object arg)
    {
        // Text that is no number throws here; LocalizationFormatter.Format catches it and shows
        // the value.
        var key = Convert.ToDouble(arg, CultureInfo.InvariantCulture) switch
        {
            > 0 => "Stat_Text_DiffPositive",
            0 => "Stat_Text_DiffZero",
            _ => "Stat_Text_DiffNegative",
        };
        return localizationService.GetTranslation(key, "value", arg);
    }
}
