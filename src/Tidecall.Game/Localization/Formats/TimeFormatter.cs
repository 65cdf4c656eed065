/*
 * Splits a duration into days, hours, minutes and seconds and joins a run of neighbouring units,
 * each followed by its translated name.
 */
using System.Globalization;

namespace Tidecall.Game.Localization;

/// <summary>Durations such as "5h 30m". The digit in a format's name says how many units are shown.</summary>
public sealed class TimeFormatter(ILocalizationService localizationService)
{
    private static readonly string[] UnitKeys = ["days", "hours", "minutes", "seconds"];
    private static readonly (string Format, int Units)[] Formats = [("days", 1), ("time", 2), ("time2", 2), ("time3", 3), ("time4", 4)];

    public void RegisterAll()
    {
        foreach (var (format, units) in Formats)
            localizationService.RegisterFormatter(format, (_, arg) => DoFormat(units, arg));
    }

    private string DoFormat(int units, object arg)
    {
        if (arg is string text && TimeSpan.TryParse(text, CultureInfo.InvariantCulture, out var read))
            arg = read;
        if (arg is not TimeSpan span)
            return NumberFormatter.Unexpected(arg, "'TimeSpan'");

        int[] parts = [span.Days, span.Hours, span.Minutes, span.Seconds];
        // Begins at the largest unit in use, or at minutes for anything under an hour, but early
        // enough to fit the wanted number of units. With two units, 5:30:00 shows hours and
        // minutes, and 45 seconds shows 0 minutes and 45 seconds.
        var largest = units == 1 || span.Days > 0 ? 0 : span.Hours > 0 ? 1 : 2;
        var shown = Enumerable.Range(Math.Min(largest, parts.Length - units), units);
        return string.Join(' ', shown.Select(unit => parts[unit] + localizationService.GetTranslation(UnitKeys[unit])));
    }
}
