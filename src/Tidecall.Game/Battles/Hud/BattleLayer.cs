/*
 * Turns battle messages into what is seen over the sea. Handle takes the page's screen messages:
 * updates and removals are applied at once, while those that bring up something new go on to Show,
 * which needs the boating scope. Combat texts and the end of a battle arrive through message
 * receivers instead. Bars are looked up by entity ID in HealthBarController, and combat texts are
 * placed relative to them. The frenzy countdown gives way to the frenzy badge.
 */
using Tidecall.Game.BattleActions;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;
using static Tidecall.Game.Battles.FrenzyPopupTimerWidget;

namespace Tidecall.Game.Battles;

/// <summary>What the boating page shows of a battle: bars, combat texts, frenzy badges, and a boss's banner and title.</summary>
public sealed class BattleLayer : ComponentSubscriber,
    IMessageReceiver<Message.Battle.ShowCombatText>, IMessageReceiver<Message.Battle.BattleEnded>
{
    [Inject] private readonly MainStageService mainStageService = null!;
    [Inject] private readonly EnemyService enemyService = null!;
    [Inject] private readonly Logger logger = null!;

    public DamageTextPoolManager DamageTextPoolManager { get; init; } = null!;
    public HealthBarController HealthBarController { get; init; } = null!;
    public BossAppearNotification BossAppearNotification { get; init; } = null!;
    public BossIntroTitle BossIntroTitle { get; init; } = null!;
    public FrenzyPopupTimerWidget FrenzyPopupTimerWidget { get; init; } = null!;
    public BasePopUpWidget FrenzyPopupWidget { get; init; } = null!;

    /// <summary>Takes a screen message of the page. Those that are not about a battle are left alone.</summary>
    public void Handle(object message, bool isInForeground)
    {
        // OnStarted calls this too, and whichever comes first does the work, so Initialize has to
        // bear being called again.
        HealthBarController.Initialize();
        switch (message)
        {
            case HideHealthBarArgument bar:
                // Comes before the bar is hidden, because StopCountdownOf finds the fighter
                // through its bar.
                StopCountdownOf(bar.EntityID, noAnim: !isInForeground);
                HealthBarController.HideHealthBar(bar);
                break;
            case UpdateHealthBarArgument health:
                HealthBarController.UpdateHealthBar(health);
                break;
            case UpdateSkillBarArgument energy:
                // An update for an entity without a bar is dropped silently.
                HealthBarController.GetBar(energy.EntityID)?.SetSkillBarValue(energy.Value);
                break;
            case HideStatusEffect status:
                HealthBarController.GetBar(status.EntityID)?.RemoveStatus(status.StatusCRC);
                break;
            case HideFrenzyStateArgument:
                FrenzyPopupWidget.Hide(noAnim: !isInForeground);
                break;
            // Without a boating scope these are logged and dropped, not kept for later. The
            // countdown, the boss banner and the boss title have no case of their own here and get
            // to Show only as an IPassingMessage.
            case ShowHealthBarArgument or ShowStatusEffect or ShowFrenzyStateArgument or IPassingMessage:
                if (Env.Di.TryResolve<GetBoatingScopeCancellationToken>() is { } getToken)
                    Show(message, noAnim: !isInForeground, getToken());
                else
                    logger.LogRelease(LogLevel.Warning, $"{message.GetType().Name}: Boating context is not ready");
                break;
        }
    }

    /// <summary>A fighter without a bar gets no texts.</summary>
    public MessageAction OnMessageReceived(Message.Battle.ShowCombatText message, bool consumed)
    {
        // The bar is checked first, so that no widget is taken from a pool for an entity that has
        // nowhere to show it.
        if (HealthBarController.GetHealthBarContainer(message.DefenderID) is not { } bar
            || DamageTextPoolManager.Instantiate(message.Style, message.TextType, message.Value) is not { } text)
            return MessageAction.Ignored;

        (text.Object.Position, text.Object.LocalScale) = (bar.PointToWorld(message.CombatTextOffset), bar.LocalScale);
        // Started only once the text is placed and scaled, since a reused widget may still stand
        // where its last text ended.
        text.StartAnimation();
        return MessageAction.Consumed;
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleEnded message, bool consumed)
    {
        FrenzyPopupTimerWidget.Hide(noAnim: false);
        FrenzyPopupWidget.Hide(noAnim: false);
        return MessageAction.Ignored;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        HealthBarController.Initialize();
    }

    // What belongs to a moment would be stale when the page comes back.
    protected override void OnDisabled()
    {
        base.OnDisabled();
        BossAppearNotification.Hide(immediate: true);
        BossIntroTitle.Object.Active = false;
    }

    // The battle's end hides it too, but a boss battle ends only after its result has been closed.
    private void StopCountdownOf(string entityID, bool noAnim)
    {
        // The countdown knows the object it follows but no entity ID, so that object is compared
        // with the target of the bar. A countdown over another fighter goes on.
        if (HealthBarController.GetBar(entityID) is { } bar && bar.WorldFollower.Target == FrenzyPopupTimerWidget.Followed)
            FrenzyPopupTimerWidget.Hide(noAnim);
    }

    private void Show(object message, bool noAnim, CancellationToken token)
    {
        // Passing messages are dropped while the page is inactive. Bars, status effects and the
        // frenzy badge are still applied, so that they are right when it comes back.
        if (message is IPassingMessage && !Object.ActiveInHierarchy)
            return;

        switch (message)
        {
            case ShowHealthBarArgument bar:
                HealthBarController.ShowHealthBar(bar);
                break;
            case ShowStatusEffect status:
                HealthBarController.GetBar(status.EntityID)?.AddStatus(status.StatusCRC, status.StatusIconBundle);
                break;
            case ShowFrenzyTimerArgument countdown:
                FrenzyPopupTimerWidget.Show(countdown.Timer, countdown.FollowTransform, noAnim);
                break;
            case ShowFrenzyStateArgument frenzy:
                FrenzyPopupTimerWidget.Hide(noAnim);
                // Does nothing while the badge is already enabled: a second message doesn't move
                // it to another fighter until it has been hidden.
                FrenzyPopupWidget.Show(frenzy.FollowTransform, noAnim);
                break;
            case NormalBattleController.ShowBossEncounterNotification banner:
                // Not awaited, so the banner's display time doesn't hold up the messages that
                // follow.
                ShowBossNotification(banner.DisplayTime, token).Forget();
                break;
            // Matches only if the current stage has a boss; otherwise the message has no effect.
            case ShowBossIntroTitleArgument when mainStageService.CurrentStage is { BossTemplate.Boss: { } boss } stage:
                BossIntroTitle.Show(boss, enemyService.GetBossSkills(boss, stage), stage.StageNumber);
                break;
        }
    }

    /// <summary>
    /// Shows the banner for the given seconds. The hiding stands in a finally block, so it also
    /// happens when the token cancels the wait.
    /// </summary>
    private async Task ShowBossNotification(float displayTime, CancellationToken token)
    {
        BossAppearNotification.Show();
        try
        {
            await Wait.Seconds(displayTime, token);
        }
        finally
        {
            // Immediate if the scope has ended or the banner is no longer active, as when
            // OnDisabled hid it during the wait. After an undisturbed wait of, say, 3 seconds both
            // conditions are false and the banner is hidden the ordinary way.
            BossAppearNotification.Hide(immediate: token.IsCancellationRequested || !BossAppearNotification.Object.Active);
        }
    }
}
