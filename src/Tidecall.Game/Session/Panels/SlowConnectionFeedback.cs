/*
 * Lays one of two views over the running game, one for a slow server and one for a lost
 * connection. Session events only toggle signs; Show then draws whichever sign TroubleSigns
 * reports as standing. The retry buttons restart the whole life cycle instead of starting another
 * attempt in the same session.
 */
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Covers the game while the server is slow or the connection is lost. Its object needs a <see cref="UiGroup"/>.</summary>
public sealed class SlowConnectionFeedback : Component
{
    [Inject] private readonly SessionHandler sessionHandler = null!;
    [Inject] private readonly IApplicationConnectedLifecycleManager lifecycleManager = null!;
    [Inject] private readonly IMessageHub messageHub = null!;
    [Inject] private readonly TroubleSigns signs = null!;

    private UiGroup group = null!;

    public SceneObject SlowConnectionContent { get; init; } = null!;

    public SceneObject NoConnectionContent { get; init; } = null!;

    /// <summary>One on each view. They restart the session.</summary>
    public PressReleaseButton[] RetryConnectionButtons { get; init; } = [];

    protected override void OnCreated()
    {
        group = Object.Require<UiGroup>();
        // Brings both views and the group into the hidden state before the first change of sign is
        // reported.
        Show(TroubleSign.None);
        signs.OnChanged += Show;
        foreach (var button in RetryConnectionButtons)
            button.OnClick += OnRetryConnectionClick;
        sessionHandler.OnConnectionSlowResponse += OnSlowResponse;
        sessionHandler.OnConnectionSpeedReestablished += OnSpeedReestablished;
        sessionHandler.OnConnectionError += OnConnectionError;
    }

    protected override void OnDestroyed()
    {
        sessionHandler.OnConnectionSlowResponse -= OnSlowResponse;
        sessionHandler.OnConnectionSpeedReestablished -= OnSpeedReestablished;
        sessionHandler.OnConnectionError -= OnConnectionError;
    }

    private void OnSlowResponse() => signs.Toggle(TroubleSign.SlowConnection, true);

    private void OnSpeedReestablished()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection("Connection speed reestablished"));
        signs.Toggle(TroubleSign.SlowConnection, false);
    }

    /// <summary>
    /// This sign is graver than the slow one, so the lost view replaces the slow view even if the
    /// slow sign is still called for.
    /// </summary>
    private void OnConnectionError() => signs.Toggle(TroubleSign.ConnectionLost, true);

    private void OnRetryConnectionClick()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection("Lost connection"));
        lifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    /// <summary>
    /// Handles signs of other panels too: when Error stands, both views go off, alpha becomes 0 and
    /// the group no longer blocks input.
    /// </summary>
    private void Show(TroubleSign standing)
    {
        SlowConnectionContent.Active = standing == TroubleSign.SlowConnection;
        NoConnectionContent.Active = standing == TroubleSign.ConnectionLost;
        // Derived from the two views, so the group cannot block input while neither is shown.
        group.Interactable = group.BlocksInput = SlowConnectionContent.Active || NoConnectionContent.Active;
        group.Alpha = group.BlocksInput ? 1 : 0;
    }
}
