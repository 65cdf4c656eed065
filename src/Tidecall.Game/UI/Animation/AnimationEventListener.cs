/*
 * Turns the events that a forwarder raises into tasks to wait for by name. Init binds a forwarder
 * and a token for all waits, WaitForEvent parks the caller in the shared waiters, and the
 * forwarder's event releases those of the same name. Waits that can't succeed are sorted out first
 * by GiveUp.
 */
namespace Tidecall.Game.UI;

/// <summary>Lets flows wait for a named event of an animator's clips.</summary>
public sealed class AnimationEventListener : IDisposable
{
    private readonly AnimationWaiters<string> waiters = new();
    private AnimationEventForwarder? eventForwarder;
    private CancellationToken listenerToken;

    public Animator? Animator => eventForwarder.Exists() ? eventForwarder.Object.Get<Animator>() : null;

    public void Init(AnimationEventForwarder? forwarder, CancellationToken token)
    {
        // Lets go of the former forwarder and ends its waits, so Init may be called repeatedly.
        Dispose();
        (eventForwarder, listenerToken) = (forwarder, token);
        eventForwarder?.OnEvent += waiters.Release;
    }

    /// <summary>Also ends when the animator is switched off or destroyed.</summary>
    public async Task WaitForEvent(string eventName, CancellationToken token = default)
    {
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(listenerToken, token);
        // A wait that is cancelled beforehand returns normally instead of throwing.
        if (linked.IsCancellationRequested)
            return;

        if (GiveUp(eventName, linked.Token) is { } givingUp)
        {
            await givingUp;
            return;
        }

        // Kept in a local, as Dispose or another Init may change the forwarder during the wait.
        var animator = Animator!;
        await waiters.WaitFor(eventName, linked.Token, giveUp: () => !animator.IsActiveAndEnabled);
    }

    /// <summary>Pending waits end normally.</summary>
    public void Dispose()
    {
        // Must precede the clearing of the field, which is needed to unsubscribe.
        eventForwarder?.OnEvent -= waiters.Release;
        (eventForwarder, listenerToken) = (null, default);
        waiters.ReleaseAll();
    }

    /// <summary>
    /// Null means that the event can still come; otherwise the task to await in its place.
    /// </summary>
    private Task? GiveUp(string eventName, CancellationToken token)
    {
        if (!eventForwarder.Exists())
            return HopelessWait.Skip("eventForwarder was not set", token);
        if (Animator is not { } animator)
            return HopelessWait.Skip("animator was not found", token);
        if (!animator.AssertHasEvent(nameof(AnimationEventForwarder.DispatchEvent), eventName))
            return HopelessWait.Skip($"Animator '{animator.Object}' does not have event '{eventName}'", token);
        return animator.IsActiveAndEnabled ? null : HopelessWait.Inactive(animator);
    }
}
