/*
 * Makes sure that writing to the terminal returns at once even if the console accepts nothing, and
 * that the lines come out in order later. The console is swapped for a writer that blocks until
 * GoOn is set.
 */
using System.Collections.Concurrent;

namespace Tidecall.Core.Tests;

public sealed class TerminalTests
{
    [Fact]
    public void A_terminal_that_takes_nothing_holds_up_nobody()
    {
        using var stopped = new StoppedWriter();
        var console = Console.Out;
        Console.SetOut(stopped);
        try
        {
            Enumerable.Range(0, 2000).ForEach(i => Terminal.Write($"terminal {i}"));
            Assert.Empty(stopped.Lines);
            stopped.GoOn.Set();
            Assert.True(SpinWait.SpinUntil(() => stopped.Lines.Count > 1, TimeSpan.FromSeconds(20)));
            Assert.Equal(["terminal 0", "terminal 1"], stopped.Lines.Take(2));
        }
        finally
        {
            // Console.Out belongs to the whole process, so it is put back even after a failure,
            // and before the writer is disposed.
            Console.SetOut(console);
        }
    }

    private sealed class StoppedWriter : StringWriter
    {
        public ManualResetEventSlim GoOn { get; } = new();

        public ConcurrentQueue<string> Lines { get; } = [];

        public override void WriteLine(string? value)
        {
            // After five seconds the writer opens itself. If Terminal.Write waited for the
            // console, the test would then fail on a line that came too early and not hang.
            if (!GoOn.Wait(TimeSpan.FromSeconds(5)))
                GoOn.Set();
            if (value!.StartsWith("terminal "))
                Lines.Enqueue(value);
        }
    }
}
