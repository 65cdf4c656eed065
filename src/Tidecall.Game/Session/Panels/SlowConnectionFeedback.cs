using Tidecall.Game.App;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Covers the game while the server is slow or the connection is lost. Its object needs a <see cref="UiGroup"/>.</summary>
public sealed class SlowConnectionFeedback : Component
{
    private UiGroup group = null!;

    public SceneObject SlowConnectionContent { get; init; } = null!;

    public SceneObject NoConnectionContent { get; init; } = null!;

    /// <summary>Part of <see cref="NoConnectionContent"/>; it restarts the session.</summary>
    public PressReleaseButton RetryConnectionButton { get; init; } = null!;

    [Inject]
    private SessionHandler SessionHandler { get; set; } = null!;

    [Inject]
    private IApplicationConnectedLifecycleManager LifecycleManager { get; set; } = null!;

    [Inject]
    private IMessageHub MessageHub { get; set; } = null!;

    protected override void OnCreated()
    {
        group = Object.Require<UiGroup>();
        Hide();
        RetryConnectionButton.OnClick += OnRetryConnectionClick;
        SessionHandler.OnConnectionSlowResponse += OnSlowResponse;
        SessionHandler.OnConnectionSpeedReestablished += OnSpeedReestablished;
        SessionHandler.OnConnectionError += OnConnectionError;
        SessionHandler.OnConnectionEstablished += Hide;
    }

    protected override void OnDestroyed()
    {
        SessionHandler.OnConnectionSlowResponse -= OnSlowResponse;
        SessionHandler.OnConnectionSpeedReestablished -= OnSpeedReestablished;
        SessionHandler.OnConnectionError -= OnConnectionError;
        SessionHandler.OnConnectionEstablished -= Hide;
    }

    private void OnSlowResponse()
    {
        if (!NoConnectionContent.Active)
            Show(SlowConnectionContent);
    }

    private void OnSpeedReestablished()
    {
        MessageHub.PublishMessage(new Message.Network.Reconnection("Connection speed reestablished"));
        Hide();
    }

    private void OnConnectionError() => Show(NoConnectionContent);

    private void OnRetryConnectionClick()
    {
        MessageHub.PublishMessage(new Message.Network.Reconnection("Lost connection"));
        LifecycleManager.DestroyAndRestartLifeCycleTask();
    }

    private void Hide() => Show(null);

    private void Show(SceneObject? view)
    {
        group.Interactable = group.BlocksInput = view is not null;
        group.Alpha = view is null ? 0 : 1;
        SlowConnectionContent.Active = view == SlowConnectionContent;
        NoConnectionContent.Active = view == NoConnectionContent;
    }
}
