/*
 * Supplies the functions that read simple values from a cell. For picks one by the member's type,
 * and ValueRules falls back to nested objects when it answers null. Most malformed text throws,
 * which the parser reports as a bad cell; an empty enum gives null, an empty duration zero, and a
 * date in another form the default date.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tidecall.Game.Config;

/// <summary>How numbers, dates, durations and colours are written in a cell.</summary>
internal static partial class ScalarRules
{
    /// <summary>
    /// Keeps "1.5" the same number whatever the culture of the machine.
    /// </summary>
    private static readonly CultureInfo Invariant = CultureInfo.InvariantCulture;

    /// <summary>Days, hours, minutes and seconds, each in seconds.</summary>
    private static readonly long[] Units = [86400, 3600, 60, 1];

    /// <summary>
    /// Accepts "2024.03.05 07:30", with or without seconds.
    /// </summary>
    [GeneratedRegex(@"^(?<y>\d{4})\.(?<m>\d{2})\.(?<d>\d{2}) (?<hh>\d{2}):(?<mm>\d{2})(:(?<ss>\d{2}))?$")]
    private static partial Regex DatePattern { get; }

    /// <summary>
    /// Each part is optional but the order is fixed: "1d 2h" and "90m" match, "2h 1d" doesn't. A
    /// bare "90" has no unit and falls through to the other forms.
    /// </summary>
    [GeneratedRegex(@"^(?:(?<d>\d+)d)?\ ?(?:(?<h>\d+)h)?\ ?(?:(?<m>\d+)m)?\ ?(?:(?<s>\d+)s)?$")]
    private static partial Regex UnitPattern { get; }

    /// <summary>The rule of a type, or null when it is no scalar.</summary>
    public static Func<Cell, object?>? For(Type type, DurationFormat durationFormat) => type switch
    {
        { IsEnum: true } => cell => cell.Text is { Length: > 0 } text ? Enum.Parse(type, text) : null,
        _ when type == typeof(string) => cell => cell.Text,
        _ when type == typeof(bool) => cell => bool.Parse(cell.Text),
        _ when type == typeof(int) => cell => checked((int)Integer(cell)),
        _ when type == typeof(long) => cell => Integer(cell),
        _ when type == typeof(float) => cell => Float(cell.Text),
        _ when type == typeof(double) => cell => double.Parse(cell.Text, NumberStyles.Float, Invariant),
        _ when type == typeof(DateTime) => cell => Date(cell.Text),
        _ when type == typeof(TimeSpan) => cell => Duration(cell.Text, durationFormat),
        _ when type == typeof(Color) => cell => Colour(cell.Text.Trim()),
        _ => null,
    };

    /// <summary>
    /// A piece of a list has no JSON kind and is parsed as text, where "2.7" fails. A JSON number
    /// with a fraction is cut instead: 2.7 becomes 2. Values outside the range of long, or of int
    /// for int members, throw.
    /// </summary>
    private static long Integer(Cell cell)
    {
        if (cell.Kind != JsonValueKind.Number)
            return long.Parse(cell.Text, Invariant);
        return cell.Json.TryGetInt64(out var whole) ? whole : checked((long)cell.Json.GetSingle());
    }

    private static float Float(string text) => float.Parse(text, NumberStyles.Float, Invariant);

    private static DateTime Date(string text)
    {
        // Text of another form gives the default date without an error, while a matching but
        // impossible one, such as month 13, throws.
        if (DatePattern.Match(text) is not { Success: true } date)
            return default;
        return new DateTime(
            Group(date, "y"), Group(date, "m"), Group(date, "d"),
            Group(date, "hh"), Group(date, "mm"), Group(date, "ss"), DateTimeKind.Utc);
    }

    private static TimeSpan Duration(string text, DurationFormat format)
    {
        if (text.Length == 0)
            return TimeSpan.Zero;
        if (format == DurationFormat.Auto && UnitPattern.Match(text) is { Success: true } units)
            return new TimeSpan(Group(units, "d"), Group(units, "h"), Group(units, "m"), Group(units, "s"));

        var pieces = text.Split(':');
        // Without a colon the automatic format means seconds, and fractions are allowed. The
        // Seconds format reads only the first piece.
        if (format == DurationFormat.Seconds || format == DurationFormat.Auto && pieces.Length == 1)
            return TimeUtils.FromSeconds(double.Parse(pieces[0], NumberStyles.Float, Invariant));

        // Pieces are counted from the end, the last one being the format's smallest unit. In Auto,
        // "1:30" gives 30 × 1 + 1 × 60 = 90 seconds; as DHM it gives 30 × 60 + 1 × 3600 = 5400.
        // The smaller of the two counts keeps both indexes in range when pieces are missing.
        var unitCount = format switch { DurationFormat.DH => 2, DurationFormat.DHM => 3, _ => 4 };
        var total = 0L;
        for (var fromEnd = 1; fromEnd <= Math.Min(unitCount, pieces.Length); fromEnd++)
            total += int.Parse(pieces[^fromEnd], Invariant) * Units[unitCount - fromEnd];
        return TimeSpan.FromSeconds(total);
    }

    private static Color Colour(string text)
    {
        // Text in brackets lists the channels as numbers, with alpha 1 when there is no fourth.
        // Otherwise it is one decimal number with alpha in the top eight bits: 4294901760 is
        // FFFF0000 in hexadecimal, so alpha is 255 / 255 = 1.
        if (text is not ['(', .. var inside, ')'])
        {
            var argb = (uint)long.Parse(text, Invariant);
            return Color.Hex(argb, (argb >> 24) / 255f);
        }

        var channels = Array.ConvertAll(inside.Split(','), Float);
        return new Color(channels[0], channels[1], channels[2], channels.Length > 3 ? channels[3] : 1);
    }

    /// <summary>
    /// A group that took no part in the match counts as zero, which is how omitted seconds or units
    /// are read.
    /// </summary>
    private static int Group(Match match, string name) =>
        match.Groups[name] is { Success: true } group ? int.Parse(group.ValueSpan, Invariant) : 0;
}
