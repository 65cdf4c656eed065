/*
 * Forwards frenzy events of the simulation to the boating page between Start and Dispose. Start
 * and countdown pass through Shown, which finds the attacker's object or drops the event; the end
 * of the battle takes back a frenzy state that was sent.
 */
using Tidecall.Battle;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Navigation;
using static Tidecall.Game.Battles.FrenzyPopupTimerWidget;

namespace Tidecall.Game.Battles;

/// <summary>Tells the boating page of an attacker's frenzy and of the countdown to it.</summary>
public sealed class BattleFeedbackManager(IBattleManager battleManager, IBattleEntities entities, ScreenManager screenManager)
    : IStartable, IDisposable,
        IMessageReceiver<FrenzyStartedEvent>, IMessageReceiver<FrenzyNotificationEvent>, IMessageReceiver<EndBattleEvent>
{
    private bool isInFrenzy;

    public void Start() => battleManager.SubscribeMessageListener(this);

    public void Dispose() => battleManager.UnsubscribeMessageListener(this);

    public MessageAction OnMessageReceived(FrenzyStartedEvent message, bool consumed)
    {
        if (Shown(message.AttackerID) is { } attacker)
        {
            // Set together with the message, so that the end of the battle hides a state just when
            // one was shown. The countdown alone does not set it.
            isInFrenzy = true;
            Send(new ShowFrenzyStateArgument(attacker));
        }

        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(FrenzyNotificationEvent message, bool consumed)
    {
        if (Shown(message.AttackerID) is { } attacker)
            Send(new ShowFrenzyTimerArgument(attacker, message.Timer));
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(EndBattleEvent message, bool consumed)
    {
        if (isInFrenzy)
            Send(new HideFrenzyStateArgument());
        isInFrenzy = false;
        return MessageAction.Ignored;
    }

    /// <summary>
    /// Null for an unknown attacker and also while the simulation is paused, so that neither
    /// reaches the page.
    /// </summary>
    private SceneObject? Shown(string? entityID) => battleManager.IsPaused ? null : entities.GetEntityForID(entityID);

    private void Send(object message) => screenManager.SendMessageToItem(SMItem.SMScreen.BoatingScreen, message);
}
