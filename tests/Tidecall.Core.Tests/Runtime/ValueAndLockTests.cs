/*
 * Covers prioritised values, locks built on them, a timer and time conversions. The stack and lock
 * tests attach a listener that collects what it hears, then make a series of changes and compare
 * the whole list, so a superfluous notification fails as surely as a missing one. The rest compare
 * results worked out by hand.
 */
namespace Tidecall.Core.Tests;

public sealed class ValueAndLockTests
{
    [Fact]
    public void AStackReportsOnlyChangesOfTheWinner()
    {
        var stack = new ValueStack<string>("default", 0);
        var heard = new List<string?>();
        stack.OnValueChanged += heard.Add;

        stack.SetValue("low", 5);
        using (stack.ScopedSetValue("high", 10))
            stack.SetValue("hidden", 5);
        // The winner moves from priority 5 to 7 but its value is the same, so this is silent, as
        // is removing the empty priority 3.
        stack.SetValue("hidden", 7);
        stack.RemoveValue(3);
        // Lies below "hidden" and is heard only once Clear has taken the higher values away.
        // Removing priority 1 afterwards takes the default itself and leaves null.
        stack.SetValue("new default", 1, makeDefault: true);
        stack.Clear();
        stack.RemoveValue(1);

        Assert.Equal(["low", "high", "hidden", "new default", null], heard);
    }

    [Fact]
    public void AConnectedStackFollowsUntilTheConnectionEnds()
    {
        var (source, follower) = (new ValueStack<int>(3), new ValueStack<string>("none"));
        var connection = follower.ConnectTo(source, count => $"{count} fish", count => count > 0, 1);
        Assert.Equal("3 fish", follower.Value);

        // Zero fails the condition, so the follower falls back to its own value. The 9 would pass
        // it, but comes after the connection has ended.
        source.SetValue(0, 0);
        connection.Dispose();
        source.SetValue(9, 0);
        Assert.Equal("none", follower.Value);
    }

    [Fact]
    public void ACompositeHoldsALockAndAStackUntilTheLastRequestorLetsGo()
    {
        var (plain, available) = (new Lock(), new ValueStack<bool>(true));
        // An entry at priority 1000 already says true, so the wrapper's lock has to go above it to
        // make the value false.
        available.SetValue(true, 1000);
        var wrapper = new LockWrapper(available);
        var heard = new List<bool>();
        plain.OnStateChanged += heard.Add;
        var composite = new CompositeLock();
        // The wrapper without a stack has nothing to switch, and the composite must cope with it.
        new ILockModifier[] { plain, wrapper, new LockWrapper() }.ForEach(composite.RegisterLock);

        var first = composite.DoLock(new object());
        composite.DoLock(this);
        // The same requestor counts once, so a single Unlock is enough later. Likewise, disposing
        // the first hold twice must not use up this requestor's claim.
        composite.DoLock(this);
        first.Dispose();
        first.Dispose();
        Assert.True(plain.Locked && wrapper.Locked && !available.Value);

        composite.Unlock(this);
        Assert.False(plain.Locked || wrapper.Locked);
        Assert.Equal([true, false], heard);

        var hold = composite.DoLock(this);
        // From here on the composite no longer knows the lock it is holding. The test asks only
        // that it is free once the hold is disposed too.
        composite.UnregisterLock(plain);
        hold.Dispose();
        Assert.False(plain.Locked, "Nobody lets go of what was unregistered while it was held.");
    }

    [Fact]
    public void AListenerThatThrowsLeavesNoOtherLockBehind()
    {
        using var log = new CapturedLog();
        var (first, second, composite) = (new Lock(), new Lock(), new CompositeLock());
        first.OnStateChanged += _ => throw new InvalidOperationException("Expected");
        second.OnStateChanged += _ => throw new InvalidOperationException("Expected");
        new[] { first, second }.ForEach(composite.RegisterLock);

        var hold = composite.DoLock(this);
        Assert.True(first.Locked && second.Locked);
        hold.Dispose();
        Assert.False(first.Locked || second.Locked);
        // Two locks, each with a throwing listener, change state twice: four exceptions are
        // logged, and none reaches the caller or keeps the other lock from changing.
        Assert.Equal(4, log.Lines.Count);
    }

    [Fact]
    public void ATimerFiresOnceAndStandsStillWhilePaused()
    {
        var fired = 0;
        var timer = new Timer(1, () => fired++);
        timer.Start();
        timer.Update(0.75f);
        timer.Pause(true);
        timer.Update(5);
        Assert.Equal(0, fired);

        timer.Pause(false);
        // Brings the time to 1.25, past the limit of 1, which fires and stops the timer. The next
        // update therefore adds nothing, and the overshoot stays in Time.
        timer.Update(0.5f);
        timer.Update(0.5f);
        Assert.Equal((1, 1.25f, false), (fired, timer.Time, timer.IsRunning));
    }

    [Fact]
    public void TimeStampsAreCutTowardsZeroAndSpansRoundedToMilliseconds()
    {
        Assert.Equal(999, TimeUtils.FromUtcTimeMs(TimeUtils.UtcTime(1).AddTicks(-1)));
        // Minus 1.5 seconds becomes -1; rounding down would give -2.
        Assert.Equal(-1, TimeUtils.FromUtcTime(TimeUtils.UtcTimeMs(-1500)));
        // 0.4 ms rounds to zero, and a third of a second to 333 ms.
        Assert.Equal(TimeSpan.Zero, TimeUtils.Multiply(TimeSpan.FromMilliseconds(1), 0.4f));
        Assert.Equal(TimeSpan.FromMilliseconds(333), TimeUtils.Divide(TimeSpan.FromSeconds(1), 3));
        Assert.Throws<OverflowException>(() => TimeUtils.Divide(TimeSpan.FromSeconds(1), 0));
    }
}
