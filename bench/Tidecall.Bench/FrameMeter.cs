/*
 * Times the frames a host plays during a given action and keeps the dearest, as a multiple of an
 * ordinary frame. A handler on the host's steps draws and notes one Frame at a time, while Record
 * clears the list, turns full drawing on around the action and sorts the result. MeasureOrdinary
 * must come before Measure, which divides by the value it sets.
 */
using System.Runtime;
using Tidecall.Testing;

namespace Tidecall.Bench;

/// <param name="Ratio">In ordinary frames.</param>
public sealed record DearestFrame(string What, double Ratio, string Details);

/// <summary>Draws a host's frames and notes the dearest of a stretch, in processor time of the main thread.</summary>
public sealed class FrameMeter
{
    /// <summary>
    /// Has room for many frames from the outset, so that growing the list does not fall into a
    /// measured one.
    /// </summary>
    private readonly List<Frame> frames = new(10_000);
    private Frame before;
    private double ordinary;
    private bool isRecording;

    public FrameMeter(TestHost host, Action draw) => host.Stepped += () =>
    {
        // Between recordings it draws about one frame in eight, as nothing is noted for the
        // results there and drawing costs time.
        if (!Workload.IsDrawn(oneIn: isRecording ? 1 : 8))
            return;

        var stepped = ProcessorTime.Milliseconds;
        draw();
        var now = Frame.Now;
        // The whole runs from the end of the previous drawn frame, so it includes the step. With
        // 100 before, 104 after the step and 110 after drawing, the whole is 10 ms and the drawing
        // 6.
        frames.Add(now.Since(before) with { Drawing = now.Whole - stepped });
        before = now;
    };

    public List<DearestFrame> Results { get; } = [];

    public void MeasureOrdinary(Action play)
    {
        Record(play);
        // The median of the sorted frames, which a few slow ones do not shift. The action must
        // draw at least one frame, here and in Measure.
        ordinary = frames[frames.Count / 2].Whole;
    }

    public void Measure(string what, Action play)
    {
        Record(play);
        var worst = frames[^1];
        Results.Add(new DearestFrame(what, worst.Whole / ordinary,
            $"{worst.Whole:0.0} ms beside {ordinary:0.0}: drawing {worst.Drawing:0}, compiling {worst.Compiling:0}, "
            + $"collecting {worst.Collecting:0}"));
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
