using System.Runtime;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <summary>Draws a host's frames and reports the dearest of a stretch, in processor time of the main thread.</summary>
public sealed class FrameMeter
{
    private const int Limit = 3;

    private readonly List<Frame> frames = new(10_000);
    private readonly List<(string What, double Ratio)> results = [];
    private Frame before;
    private double ordinary;
    private bool isRecording;

    public FrameMeter(TestHost host, Action draw) => host.Stepped += () =>
    {
        if (!isRecording && Clock.Frame % 8 != 0)
            return;

        var stepped = ProcessorTime.Milliseconds;
        draw();
        var now = Frame.Now;
        frames.Add(now.Since(before) with { Drawing = now.Whole - stepped });
        before = now;
    };

    public void MeasureOrdinary(Action play)
    {
        Record(play);
        ordinary = frames[frames.Count / 2].Whole;
        Console.WriteLine($"An ordinary frame of sailing: {ordinary:0.0} ms; the worst of {frames.Count}: {frames[^1].Whole:0.0} ms");
    }

    public void Measure(string what, Action play)
    {
        Record(play);
        var worst = frames[^1];
        results.Add((what, worst.Whole / ordinary));
        Console.WriteLine($"{what}: worst of {frames.Count} {worst.Whole:0.0} ms = {worst.Whole / ordinary:0.0} ordinary frames "
            + $"(drawing {worst.Drawing:0}, compiling {worst.Compiling:0}, collecting {worst.Collecting:0})");
    }

    public void Summarise()
    {
        var (what, ratio) = results.MaxBy(result => result.Ratio);
        Console.WriteLine($"{results.Count(result => result.Ratio > Limit)} of {results.Count} have a frame above {Limit} ordinary ones; "
            + $"the worst is {ratio:0.0} ({what})");
    }

    private void Record(Action play)
    {
        frames.Clear();
        (before, isRecording) = (Frame.Now, true);
        play();
        isRecording = false;
        frames.Sort((a, b) => a.Whole.CompareTo(b.Whole));
    }

    /// <summary>In milliseconds. The runtime counts compiling and collecting in wall time.</summary>
    private readonly record struct Frame(double Whole, double Drawing, double Compiling, double Collecting)
    {
        public static Frame Now => new(
            ProcessorTime.Milliseconds, 0, JitInfo.GetCompilationTime(currentThread: true).TotalMilliseconds,
            GC.GetTotalPauseDuration().TotalMilliseconds);

        public Frame Since(Frame start) => new(Whole - start.Whole, 0, Compiling - start.Compiling, Collecting - start.Collecting);
    }
}
