/*
 * Compares the character's playtime with the checkpoints in the settings when a character is
 * initialized. Checkpoints already reached go to ExecuteEvent at once, and the rest are registered
 * as time events that call it later. It publishes a CustomEvent message unless the flag of that
 * name is stored; AppsFlyerEventsService stores that flag.
 */
using System.Globalization;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.Analytics;

/// <summary>Asks for an event whenever the active character's playtime passes one of the configured checkpoints.</summary>
public sealed class PlaytimeTrackingService(
    IMessageHub messageHub, Model model, ServerSyncPlayerClientDataStorage playerValues, IPlayerService player, TimeEventService timeEvents)
    : IInitializable, IDisposable, IMessageReceiver<Message.State.CharacterInitialized>
{
    private readonly List<TimeEvent> scheduled = [];

    /// <summary>
    /// 300 gives qorv_5MinutesPlaytime. The name is also the key of the stored flag, so a changed
    /// format would report old checkpoints again.
    /// </summary>
    public static string CreateEventName(int seconds) =>
        string.Create(CultureInfo.InvariantCulture, $"qorv_{seconds / 60.0}MinutesPlaytime");

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.CharacterInitialized message, bool consumed)
    {
        SetupTimer();
        return MessageAction.Ignored;
    }

    private void SetupTimer()
    {
        // Timers from an earlier setup go first, or they would fire by a playtime that no longer
        // applies.
        scheduled.ForEach(timeEvents.Unregister);
        scheduled.Clear();
        var playtime = TimeSpan.FromMilliseconds(player.State.Character!.Playtime);
        foreach (var seconds in model.Settings.AppsFlyerPlaytimeNotificationCheckpoints)
        {
            // With a checkpoint of 300 seconds and a playtime of 240,000 ms, 60 seconds are left
            // and a timer is set. At 300,000 ms nothing is left and the event is due now.
            var left = TimeSpan.FromSeconds(seconds) - playtime;
            var checkpoint = new TimeEvent(timeEvents.Now + left, period: null, payload: null).WithId(CreateEventName(seconds));
            if (left <= TimeSpan.Zero)
            {
                ExecuteEvent(checkpoint);
                continue;
            }

            scheduled.Add(checkpoint);
            timeEvents.Register(checkpoint, ExecuteEvent);
        }
    }

    private void ExecuteEvent(TimeEvent checkpoint)
    {
        scheduled.Remove(checkpoint);
        if (!playerValues.GetBool(checkpoint.Id!))
            messageHub.PublishMessage(new Message.AppsFlyer.CustomEvent(checkpoint.Id!));
    }
}
