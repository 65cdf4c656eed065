/*
 * Follows the loading messages from the hub by handing their requestors to a lock, whose changes
 * reach Block. Block sets the input blocking at once and starts the delay, while OnUpdate only
 * moves the picture's alpha and switches the object off when it has faded out. Taps are therefore
 * free again while the picture still fades.
 */
namespace Tidecall.Game.Navigation;

/// <summary>The loading indicator: blocks taps at once, and fades its picture in only when the loading lasts.</summary>
public sealed class LoadingFeedback : Component,
    IMessageReceiver<Message.ScreenManager.ElementStartedLoading>,
    IMessageReceiver<Message.ScreenManager.ElementFinishedLoading>
{
    [Inject] private readonly IMessageHub? messageHub = null;

    private readonly Lock isVisible = new();
    private float showStartTime;

    public UiGroup ThrobberGroup { get; init; } = null!;

    public float ShowThrobberDelay { get; init; } = 0.5f;

    /// <summary>Alpha a second.</summary>
    public float ThrobberFadeSpeed { get; init; } = 4;

    public MessageAction OnMessageReceived(Message.ScreenManager.ElementStartedLoading message, bool consumed)
    {
        isVisible.ToggleLock(message.Requestor, true);
        return MessageAction.Ignored;
    }

    public MessageAction OnMessageReceived(Message.ScreenManager.ElementFinishedLoading message, bool consumed)
    {
        isVisible.ToggleLock(message.Requestor, false);
        return MessageAction.Ignored;
    }

    protected override void OnCreated() => isVisible.OnStateChanged += Block;

    protected override void OnStarted()
    {
        messageHub?.Subscribe(this);
        Block(false);
        ThrobberGroup.Alpha = 0;
        Object.Active = false;
    }

    protected override void OnUpdate()
    {
        // At the default speed a frame of 0.05 s moves alpha by 0.2, so a full fade takes five
        // such frames.
        var step = ThrobberFadeSpeed * Clock.DeltaTime;
        if (!isVisible.Locked)
        {
            ThrobberGroup.Alpha = Math.Max(0, ThrobberGroup.Alpha - step);
            Object.Active = ThrobberGroup.Alpha > 0;
        }
        else if (ThrobberGroup.Alpha > 0 || Clock.Time - showStartTime >= ShowThrobberDelay)
        {
            // Reached once the delay is over, or at once if the last picture hasn't quite faded,
            // so that loadings in quick succession don't make it flicker.
            ThrobberGroup.Alpha = Math.Min(1, ThrobberGroup.Alpha + step);
        }
    }

    protected override void OnDestroyed() => messageHub?.Unsubscribe(this);

    private void Block(bool blocks)
    {
        var group = Object.Require<UiGroup>();
        group.Interactable = group.BlocksInput = blocks;
        if (!blocks)
            return;
        showStartTime = Clock.Time;
        Object.Active = true;
    }
}
