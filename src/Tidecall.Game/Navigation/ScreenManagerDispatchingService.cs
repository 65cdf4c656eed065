/*
 * Turns the screen manager's two element events into typed hub messages, one type for each kind of
 * element and direction. Initialize attaches the two handlers and Dispose detaches them. Each
 * handler picks the message by the element's runtime type and starts Announce without waiting for
 * it; an element of another type falls to the last arm and is not announced.
 */
using Tidecall.Game.Common;
using static Message.ScreenManager;

namespace Tidecall.Game.Navigation;

/// <summary>Announces on the hub each element that is shown or hidden: at once, and again a frame later.</summary>
public sealed class ScreenManagerDispatchingService(
    IMessageHub messageHub, ScreenManager screenManager, GetMainScopeCancellationToken cancellationToken) : IInitializable, IDisposable
{
    public void Initialize()
    {
        screenManager.OnElementPutInWaiting += HandleElementPutInWaiting;
        screenManager.OnElementRestoreFromWaiting += HandleElementRestoreFromWaiting;
    }

    public void Dispose()
    {
        screenManager.OnElementPutInWaiting -= HandleElementPutInWaiting;
        screenManager.OnElementRestoreFromWaiting -= HandleElementRestoreFromWaiting;
    }

    private void HandleElementPutInWaiting(SMElement element) => (element switch
    {
        SMPopup popup => Announce(new PopupHidden(popup)),
        SMPage page => Announce(new PageHidden(page)),
        SMWorldElement world => Announce(new WorldHidden(world)),
        SMUIOverlay overlay => Announce(new OverlayHidden(overlay)),
        _ => Task.CompletedTask,
    }).Forget();

    private void HandleElementRestoreFromWaiting(SMElement element) => (element switch
    {
        SMPopup popup => Announce(new PopupShown(popup)),
        SMPage page => Announce(new PageShown(page)),
        SMWorldElement world => Announce(new WorldShown(world)),
        SMUIOverlay overlay => Announce(new OverlayShown(overlay)),
        _ => Task.CompletedTask,
    }).Forget();

    private async Task Announce<TElement, TClass>(SmElementMessage<TElement, TClass> message)
        where TElement : SMElement where TClass : SmElementMessage<TElement, TClass>
    {
        // Nothing is awaited before this, so listeners of the first message run inside the screen
        // manager's event, before it returns.
        messageHub.PublishMessage(message);
        // The token is asked for at each announcement, not kept from construction.
        await Wait.NextFrame(cancellationToken());
        messageHub.PublishMessage(message.NewNextFrame());
    }
}
