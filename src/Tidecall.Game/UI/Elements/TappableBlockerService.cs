using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.UI;

/// <summary>Holds back taps, the back key and notifications while something plays; one tap anywhere lets go.</summary>
public sealed class TappableBlockerService(
    BackButtonBlocker backButtonBlocker, NotificationsBlocker notificationsBlocker, IMessageHub messageHub)
    : ITappableBlocker, IInitializable, IDisposable, IMessageReceiver<Message.UserInput.ItemSelected<TappableBlockerOverlay>>
{
    private bool isLocked;

    public event Action<bool>? OnLockStateChanged;

    public void Initialize() => messageHub.Subscribe(this);

    public void Dispose() => messageHub.Unsubscribe(this);

    public void ToggleBlock(bool value)
    {
        if (isLocked == value)
            return;

        isLocked = value;
        backButtonBlocker.ToggleLock(this, value);
        notificationsBlocker.ToggleLock(this, value);

        // Its holders also let go while the session ends, when the screens are gone already.
        var screens = Env.Di.TryResolve<ScreenManager>();
        if (value)
            screens?.EnqueueShowUIOverlay(SMItem.SMOverlay.TappableBlockerOverlay);
        else
            screens?.EnqueueHideUIOverlay(SMItem.SMOverlay.TappableBlockerOverlay);
        OnLockStateChanged?.Invoke(value);
    }

    public MessageAction OnMessageReceived(Message.UserInput.ItemSelected<TappableBlockerOverlay> message, bool consumed)
    {
        ToggleBlock(false);
        return MessageAction.Consumed;
    }
}
