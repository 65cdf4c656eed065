using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tidecall.Desktop;

/// <summary>
/// Polls the window. On Windows that doesn't return while the player holds the window's title or border, so a timer reaches into
/// it and runs the frames.
/// </summary>
internal sealed unsafe partial class HeldWindow : IDisposable
{
    private const int Milliseconds = 16;

    private static readonly TimeSpan LongestPoll = TimeSpan.FromMilliseconds(2 * Milliseconds);
    private static HeldWindow? current;

    private readonly Action poll, frame;
    private nint timer;
    private long? pollStart;

    public HeldWindow(Action poll, Action frame)
    {
        (this.poll, this.frame, current) = (poll, frame, this);
        StartTimer();
    }

    public void Poll()
    {
        pollStart = Stopwatch.GetTimestamp();
        poll();
        pollStart = null;
    }

    public void Dispose()
    {
        current = null;
        if (OperatingSystem.IsWindows())
            KillTimer(0, timer);
    }

    [UnmanagedCallersOnly]
    private static void OnTimer(nint window, uint message, nint id, uint time) => current?.StepIfHeld();

    private void StepIfHeld()
    {
        if (pollStart is not { } start || Stopwatch.GetElapsedTime(start) < LongestPoll)
            return;

        pollStart = null;
        frame();
        pollStart = start;

        // Due again already after a long frame, it would keep a poll from ever finding the queue empty.
        StartTimer();
    }

    private void StartTimer()
    {
        if (OperatingSystem.IsWindows())
            timer = SetTimer(0, timer, Milliseconds, &OnTimer);
    }

    [LibraryImport("user32")]
    private static partial nint SetTimer(nint window, nint id, uint milliseconds, delegate* unmanaged<nint, uint, nint, uint, void> call);

    [LibraryImport("user32")]
    private static partial int KillTimer(nint window, nint id);
}
