using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tidecall.Bench;

/// <summary>The time that this thread has computed, which other programs on a busy machine don't add to. Wall time outside Linux.</summary>
public static partial class ProcessorTime
{
    private const int ThreadClock = 3;

    public static double Milliseconds => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Reading time);

    private readonly record struct Reading(long Seconds, long Nanoseconds);
}
