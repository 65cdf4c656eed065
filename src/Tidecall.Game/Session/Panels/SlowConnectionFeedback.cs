using Tidecall.Game.App;
using Tidecall.Game.UI;

namespace Tidecall.Game.Session;

/// <summary>Covers the game while the server is slow or the connection is lost. Its object needs a <see cref="UiGroup"/>.</summary>
public sealed class SlowConnectionFeedback : Component
{
    [Inject] private readonly SessionHandler sessionHandler = null!;
    [Inject] private readonly IApplicationConnectedLifecycleManager lifecycleManager = null!;
    [Inject] private readonly IMessageHub messageHub = null!;

    private UiGroup group = null!;

    public SceneObject SlowConnectionContent { get; init; } = null!;

    public SceneObject NoConnectionContent { get; init; } = null!;

    /// <summary>Part of <see cref="NoConnectionContent"/>; it restarts the session.</summary>
    public PressReleaseButton RetryConnectionButton { get; init; } = null!;

    protected override void OnCreated()
    {
        group = Object.Require<UiGroup>();
        Hide();
        RetryConnectionButton.OnClick += OnRetryConnectionClick;
        sessionHandler.OnConnectionSlowResponse += OnSlowResponse;
        sessionHandler.OnConnectionSpeedReestablished += OnSpeedReestablished;
        sessionHandler.OnConnectionError += OnConnectionError;
        sessionHandler.OnConnectionEstablished += Hide;
    }

    protected override void OnDestroyed()
    {
        sessionHandler.OnConnectionSlowResponse -= OnSlowResponse;
        sessionHandler.OnConnectionSpeedReestablished -= OnSpeedReestablished;
        sessionHandler.OnConnectionError -= OnConnectionError;
        sessionHandler.OnConnectionEstablished -= Hide;
    }

    private void OnSlowResponse()
    {
        if (!NoConnectionContent.Active)
            Show(SlowConnectionContent);
    }

    private void OnSpeedReestablished()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection("Connection speed reestablished"));
        Hide();
    }

    private void OnConnectionError() => Show(NoConnectionContent);

    private void OnRetryConnectionClick()
    {
        messageHub.PublishMessage(new Message.Network.Reconnection("Lost connection"));
        lifecycleManager.DestroyAndRestartLifeCycleTask();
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
