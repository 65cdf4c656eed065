/*
 * Checks when TimeEventService fires its callbacks as the clock is skipped, suspended or set back.
 * A callback runs during a frame, so the tests move time first and then count what has fired.
 */
using Tidecall.Game.Meta;

namespace Tidecall.Game.Tests;

public sealed class TimeEventTests : ScriptedRig
{
    private static readonly TimeSpan Hour = TimeSpan.FromHours(1);

    private TimeEventService Events => Get<TimeEventService>();

    [Fact]
    public void APeriodicEventKeepsItsGridAndCatchesUpOnePeriodAFrame()
    {
        Play();
        var fires = 0;
        // The grid lies at half past: the first point ahead is 1800 s away, and 1790 s is just
        // short of it. After the suspension the clock stands at 14390 s, past 1800, 5400, 9000 and
        // 12600, so four fires are due, one per frame. The next point is 16200 s.
        Events.Register(new TimeEvent(Events.Now - 2.5 * Hour, Hour, null), _ => fires++);
        Skip(1790);
        Assert.Equal(0, fires);
        Host.Suspend(3.5 * 3600);
        Host.Frames(3);
        Assert.Equal(3, fires);
        Host.Frames(3);
        Assert.Equal(4, fires);
        Skip(1820);
        Assert.Equal(5, fires);
    }

    [Fact]
    public void AClockThatIsSetBackDelaysNothing()
    {
        Play();
        var fired = new List<string>();
        Events.Register(new TimeEvent(Events.Now + 2 * Hour, null, null), _ => fired.Add("once"));
        Events.Register(new TimeEvent(Hour, null), _ => fired.Add("hourly"));
        Skip(-30 * 3600);
        Skip(3601);
        Skip(3601);
        // Sorted, because both events are due in the last skip and their order there does not
        // matter.
        Assert.Equal(["hourly", "hourly", "once"], fired.Order());
    }

    [Fact]
    public void OneShotsFireOnceAndCallbacksMayFailOrUnregisterOthers()
    {
        Play();
        var (now, fired) = (Events.Now, new List<string>());
        Events.Register(new TimeEvent(now - Hour, null, null), _ => fired.Add("past"));
        // The list doubles as payload, by which the hourly callback removes this event before its
        // turn.
        Events.Register(new TimeEvent(now + Hour, null, fired), _ => fired.Add("unregistered"));
        Events.Register(new TimeEvent(now + Hour, null, null).WithId("once"), _ => fired.Add("once"));
        Events.Register(new TimeEvent(Hour, null), _ =>
        {
            fired.Add("hourly");
            Events.UnregisterByPayload(fired);
            throw new InvalidOperationException("broken");
        });

        Skip(3601);
        Skip(3600);
        Assert.Equal(["hourly", "once", "hourly"], fired);
        Assert.Null(Events.RetrieveEventById("once"));
        ExpectProblems("broken", "broken");
    }
}
