/*
 * Turns the upgrade requests of NetworkErrorsHandler into one lasting flag and one event.
 * Initialize must run before the first request, as an earlier one would find no subscriber here. A
 * later listener can still read ForceUpdateNeeded, which is not reset.
 */
using Tidecall.Proto;

namespace Tidecall.Game.Session;

/// <summary>Remembers, for the rest of the session, that the server refuses this version of the game.</summary>
public sealed class ForcedUpgradeHandler(Logger logger, IMessageHub messageHub, NetworkErrorsHandler networkErrors)
    : IInitializable, IDisposable, IMessageReceiver<Message.UserInput.ApplicationFocus>
{
    public event Action? OnForceUpgradeNeeded;

    public bool ForceUpdateNeeded { get; private set; }

    public void Initialize()
    {
        logger.LogRelease(LogLevel.Log, "ForcedUpgradeHandler.Initialize");
        messageHub.Subscribe(this);
        networkErrors.RequestShowUpgradePopup += OnClientUpgradeRequested;
    }

    public void Dispose()
    {
        messageHub.Unsubscribe(this);
        networkErrors.RequestShowUpgradePopup -= OnClientUpgradeRequested;
    }

    public MessageAction OnMessageReceived(Message.UserInput.ApplicationFocus message, bool consumed)
    {
        logger.LogRelease(LogLevel.Log, "ForcedUpgradeHandler.OnMessageReceived(ApplicationFocus)");
        return MessageAction.Ignored;
    }

    private void OnClientUpgradeRequested(ServerError error)
    {
        // Further refusals in the same session raise nothing.
        if (ForceUpdateNeeded)
            return;

        // Set before the event, so that a subscriber who reads the flag already sees true.
        ForceUpdateNeeded = true;
        OnForceUpgradeNeeded?.Invoke();
    }
}
