/*
 * Ties a hub subscription to the time the component is enabled. Starting and enabling both lead to
 * SubscribeIfNeeded, disabling and destroying to UnsubscribeIfNeeded, and Subscribed keeps the two
 * in pairs. Heirs override Subscribe and Unsubscribe to change how, not when.
 */
namespace Tidecall.Game.UI;

/// <summary>A component that receives its messages while it is enabled.</summary>
public abstract class ComponentSubscriber : Component
{
    public bool Subscribed { get; protected set; }

    [Inject]
    protected IMessageHub MessageHub { get; private set; } = null!;

    protected virtual void Subscribe() => MessageHub.Subscribe(this);

    protected virtual void Unsubscribe() => MessageHub.Unsubscribe(this);

    // The first enabling may have come before the injection.
    protected override void OnStarted() => SubscribeIfNeeded();

    protected override void OnEnabled() => SubscribeIfNeeded();

    protected override void OnDisabled() => UnsubscribeIfNeeded();

    protected override void OnDestroyed() => UnsubscribeIfNeeded();

    protected void SubscribeIfNeeded()
    {
        // Null until the injection, whatever the declaration says; Subscribed then stays false, so
        // OnStarted can try again.
        if (Subscribed || MessageHub is null)
            return;

        Subscribe();
        Subscribed = true;
    }

    protected void UnsubscribeIfNeeded()
    {
        if (!Subscribed)
            return;

        Unsubscribe();
        Subscribed = false;
    }
}
