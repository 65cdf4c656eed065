/*
 * Ties an AnimationListener to the life of its component: OnStarted initialises it with the
 * authored animator and forwarder, and OnDestroyed disposes of it.
 */
using Tidecall.Game.Common;
using Tidecall.Game.UI;

namespace Tidecall.Game.Attic;

/// <summary>Keeps a listener ready for its own animator.</summary>
public sealed class AnimationListenerWrapper : Component, IDisposable
{
    [Inject] private GetMainScopeCancellationToken? getCancellationToken = null;

    public Animator? Animator { get; init; }

    public AnimationEventForwarder? EventForwarder { get; init; }

    public AnimationListener AnimationListener { get; } = new();

    /// <summary>
    /// Without the injected source the token is the default one, which is never cancelled.
    /// </summary>
    public void Init() => AnimationListener.Init(Animator, EventForwarder, getCancellationToken?.Invoke() ?? default);

    public void Dispose() => AnimationListener.Dispose();

    protected override void OnStarted() => Init();

    protected override void OnDestroyed() => Dispose();
}
