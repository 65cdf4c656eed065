/*
 * Ties the session's server clock to the login and to events that cast doubt on it. Setup hands
 * the connection's details to the executor and has to come before LoadContent, which starts the
 * measuring with that executor and waits for the first offset. A desync notification or a return
 * of focus then forces a new measurement, while a battle reply with implausible times only raises
 * a doubt.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Starts the server clock after a login and holds the content load back until the clock has its first offset.</summary>
public sealed class TimeSyncLoaderModule(
    IMessageHub messageHub,
    Model model,
    TimeSyncService timeSyncService,
    IConnectionManager connectionManager,
    ITimeSyncRequestExecutor executor,
    GetMainScopeCancellationToken sessionToken)
    : IContentLoaderModule, IInitializable, IDisposable, IMessageReceiver<Message.UserInput.ApplicationFocus>
{
    public void Initialize()
    {
        messageHub.Subscribe(this);
        connectionManager.RegisterMsgHandler<PotentialDesyncNotification>(_ => timeSyncService.ForceRequestTimeSync(), this)
            ?.RegisterMsgHandler<GetCurrentBattleReply>(CheckTime, this);
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        connectionManager.UnregisterAllHandlers(this);
    }

    public void Setup(ConnectionConfig config, Ondrel? discovery, LoginReply loginReply) => executor.Setup(config, discovery, loginReply);

    public async Task<bool> LoadContent(IConnectionManager connection, Manifest manifest, Ondrel? discovery, CancellationToken cancellation)
    {
        await Wait.Until(() => model.IsReady, cancellation);
        // Init comes before the wait because it starts the measuring that completes EnsureReady.
        // The measuring gets the session's token, not the one of this load.
        timeSyncService.Init(new RealtimeTimeProvider(), TuningOf(model.Settings), executor.RequestTimeSync, sessionToken());
        // Once completed, this task stays so: a repeated load with the same service goes on at
        // once with the earlier offset.
        await timeSyncService.EnsureReady.Shared(cancellation);
        return true;
    }

    public bool ClearSavedData() => false;

    public MessageAction OnMessageReceived(Message.UserInput.ApplicationFocus message, bool consumed)
    {
        if (message.HasFocus)
            timeSyncService.ForceRequestTimeSync();
        return MessageAction.Ignored;
    }

    /// <summary>A battle that is over already, or far ahead, was decided by another time: the server's clock may have been set.</summary>
    private void CheckTime(GetCurrentBattleReply battle)
    {
        var now = timeSyncService.GetTime();
        // With a Jump of 15 seconds, at 12:00:00 a battle that starts at 12:00:10 passes, and one
        // that starts at 12:00:20 raises a doubt.
        if (now > TimeUtils.UtcTimeMs(battle.EndTime) || now + ITimeProvider.Jump < TimeUtils.UtcTimeMs(battle.StartTime))
            timeSyncService.Doubt();
    }

    private static TimeSyncService.Tuning TuningOf(Settings settings)
    {
        // Zero or less becomes null, which makes the service take the plain mean; a fraction of 0
        // would keep only offsets equal to the mean.
        var cutOff = settings.TimeSyncSequenceStdevCutoffFraction is > 0 and var fraction ? fraction : (float?)null;
        return new TimeSyncService.Tuning(
            new TimeSyncService.SequenceSettings(settings.TimeSyncSequenceLength, settings.TimeSyncSequencePeriod, cutOff),
            settings.TimeSyncPeriod,
            settings.TimeSyncLerpDuration,
            settings.TimeSyncNewOffsetWeight,
            settings.TimeSyncCompensateLatency);
    }
}
