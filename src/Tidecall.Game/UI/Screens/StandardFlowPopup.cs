using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;

namespace Tidecall.Game.UI;

/// <summary>A popup that receives hub messages before the page under it, and closes by the back key or after a time.</summary>
public class StandardFlowPopup : SMPopup, IMessageReceiver<Message.UserInput.OnBackButtonPressed>
{
    private readonly LatestCall autoClose = new();
    [Inject] private IResolver resolver = null!;

    [Inject]
    protected ScreenManager ScreenManager { get; private set; } = null!;

    [Inject]
    protected Model Model { get; private set; } = null!;

    [Inject]
    protected GetMainScopeCancellationToken GetMainScopeCancellationToken { get; private set; } = null!;

    protected RewardsService RewardsService => resolver.Resolve<RewardsService>();

    protected override MessageHubReceiverMode MessageReceiverMode => MessageHubReceiverMode.OnlyWhenActive;

    protected override int MessagePriority => 10;

    public override void OnWaiting()
    {
        base.OnWaiting();

        // However it was closed, the reward that it showed is now the player's.
        if (this is IRewardPopup { RewardData.Reward: { } reward } && RewardsService.HasReward(reward.Id))
            RewardsService.ConsumeReward(reward, silent: false);
        CancelAutoClose();
    }

    public override void OnDestruction()
    {
        base.OnDestruction();
        CancelAutoClose();
    }

    public virtual MessageAction OnMessageReceived(Message.UserInput.OnBackButtonPressed message, bool consumed)
    {
        if (consumed || !IsInForeground)
            return MessageAction.Ignored;

        HandleBackPressed();
        return MessageAction.Consumed;
    }

    internal void Dismiss() => HandleBackPressed();

    protected virtual void HandleBackPressed()
    {
        CancelAutoClose();
        ScreenManager.HidePopup(DescriptionOfPopup.Name, DescriptionOfPopup.AutoCloseTransition);
    }

    /// <summary>Closes it as the back key would, after so much game time. A second call replaces the first.</summary>
    protected void ScheduleAutoClose(TimeSpan delay) => autoClose.Start(delay, HandleBackPressed, GetMainScopeCancellationToken());

    protected void CancelAutoClose() => autoClose.Cancel();
}

/// <summary>Keeps the argument it was opened with, also when the player comes back to it.</summary>
public class StandardFlowPopup<TArgument> : StandardFlowPopup where TArgument : class
{
    // Not "Argument": that is the name of the nested class of most heirs.
    protected TArgument CurrentArgument { get; private set; } = null!;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        if (goingForward)
            CurrentArgument = (TArgument)argument!;
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
    }
}
