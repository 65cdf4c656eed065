/*
 * Runs a TimeSyncService against measurements that each test puts into a queue, and checks the
 * offset it arrives at. Start queues the first sequence and calls Init. From then on the service
 * calls Measure, which takes one entry per call and waits at the gate, while the host moves time
 * on. The number of runs is counted through OnSyncHappened in the field syncs. The queue must hold
 * an entry for each call, because taking one from an empty queue throws.
 */
using Tidecall.Game.Attic;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Tests.Session;

public sealed class TimeSyncServiceTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly TimeSyncService clock = new(new EngineLogger());
    private readonly RealtimeTimeProvider local = new();
    private readonly Queue<double?> measurements = new();
    /// <summary>
    /// Completed by default, so measurements answer at once; a test that needs one to hang puts an
    /// unfinished task here.
    /// </summary>
    private Task gate = Task.CompletedTask;
    private int syncs;

    public TimeSyncServiceTests() => clock.OnSyncHappened += () => syncs++;

    private double Offset => (clock.GetTime() - local.GetTime()).TotalSeconds;

    /// <summary>
    /// The rows hold the offsets, the cut-off, whether latency is compensated and the expected
    /// result. A null is a failed measurement and is passed over; if all fail, the offset stays 0
    /// and the clock still becomes ready. The stray 5.000 leaves no trace in 1.001, the middle of
    /// the other three, and two opposite outliers do not move the 10. Compensation adds half of the
    /// 100 ms round trip: 10.05.
    /// </summary>
    public static TheoryData<double?[], float?, bool, double> FirstSequences => new()
    {
        { [10, 10], null, false, 10 },
        { [10, 10], null, true, 10.05 },
        { [1.000, 1.002, 1.001, 5.000], 1, false, 1.001 },
        { [600, null, 600, 600, 600], null, false, 600 },
        { [10, 1e9, 10, -1e9, 10], null, false, 10 },
        { [null, null], null, false, 0 },
    };

    public void Dispose()
    {
        clock.Dispose();
        host.Dispose();
    }

    [Theory]
    [MemberData(nameof(FirstSequences))]
    public void TheFirstSequenceSetsTheOffset(double?[] offsets, float? cutOff, bool compensateLatency, double expected)
    {
        Start(offsets, cutOff, compensateLatency);
        Assert.False(clock.EnsureReady.IsCompleted);
        host.Finish(clock.EnsureReady);

        Assert.Equal(expected, Offset);
    }

    [Fact]
    public void LaterMeasurementsAreBlendedInGradually()
    {
        Start([10]);
        measurements.Enqueue(11);
        host.RunUntil(() => syncs == 2);
        Assert.InRange(Clock.RealTime, 5, 5.1);
        // The new value has been measured but not yet applied. It is followed by a share of 0.7,
        // spread over half a second: from 10 towards 11 that is 10.35 halfway and 10.7 at the end.
        Assert.Equal(10, Offset);

        host.Run(0.25f, step: 0.125f);
        Assert.Equal(10.35, Offset);
        host.Run(0.25f, step: 0.125f);
        Assert.Equal(10.7, Offset);
    }

    [Fact]
    public void AForcedRunReplacesTheOneUnderWayAndDoesNotGlide()
    {
        Start([10]);
        host.Finish(clock.EnsureReady);
        var (stale, fresh) = (new TaskCompletionSource(), new TaskCompletionSource());
        measurements.Enqueue(1000);
        gate = stale.Task;
        // Measure takes its entry before it waits, so an empty queue means that the stale
        // measurement is under way.
        host.RunUntil(() => measurements.Count == 0);

        measurements.Enqueue(20);
        // The stale call already waits on its own task, so changing the gate affects only the
        // forced run.
        gate = fresh.Task;
        clock.ForceRequestTimeSync();
        stale.SetResult();
        host.Run(6);
        Assert.Equal(1, syncs);

        fresh.SetResult();
        host.RunUntil(() => syncs == 2);
        // The 0.7 share is applied in one go: 10 + 0.7 × (20 − 10) = 17. The stale 1000 has left
        // no mark.
        Assert.Equal(17, Offset);
        Assert.Empty(host.Problems);
    }

    [Theory]
    [InlineData(8 * 3600)]
    [InlineData(40)]
    public void AClockThatJumpsIsMeasuredAtOnceAndFollowedWhole(int seconds)
    {
        var laptop = new AdjustableTimeProvider(local);
        Start([10], baseClock: laptop);
        host.Finish(clock.EnsureReady);

        // The first attempt after the jump fails, so the jump must still be remembered when the
        // next one brings a number.
        measurements.Enqueue(null);
        measurements.Enqueue(seconds);
        laptop.Offset = TimeSpan.FromSeconds(-seconds);
        host.RunUntil(() => syncs == 3, seconds: 11);
        // Measured against the laptop's clock, which is the base here. For 40 the usual share
        // would give only 10 + 0.7 × 30 = 31.
        Assert.Equal(seconds, (clock.GetTime() - laptop.GetTime()).TotalSeconds);
    }

    [Fact]
    public void AfterADoubtOneAnswerOutweighsAllThatWasMeasuredBefore()
    {
        Start([10, 10, 10]);
        host.Finish(clock.EnsureReady);

        // Three entries, because a run is as long as the sequence given to Start. The one answer
        // counts in full: 310, where the 0.7 share would give 220.
        Array.ForEach<double?>([null, 310, null], measurements.Enqueue);
        clock.Doubt();
        host.RunUntil(() => syncs == 2, seconds: 1);
        Assert.Equal(310, Offset);
    }

    [Fact]
    public void WhoeverDoubtsAgainHasToWait()
    {
        Start([10]);
        host.Finish(clock.EnsureReady);
        // The doubts cover 4.5 seconds, less than the five-second interval, so the second run can
        // only come from a doubt, and the other 44 start none.
        for (var i = 0; i < 45; i++)
        {
            measurements.Enqueue(10);
            clock.Doubt();
            host.Run(0.1f);
        }

        Assert.Equal(2, syncs);
    }

    [Fact]
    public void ASecondLoginLeavesOneSeriesOfMeasurements()
    {
        Start([5]);
        Start([10]);
        host.Run(1);
        clock.Dispose();
        host.Run(20);

        Assert.Equal(1, syncs);
        Assert.Empty(host.Problems);
    }

    [Fact]
    public void AnAdjustableClockGoesOnFromWhereItStood()
    {
        var adjustable = new AdjustableTimeProvider(local) { Offset = TimeSpan.FromSeconds(100), SpeedModifier = 2 };
        host.Run(1, step: 0.125f);
        adjustable.SpeedModifier = 1;
        host.Run(1, step: 0.125f);

        // One second at double speed gains one second on top of the 100. Going back to normal
        // speed keeps that gain.
        Assert.Equal(TimeSpan.FromSeconds(101), adjustable.GetTime() - local.GetTime());
    }

    private void Start(double?[] offsets, float? cutOff = null, bool compensateLatency = false, ITimeProvider? baseClock = null)
    {
        host.Step(0);
        Array.ForEach(offsets, measurements.Enqueue);
        // The sequence is as long as the list, so the first run uses up exactly what was queued.
        // Later runs have the same length.
        var sequence = new TimeSyncService.SequenceSettings(offsets.Length, TimeSpan.Zero, cutOff);
        clock.Init(baseClock ?? local, new(sequence, TimeSpan.FromSeconds(5), TimeSpan.FromSeconds(0.5), 0.7f, compensateLatency), Measure, default);
    }

    /// <summary>A round trip of 100 ms, answered in its middle.</summary>
    private async Task<TimeSyncService.SyncRequestResult?> Measure(ITimeProvider baseClock, CancellationToken token)
    {
        var (sent, offset) = (baseClock.GetTime(), measurements.Dequeue());
        await gate;
        // The server's time is stamped at the middle of the round trip, 50 ms after sending, so
        // the midpoint differs from it by exactly the queued offset.
        return offset is { } seconds ? new(sent, sent + TimeUtils.FromSeconds(seconds + 0.05), sent.AddMilliseconds(100)) : null;
    }
}
