/*
 * Gives reward popups their common path: OnArgument hands the argument to the subclass's Fill and
 * then plays the sound, or, if there is none, logs an error and queues the popup's own closing.
 */
using Tidecall.Game.Audio;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>Shows a pending reward, which becomes the player's when the popup goes. Without one it closes at once.</summary>
public abstract class RewardPopup<TArgument> : StandardFlowPopup<TArgument>, IRewardPopup where TArgument : class, IRewardPopupData
{
    [Inject] private Logger logger = null!;
    [Inject] private AudioService audioService = null!;

    public AudioTrack? Sound { get; init; }

    public IRewardPopupData? RewardData => CurrentArgument;

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        base.OnArgument(argument, isCachedArgument, previousState, goingForward);
        // Coming back to the popup keeps what an earlier Fill has put there, and the sound isn't
        // repeated.
        if (!goingForward)
            return;

        if (CurrentArgument is not null)
        {
            Fill(CurrentArgument);
            audioService.Play(Sound);
            return;
        }

        logger.LogRelease(LogLevel.Error, $"{Name} was called without an argument");
        ScreenManager.EnqueueHidePopup(DescriptionOfPopup.Name, TransitionType.Default);
    }

    protected abstract void Fill(TArgument argument);
}
