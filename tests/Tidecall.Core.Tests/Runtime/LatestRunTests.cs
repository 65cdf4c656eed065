/*
 * Checks that LatestRun keeps one run current: starting another cancels the one before, and a run
 * that is over cannot affect its successor.
 */
namespace Tidecall.Core.Tests;

public sealed class LatestRunTests
{
    private readonly LatestRun runs = new();

    [Fact]
    public void ANewRunCancelsTheOneBeforeAndOutlivesIt()
    {
        using var owner = new CancellationTokenSource();
        var first = runs.Start(owner.Token);
        // Disposes first from inside its own cancellation, while Start is still replacing it; the
        // later second Dispose must not end the new run either.
        using var waking = first.Token.Register(first.Dispose);
        var second = runs.Start(owner.Token);
        first.Dispose();
        Assert.Equal((true, false, true), (first.Token.IsCancellationRequested, second.Token.IsCancellationRequested, runs.IsActive));

        owner.Cancel();
        Assert.True(second.Token.IsCancellationRequested);
    }

    [Fact]
    public void WhatACancelledRunStartsWhileItEndsGoesOn()
    {
        LatestRun.Run next = default;
        // The callback starts a run in the middle of Cancel, which must cancel only the run it
        // found.
        using var waking = runs.Start().Token.Register(() => next = runs.Start());
        runs.Cancel();
        Assert.Equal((true, true, false), (runs.IsActive, next.IsLatest, next.Token.IsCancellationRequested));
    }

    [Fact]
    public void ARunThatEndsByItselfCancelsNothing()
    {
        var run = runs.Start();
        run.Dispose();
        // With no run active, the token of runs itself counts as cancelled, although the finished
        // run's token does not.
        Assert.Equal((false, false, true), (runs.IsActive, run.Token.IsCancellationRequested, runs.Token.IsCancellationRequested));
    }
}
