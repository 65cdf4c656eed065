/*
 * IsInTime tries to load an environment's bundles within the time limit and answers false if that
 * fails. A failure also starts a background loop, which tries whatever environment next names
 * until one loads. HasCome tells whether that loop has ended.
 */
using Tidecall.Game.Net;

namespace Tidecall.Game.World;

/// <summary>Waits for the scenery of the next sea, but only so long: what comes later is sailed to later.</summary>
internal sealed class SceneryWait(Func<EnvironmentHandler> next, Logger logger)
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(10);

    /// <summary>
    /// Completed from the start, so HasCome is true before any failure and the first failure can
    /// start the loop.
    /// </summary>
    private Task arrival = Task.CompletedTask;

    /// <summary>What wasn't there in time has come.</summary>
    public bool HasCome => arrival.IsCompleted;

    public async Task<bool> IsInTime(EnvironmentHandler environment, CancellationToken token)
    {
        using var patience = Wait.Limit(Patience, token);
        try
        {
            await environment.LoadAssetBundles(patience.Token);
            return true;
        }
        catch (Exception failure) when (!token.IsCancellationRequested)
        {
            if (failure is OperationCanceledException)
                logger.LogRelease(LogLevel.Warning, $"Too long wait for the scenery of '{environment.Data.AssetName}'");
            else
                PlatformLog.Exception(failure);
            // A loop that still runs is kept, so there is never a second one; it calls next again
            // at each try.
            if (arrival.IsCompleted)
                arrival = AwaitArrival(token);
            return false;
        }
    }

    private async Task AwaitArrival(CancellationToken token)
    {
        for (var pause = new RetryPause(); !await CanLoad(next(), token);)
            await Wait.Delay(pause.Next(), token, TimeBase.Real);
    }

    private static async Task<bool> CanLoad(EnvironmentHandler environment, CancellationToken token)
    {
        try
        {
            await environment.LoadAssetBundles(token);
            return true;
        }
        catch (InvalidOperationException)
        {
            // Only this kind of exception leads to another try; others, cancellation included, end
            // the loop.
            return false;
        }
        finally
        {
            environment.UnloadAssetBundles();
        }
    }
}
