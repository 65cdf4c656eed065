namespace Tidecall.Desktop;

/// <summary>Steps a host by a real clock. A long gap reaches the game as a pause, never as frame time.</summary>
public sealed class GameLoop(Host host, TimeProvider clock)
{
    private const double Gap = 0.5;
    private const float UsualFrame = 1 / 60f;

    private long? last;

    public void Step()
    {
        var now = clock.GetTimestamp();
        var elapsed = last is { } before ? clock.GetElapsedTime(before, now).TotalSeconds : UsualFrame;
        last = now;
        if (elapsed > Gap)
        {
            host.Suspend(elapsed - UsualFrame);
            elapsed = UsualFrame;
        }

        host.Step((float)elapsed);
    }
}
