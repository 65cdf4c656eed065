using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Screens;

// Whatever could change the queue's answer.
public sealed partial class NotificationPopupService : IInitializable, IDisposable,
    IMessageReceiver<Message.Ui.RequestShowPopup>,
    IMessageReceiver<Message.ScreenManager.PopupShown>,
    IMessageReceiver<Message.ScreenManager.PopupHidden>,
    IMessageReceiver<Message.State.RewardsChanged>,
    IMessageReceiver<Message.State.CharacterInitialized>,
    IMessageReceiver<Message.Ui.GameReady>,
    IMessageReceiver<Message.State.MechanicsAvailabilityChange>,
    IMessageReceiver<Message.ScreenManager.PageShown>,
    IMessageReceiver<Message.ScreenManager.PageHidden>
{
    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.Ui.RequestShowPopup message, bool consumed)
    {
        var request = JoinWithWaitingLevels(message.Request);
        explicitRequests.Add(request);
        return TryAutoConsume(request) ? MessageAction.Ignored : Evaluate();
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupShown message, bool consumed)
    {
        var name = message.Element.Name;
        if (name == SMItem.SMPopup.TeamChangePopup || (processingRequest is { } request && PopupFor(request).SmItemName == name))
            HoldInput().Forget();
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.PopupHidden message, bool consumed)
    {
        if (processingRequest is null)
            return EvaluateInTurn(fromAnotherRequest: false);
        return processingRequest.SmItemName == message.Element.Name ? MoveOn() : MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.State.RewardsChanged message, bool consumed) =>
        processingRequest?.RewardFromBuffer is { } reward && !rewardsService.HasReward(reward.Id) ? MoveOn() : Evaluate();

    public MessageAction OnMessageReceived(Message.State.CharacterInitialized message, bool consumed) => PayForUnseenBosses();

    public MessageAction OnMessageReceived(Message.Ui.GameReady message, bool consumed) => PayForUnseenBosses();

    public MessageAction OnMessageReceived(Message.State.MechanicsAvailabilityChange message, bool consumed) => Evaluate();

    public MessageAction OnMessageReceived(Message.ScreenManager.PageShown message, bool consumed) => Evaluate();

    public MessageAction OnMessageReceived(Message.ScreenManager.PageHidden message, bool consumed) => Evaluate();

    // A fight that ended while there was no sea, or whose sea went before its result, has nobody left to ask for that result.
    private MessageAction PayForUnseenBosses()
    {
        var unseen = rewardsService.Rewards
            .Where(reward => IsDue(reward) && IsBossReward(reward) && !explicitRequests.Exists(request => request.Reward == reward));
        rewardsService.ConsumeRewards(unseen, silent: true);
        return Evaluate();
    }

    /// <summary>Levels that were gained while earlier ones could not be told yet are told with them.</summary>
    private ShowPopupRequest JoinWithWaitingLevels(ShowPopupRequest request)
    {
        if (request.Argument is not Message.State.CharacterLevelChanged latest
            || explicitRequests.Find(other => other.Argument is Message.State.CharacterLevelChanged && !IsBeingProcessed(other))
                is not { Argument: Message.State.CharacterLevelChanged first } waiting)
            return request;

        explicitRequests.Remove(waiting);
        return ShowPopupRequest.For(SMItem.SMPopup.LevelUpPopup, latest with
        {
            PreviousLevel = first.PreviousLevel, PreviousStats = first.PreviousStats, PreviousPower = first.PreviousPower,
        });
    }

    /// <summary>Nobody asked for the popup, so the tap or key that is on its way was meant for something else.</summary>
    private async Task HoldInput()
    {
        using var hold = blocker.DoLock(new object());
        await Wait.Delay(FirstMoment, getToken(), TimeBase.Real);
    }

    private MessageAction MoveOn()
    {
        ForgetIfCovered(PopupFor(processingRequest!).SmItemName!);
        explicitRequests.Remove(processingRequest!);
        processingRequest = null;
        return EvaluateInTurn(fromAnotherRequest: true);
    }

    // The tap that closed a popup may have asked for another, such as a question, which comes first.
    private MessageAction EvaluateInTurn(bool fromAnotherRequest)
    {
        screenManager.EnqueueAction(() => Evaluate(fromAnotherRequest));
        return MessageAction.Ignored;
    }

    // A page that came over the popup has ended it. Going back must not show it again, least of all in place of the next of its kind.
    private void ForgetIfCovered(string popup) => screenManager.EnqueueAction(() =>
    {
        if (!screenManager.IsVisible(popup))
            screenManager.HidePopup(popup);
    });

    private MessageAction Evaluate(bool fromAnotherRequest = false)
    {
        ShowPopupIfNeeded(fromAnotherRequest);
        return MessageAction.Ignored;
    }
}
