/*
 * Pairs the two listeners and remembers which animator and forwarder they were last given. Each
 * Init passes a source on only if it differs from the remembered one; Dispose ends both listeners
 * and forgets the sources, so the same ones can be initialised again.
 */
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>A state listener and an event listener. Initialising one with what it already has leaves its waiters alone.</summary>
public sealed class AnimationListener : IDisposable
{
    private Animator? animator;
    private AnimationEventForwarder? eventForwarder;

    public AnimationEventListener EventListener { get; } = new();

    public AnimatorStateListener StateListener { get; } = new();

    public void Init(Animator? animator, AnimationEventForwarder? forwarder, CancellationToken token)
    {
        Init(animator, token);
        Init(forwarder, token);
    }

    public void Init(Animator? animator, CancellationToken token)
    {
        // A new token for the same animator is ignored; it takes effect only after Dispose.
        if (animator != this.animator)
            StateListener.Init(this.animator = animator, token);
    }

    public void Init(AnimationEventForwarder? forwarder, CancellationToken token)
    {
        if (forwarder != eventForwarder)
            EventListener.Init(eventForwarder = forwarder, token);
    }

    public void Dispose()
    {
        StateListener.Dispose();
        EventListener.Dispose();
        (animator, eventForwarder) = (null, null);
    }
}
