/*
 * Mirrors the lock on taps onto a cover object, from the component's start until its destruction.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Shows a cover that swallows taps while the <see cref="ScreenClickBlocker"/> is locked.</summary>
public sealed class Blocker : Component
{
    [Inject] private readonly ScreenClickBlocker screenClickBlocker = null!;
    [Inject] private readonly Logger logger = null!;

    public SceneObject? Cover { get; init; }

    protected override void OnStarted()
    {
        if (Cover is null)
            logger.LogRelease(LogLevel.Assert, "blocker is not specified");
        screenClickBlocker.OnStateChanged += HandleLockChanged;
        // The event tells nothing of a lock that was taken before the subscription, so the present
        // state is applied by hand.
        HandleLockChanged(screenClickBlocker.Locked);
    }

    protected override void OnDestroyed() => screenClickBlocker.OnStateChanged -= HandleLockChanged;

    private void HandleLockChanged(bool locked) => Cover?.Active = locked;
}
