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

    /// <summary>The median milliseconds that a call costs all threads, a software renderer's too. The candidates take turns.</summary>
    public static double[] SideBySide(int calls, params Action[] candidates)
    {
        var rounds = Enumerable.Range(0, Workload.Of(9)).Select(_ => Array.ConvertAll(candidates, Once)).ToList();
        return [.. candidates.Select((_, i) => rounds.Select(round => round[i]).Order().ElementAt(rounds.Count / 2))];

        double Once(Action action)
        {
            var start = Environment.CpuUsage.TotalTime;
            for (var i = 0; i < Workload.Of(calls); i++)
                action();
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / calls;
        }
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out Reading time);

    private readonly record struct Reading(long Seconds, long Nanoseconds);
}
