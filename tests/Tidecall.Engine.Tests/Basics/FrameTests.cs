/*
 * Checks when things happen within and across frames: callbacks, entry points, routines, waits and
 * tasks. Most tests start some work, advance the host by a known number of frames and compare
 * either the Probe calls or Clock.Frame. Note turns the end of a wait into an entry in the same
 * call list, so waits can be ordered against component callbacks. Hooks does the same for a
 * container's entry points.
 */
using System.Collections;

namespace Tidecall.Engine.Tests;

public sealed class FrameTests : IDisposable
{
    private readonly TestHost host = new();

    public void Dispose() => host.Dispose();

    [Fact]
    public void One_frame_has_one_order()
    {
        var probe = host.Add(Probe.On("old")).Require<Probe>();
        _ = new Container(null, builder => builder.RegisterEntryPoint<Hooks>());
        probe.StartRoutine(Steps());
        probe.Then = (_, callback) =>
        {
            // An object added during an update is created and enabled inside that call. It gets
            // "started" and "late" in the same frame, but no update yet.
            if (callback == "update")
                host.Add(Probe.On("new"));
        };
        // The phases are queued in the reverse of the order in which they are expected, so the
        // result shows that the phase decides and not the order of the calls.
        foreach (var phase in new[] { Phase.EndOfFrame, Phase.LateWaits, Phase.BeforeLateWaits, Phase.UpdateWaits })
            Note(Wait.For(phase), $"{phase}").Forget();
        // Destroyed before its first frame, this object never starts; its disabled and destroyed
        // calls come at the very end of the frame. The Take that follows drops the calls made by
        // the setup.
        host.Add(Probe.On("gone")).Destroy();
        Probe.Take();

        host.Frames();

        Assert.Equal(
            "old.started scope.start old.update new.created new.enabled scope.tick routine UpdateWaits BeforeLateWaits new.started " +
            "old.late new.late LateWaits scope.late EndOfFrame gone.disabled gone.destroyed",
            Probe.Take());

        static IEnumerator Steps()
        {
            yield return null;
            Probe.Calls.Add("routine");
        }
    }

    /// <summary>
    /// A frame lasts 1/60 s here: 0.5 s takes 30 frames, or 60 when the scaled clock runs at half
    /// speed. The unscaled wait still takes 30 at scale 0, and a delay of zero takes one frame.
    /// </summary>
    [Theory]
    [InlineData(0, TimeBase.Scaled, 1, 1)]
    [InlineData(0.5, TimeBase.Scaled, 1, 30)]
    [InlineData(0.5, TimeBase.Scaled, 0.5, 60)]
    [InlineData(0.5, TimeBase.Unscaled, 0, 30)]
    public void A_delay_counts_its_own_clock(double seconds, TimeBase timeBase, float scale, int frames)
    {
        Clock.TimeScale = scale;
        host.Finish(Wait.Seconds(seconds, default, timeBase));
        Assert.Equal(frames, Clock.Frame);
    }

    [Fact]
    public void A_gap_passes_in_real_time_only()
    {
        // Both waits ask for 60 seconds and the gap is 3600, so one frame after it the real one is
        // over while the scaled one has hardly moved.
        var (real, scaled) = (Wait.Seconds(60, default, TimeBase.Real), Wait.Seconds(60));
        host.Suspend(3600);
        host.Frames();
        Assert.Equal((true, false), (real.IsCompleted, scaled.IsCompleted));
    }

    [Fact]
    public void Completing_and_cancelling_resume_every_waiter_inside_the_call()
    {
        host.Frames();
        var (source, cancel) = (new TaskCompletionSource(), new CancellationTokenSource());
        Note(source.Task.Shared(), "first").Forget();
        Note(source.Task.Shared(), "second").Forget();
        var cancelled = Note(Wait.Seconds(5, cancel.Token), "never");

        // No frame runs between these calls and the assertions, so the waiters must have resumed
        // inside SetResult and Cancel. The cancelled await throws, which is why "never" is not
        // recorded and the Note task itself ends as cancelled.
        source.SetResult();
        cancel.Cancel();

        Assert.Equal("first second", Probe.Take());
        Assert.True(cancelled.IsCanceled);
    }

    [Fact]
    public void A_flow_comes_back_from_a_worker_thread()
    {
        host.Frames();
        var flow = Flow();
        // The worker needs real time, so frames are run until the flow is done instead of for a
        // fixed count. The pair then reads false on the worker and true after the await.
        host.RunInRealTimeUntil(() => flow.IsCompleted);
        Assert.Equal((false, true), host.Finish(flow));

        async Task<(bool, bool)> Flow()
        {
            var away = await Task.Run(() => host.IsMainThread);
            return (away, host.IsMainThread);
        }
    }

    [Fact]
    public void Routines_nest_without_losing_a_frame_and_report_failures_to_their_starter()
    {
        var owner = host.Add(Probe.On("a")).Require<Probe>();
        var (frames, failure) = (new List<int>(), default(Exception));
        var outer = owner.StartRoutine(Outer(), caught => failure = caught)!;
        host.Frames(10);

        // Each Inner costs one frame, whether yielded directly or as a started routine, which
        // gives 0, 1, 2. The completed task costs none, hence the second 2, and the failed task
        // ends Outer through the callback.
        Assert.Equal([0, 1, 2, 2], frames);
        Assert.IsType<IOException>(failure);
        Assert.False(outer.IsRunning);
        // A sequence without any step is already over when it is started, so there is no routine
        // to hand back and the result is null.
        Assert.Null(owner.StartRoutine(Array.Empty<object>().GetEnumerator()));

        var stopped = owner.StartRoutine(Inner())!;
        // Inner is waiting at its yield when its owner is switched off; the routine must stop at
        // once, without another frame.
        owner.Object.Active = false;
        Assert.False(stopped.IsRunning);

        IEnumerator Outer()
        {
            frames.Add(Clock.Frame);
            yield return Inner();
            frames.Add(Clock.Frame);
            yield return owner.StartRoutine(Inner());
            frames.Add(Clock.Frame);
            yield return Task.CompletedTask;
            frames.Add(Clock.Frame);
            yield return Task.FromException(new IOException());
        }

        static IEnumerator Inner()
        {
            yield return null;
        }
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        host.Add(new SceneObject { new Idler() });
        _ = new Container(null, builder => builder.RegisterEntryPoint<Idler>());
        Wait.EveryFrame(() => { });
        Wait.Seconds(100).Forget();
        // The first frames may allocate for one-time work, so they run before the counter is read.
        // The 100-second wait stays pending throughout: 105 frames are less than two seconds.
        host.Frames(5);

        var before = GC.GetAllocatedBytesForCurrentThread();
        host.Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    /// <summary>
    /// The text is added only if the wait succeeds; a failure or cancellation leaves through the
    /// returned task.
    /// </summary>
    private static async Task Note(Task wait, string text)
    {
        await wait;
        Probe.Calls.Add(text);
    }

    private sealed class Hooks : IStartable, ITickable, ILateTickable
    {
        public void Start() => Probe.Calls.Add("scope.start");

        public void Tick() => Probe.Calls.Add("scope.tick");

        public void LateTick() => Probe.Calls.Add("scope.late");
    }

    /// <summary>
    /// Serves both as a component and as an entry point. Its bodies are empty, so any allocation
    /// measured comes from the calling side.
    /// </summary>
    private sealed class Idler : Component, ITickable
    {
        public void Tick() { }

        protected override void OnUpdate() { }
    }
}
