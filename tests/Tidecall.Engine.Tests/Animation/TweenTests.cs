/*
 * Tests tweens and sequences, nearly all of which move the one field named value. To makes a
 * linear tween from wherever that field stands to a given end, Pass runs the host in frames of a
 * quarter second, and callbacks leave their mark in heard. Linear easing lets every expected
 * number be worked out by hand.
 */
namespace Tidecall.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly TestHost host = new();
    private readonly List<string> heard = [];
    private float value;

    public void Dispose() => host.Dispose();

    [Fact]
    public void A_tween_reads_its_start_after_its_delay_and_completes_once()
    {
        var end = To(20, 1).SetDelay(0.5f).OnComplete(() => heard.Add("done")).ToTaskSafe();
        Pass(0.25f);
        // Changed during the delay: the tween must start from 10, not 0, and is at 15 after half
        // of its second.
        value = 10;
        Pass(0.75f);
        Assert.Equal(15, value);
        Pass(2);
        Assert.Equal((20, true), (value, end.IsCompletedSuccessfully));
        Assert.Equal(["done"], heard);
    }

    /// <summary>
    /// In the first row the tween is restarted halfway, at 8 * 0.5 = 4, and completes once in all.
    /// In the second it has already finished at 8, so it completes twice.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 4, 1)]
    [InlineData(2, 8, 2)]
    public void A_restarted_tween_ends_the_old_wait_and_plays_once_from_where_the_value_is(float after, float start, int completions)
    {
        var tween = Tween.To(null, () => value, now => value = now, 8, 1);
        var first = tween.SetEase(Ease.Linear).OnComplete(() => heard.Add("done")).ToTaskSafe();
        Pass(after);

        var second = tween.Restart(20, 2).ToTaskSafe();
        Pass(1);
        // One of the two new seconds is over, so the value is midway to 20: 12 or 14. The old wait
        // has ended, and the runner still holds a single tween.
        Assert.Equal(((start + 20) / 2, true, false, 1), (value, first.IsCompleted, second.IsCompleted, TweenRunner.Current.Count));
        Pass(1);
        Assert.Equal((20, true, completions), (value, second.IsCompleted, heard.Count));
    }

    [Theory]
    [InlineData("kill", false)]
    [InlineData("kill all of the target", false)]
    [InlineData("destroy the target", false)]
    [InlineData("cancel", true)]
    public void A_tween_that_is_ended_stays_where_it_is(string how, bool cancelsTheWait)
    {
        using var source = new CancellationTokenSource();
        var target = host.Add(new SceneObject());
        var tween = To(8, 1).SetTarget(target).OnComplete(() => heard.Add("done"));
        var end = tween.ToTaskSafe(source.Token);
        Pass(0.25f);
        Action stop = how switch
        {
            "kill" => tween.Kill,
            "cancel" => source.Cancel,
            "destroy the target" => target.Destroy,
            _ => () => Tween.KillAllOf(target),
        };
        stop();
        // Another second shows that the value stays at 8 * 0.25 = 2. Only the token makes the task
        // cancelled; in the other cases it completes normally, though OnComplete is never called.
        Pass(1);
        Assert.Equal((2, true, cancelsTheWait, 0), (value, end.IsCompleted, end.IsCanceled, TweenRunner.Current.Count));
        Assert.Empty(heard);
    }

    [Fact]
    public void A_sequence_runs_its_steps_in_order_however_long_the_frames_are()
    {
        var other = host.Add(new SceneObject());
        Tween.Sequence().Append(To(4, 0.125f)).Join(other.TweenScale(3, 0.0625f)).AppendCallback(() => heard.Add($"at {value}"))
            .Append(To(0, 0.25f)).OnComplete(() => heard.Add("done"));
        // One frame spans several steps: 0.125 seconds reach 4, the callback must see exactly that
        // value, and the other 0.125 go halfway back to 2.
        Pass(0.25f);
        Assert.Equal((2, 3), (value, other.LocalScale.X));
        Pass(1);
        Assert.Equal(["at 4", "done"], heard);
    }

    [Fact]
    public void A_sequence_jumps_without_callbacks_and_its_pause_may_ignore_the_time_scale()
    {
        var sequence = Tween.Sequence().Append(To(1, 1)).AppendCallback(() => heard.Add("shown")).AppendInterval(1, ignoreTimeScale: true)
            .Append(To(0, 1));
        // Lands in the middle of the pause, past the callback, which must stay silent.
        sequence.GoTo(1.5f);
        Clock.TimeScale = 0;
        // The remaining half second of the pause runs off in real time; the tween after it follows
        // the time scale and stands still at 1 until that is restored.
        Pass(3);
        Clock.TimeScale = 1;
        Pass(0.25f);
        Assert.Equal(0.75f, value, 1e-5f);
        Assert.Empty(heard);
    }

    [Theory]
    [InlineData(true, 3)]
    [InlineData(false, 1)]
    public void Endless_sequences_loop_without_allocating(bool backAndForth, float expected)
    {
        var steps = 0;
        Tween.Sequence().Append(To(2, 0.5f)).Append(To(4, 0.5f)).SetLoops(Tween.Endless, backAndForth).OnStepComplete(() => steps++);
        // Runs past the end of the first loop, so that what is made on first use exists before
        // memory is measured.
        Pass(1.25f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Pass(2);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
        // After 3.25 seconds three loops are done and the fourth is a quarter in. Played
        // backwards, it has come from 4 to 3; started afresh, it has gone from 0 to 1.
        Assert.Equal((expected, 3), (value, steps));
    }

    [Fact]
    public void Ends_can_be_turned_round_and_shifted_and_a_shake_completed_by_its_id()
    {
        value = 8;
        // From turns the ends round: the value jumps to 0 at once and then runs to the 8 it had.
        var tween = Tween.To(null, () => value, x => value = x, 0, 1).From();
        tween.SetEase(Ease.Linear);
        Assert.Equal(0, value);

        var label = host.Add(new UiRect { AnchoredPosition = new Vector2(5, 5) });
        label.ShakeAnchoredPosition(new Vector2(30, 0), 10, 5).SetId("error").OnComplete(() => heard.Add("done"));
        Pass(0.25f);
        Assert.Equal(33.5f, label.AnchoredPosition.X, 1e-3f);

        // New ends keep the time already run: after 0.25 + 0.25 seconds the value is midway
        // between 10 and 18.
        tween.ChangeEnds(10, 18);
        // Completing by id puts the label back to where it was before the shake and does not call
        // OnComplete.
        Tween.CompleteAll("error");
        Pass(0.25f);
        Assert.Equal((14, new Vector2(5, 5)), (value, label.AnchoredPosition));
        Assert.Empty(heard);
    }

    private Tween To(float end, float seconds) => Tween.To(null, () => value, x => value = x, end, seconds).SetEase(Ease.Linear);

    private void Pass(float seconds) => host.Run(seconds, 0.25f);
}
