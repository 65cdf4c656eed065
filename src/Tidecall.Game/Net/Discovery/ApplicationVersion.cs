/*
 * Turns version text into four numbers, orders versions by them from Major down to F, and writes
 * them back as text that Parse reads to an equal version.
 */
using System.Globalization;

namespace Tidecall.Game.Net;

/// <summary>A version such as 1.2.3 or 1.2.3f7, ordered by its numbers.</summary>
public sealed record ApplicationVersion(uint Major, uint Minor = 0, uint Patch = 0, uint F = 0) : IComparable<ApplicationVersion>
{
    public static ApplicationVersion GetCurrent() => Parse(Device.Current.ProgramVersion);

    public static ApplicationVersion Parse(string text)
    {
        // The f part comes off before the dots are split: "1.2f7" gives 1, 2, 0 and 7. A fourth
        // dotted piece or a second f part is ignored.
        var halves = text.Split('f');
        var f = Number(halves, 1, nameof(F));
        var parts = halves[0].Split('.');
        return new ApplicationVersion(Number(parts, 0, nameof(Major)), Number(parts, 1, nameof(Minor)), Number(parts, 2, nameof(Patch)), f);

        uint Number(string[] pieces, int index, string name)
        {
            // A missing piece counts as 0; an empty one, as in "1..3" or "1.2f", fails to parse
            // and throws.
            if (index >= pieces.Length)
                return 0;
            return uint.TryParse(pieces[index], CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new ArgumentException($"{name} part of the version is not in the correct format for {text}");
        }
    }

    public static bool operator <(ApplicationVersion? a, ApplicationVersion? b) => Compare(a, b) < 0;

    public static bool operator >(ApplicationVersion? a, ApplicationVersion? b) => Compare(a, b) > 0;

    public static bool operator <=(ApplicationVersion? a, ApplicationVersion? b) => Compare(a, b) <= 0;

    public static bool operator >=(ApplicationVersion? a, ApplicationVersion? b) => Compare(a, b) >= 0;

    /// <summary>Every version is later than none.</summary>
    public int CompareTo(ApplicationVersion? other) =>
        other is null ? 1 : (Major, Minor, Patch, F).CompareTo((other.Major, other.Minor, other.Patch, other.F));

    /// <summary>
    /// Ondrel puts this text into its request address; 1.2.3f0 becomes 1.2.3.
    /// </summary>
    public override string ToString() => $"{Major}.{Minor}.{Patch}{(F == 0 ? "" : $"f{F}")}";

    /// <summary>
    /// The default comparer accepts null on either side: null sorts first, and two nulls are equal.
    /// </summary>
    private static int Compare(ApplicationVersion? a, ApplicationVersion? b) => Comparer<ApplicationVersion>.Default.Compare(a, b);
}
