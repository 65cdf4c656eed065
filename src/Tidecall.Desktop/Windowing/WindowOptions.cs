/*
 * Looks up options in the command line by name, taking the word after a name's first occurrence as
 * its value. Size and Seconds parse what Text finds. An absent option gives null, while a missing
 * or malformed value throws StartFailure, and that only when the property or method is used, not
 * at construction.
 */
using System.Globalization;

namespace Tidecall.Desktop;

/// <summary>The arguments that concern the window. The game sees them too and picks its own.</summary>
public sealed class WindowOptions(string[] arguments)
{
    private const int LargestSide = 8192;

    /// <summary>--size WIDTHxHEIGHT</summary>
    public Vector2? Size => Text("--size")?.Split('x') switch
    {
        null => null,
        [var x, var y] when int.TryParse(x, out var width) && int.TryParse(y, out var height)
            && Math.Min(width, height) > 0 && Math.Max(width, height) <= LargestSide => new Vector2(width, height),
        _ => throw new StartFailure($"--size needs a width and a height in pixels, such as 720x1280, and none over {LargestSide}."),
    };

    /// <summary>--picture FILE: where the last frame is written.</summary>
    public string? Picture => Text("--picture");

    /// <summary>
    /// The invariant culture reads 1.5 alike on every machine; NaN fails the comparison and is
    /// refused like a negative number.
    /// </summary>
    public float? Seconds(string name) => Text(name) switch
    {
        null => null,
        var text when float.TryParse(text, CultureInfo.InvariantCulture, out var seconds) && seconds >= 0 => seconds,
        _ => throw new StartFailure($"{name} needs a number of seconds."),
    };

    public string? Text(string name) => Array.IndexOf(arguments, name) is >= 0 and var index
        ? arguments.ElementAtOrDefault(index + 1) is { Length: > 0 } value ? value : throw new StartFailure($"{name} needs a value.")
        : null;
}
