/*
 * Takes a timestamp when created and logs the elapsed seconds when disposed, through the given
 * action or else the shared default. With neither, it logs nothing.
 */
using System.Diagnostics;

namespace Tidecall.Core;

/// <summary>Times a <c>using</c> block and logs how long it took.</summary>
public sealed class PerformanceCheck(string? title, Action<string>? log = null) : IDisposable
{
    private readonly long start = Stopwatch.GetTimestamp();

    public static Action<string>? DefaultLogAction { get; set; }

    /// <summary>
    /// Until this runs or an action is assigned, there is no default.
    /// </summary>
    public static void Reset() => DefaultLogAction = text => PlatformLog.Info(text);

    public void Dispose() =>
        (log ?? DefaultLogAction)?.Invoke($"'{title}' was executed in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.000} seconds");
}
