/*
 * Times actions against each other and boils the samples of each down to one median cost. Compare
 * prints the ratio of two candidates that SideBySide measured, and SideBySide has Once run each
 * candidate a number of times per round. Bytes are those allocated by the calling thread, so what
 * other threads allocate is not in them.
 */
using System.Diagnostics;

namespace Tidecall.Bench;

/// <summary>The median cost of one call.</summary>
public readonly record struct Cost(double Seconds, double Bytes)
{
    public override string ToString() => Seconds switch
    {
        < 1e-6 => $"{Seconds * 1e9:0.0} ns, {Bytes:0} B",
        < 1e-3 => $"{Seconds * 1e6:0.0} us, {Bytes:0} B",
        _ => $"{Seconds * 1e3:0.00} ms, {Bytes:0} B",
    };
}

public static class Measure
{
    /// <summary>Runs the candidates in turn, round after round, so that a busy machine slows them all alike.</summary>
    public static Cost[] SideBySide(int calls, params Action[] candidates)
    {
        int warmUpRounds = Workload.Of(3), rounds = Workload.Of(9);
        var samples = candidates.Select(_ => new List<Cost>()).ToArray();
        // Rounds below zero only warm up: with 3 and 9 it counts from -3 to 8 and keeps the
        // samples of 0 to 8.
        for (var round = -warmUpRounds; round < rounds; round++)
        {
            for (var i = 0; i < candidates.Length; i++)
            {
                var cost = Once(Workload.Of(calls), candidates[i]);
                if (round >= 0)
                    samples[i].Add(cost);
            }
        }

        // Sorted by time alone, so the bytes are those of the same round: index 4 of 9 samples, or
        // index 0 of the single one in a trial.
        return [.. samples.Select(costs => costs.OrderBy(cost => cost.Seconds).ElementAt(rounds / 2))];
    }

    public static void Compare(string what, int calls, Action ours, Action baseline)
    {
        var costs = SideBySide(calls, ours, baseline);
        Console.WriteLine($"{what}: {costs[0]}; baseline {costs[1]}; ratio {costs[0].Seconds / costs[1].Seconds:0.00}");
    }

    private static Cost Once(int calls, Action action)
    {
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < calls; i++)
            action();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        return new Cost(seconds / calls, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)calls);
    }
}
