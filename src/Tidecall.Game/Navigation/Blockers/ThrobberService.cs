/*
 * Turns each change of its own lock into a hub message that loading started or finished, once
 * Initialize has run.
 */
namespace Tidecall.Game.Navigation;

/// <summary>Locked while the loading indicator is wanted.</summary>
public sealed class ThrobberService(IMessageHub messageHub) : Lock, IInitializable
{
    public void Initialize() => OnStateChanged += visible => messageHub.PublishMessage(visible
        ? new Message.ScreenManager.ElementStartedLoading(this)
        : new Message.ScreenManager.ElementFinishedLoading(this));
}
