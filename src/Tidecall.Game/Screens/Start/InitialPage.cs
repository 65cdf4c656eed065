using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The title screen.</summary>
public sealed class InitialPage : SMPage, IMessageReceiver<Message.State.AuthLinkingChanged>
{
    [Inject] private readonly StartupFlow startupFlow = null!;
    [Inject] private readonly PlayerState playerState = null!;
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly IAuthTokenProvider authTokenProvider = null!;
    [Inject] private readonly AuthService authService = null!;
    [Inject] private readonly ICharacterSelectionRedirectionService characterSelectionRedirectionService = null!;
    [Inject] private readonly CharacterCreationPreloaderService characterCreationPreloaderService = null!;
    [Inject] private readonly BuildInfo buildInfo = null!;

    public PressReleaseButton StartButton { get; init; } = null!;

    public SceneObject LoginPanel { get; init; } = null!;

    public SceneObject NewPlayerText { get; init; } = null!;

    public Label StartAsText { get; init; } = null!;

    public SceneObject StartAsView { get; init; } = null!;

    public SceneObject StartView { get; init; } = null!;

    public Label VersionText { get; init; } = null!;

    private bool HasCharacter => playerState.CharacterSummaries.Count > 0;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        StartButton.OnClick += HandleClickStartButton;
        MessageHub.Subscribe(this);
        ShowControls(false);
    }

    public override void OnArgument(object? argument, bool isCachedArgument, string? previousState, bool goingForward)
    {
        if (characterSelectionRedirectionService.RedirectionRequested && HasCharacter)
        {
            characterSelectionRedirectionService.RedirectionRequested = false;
            startupFlow.ShowCharacterSelectionScreen();
        }
        else
        {
            ShowControls(true);
            UpdateState();
        }

        characterCreationPreloaderService.PreloadAllCharacterBundles();
    }

    public override void OnWaiting() => ShowControls(false);

    public override void OnDestruction() => MessageHub.Unsubscribe(this);

    public MessageAction OnMessageReceived(Message.State.AuthLinkingChanged message, bool consumed)
    {
        UpdateState();
        return MessageAction.Ignored;
    }

    protected override void OnDestroyed() => MessageHub.Unsubscribe(this);

    private void ShowControls(bool shown) => StartButton.Object.Active = LoginPanel.Active = shown;

    private void HandleClickStartButton()
    {
        if (HasCharacter)
            startupFlow.ShowCharacterSelectionScreen();
        else
            startupFlow.ShowCharacterCreationScreen(canGoBack: false);
    }

    private void UpdateState()
    {
        VersionText.Text = localizationService.GetTranslation("SettingsPage_Text_AppVersion", "version", buildInfo.FullVersion);
        NewPlayerText.Active = !HasCharacter;
        var key = $"InitialPage_Text_StartAs_{authTokenProvider.AuthCredentials?.Type}";
        var hasChoice = authService.OffersAccounts(AuthPlacement.LoginPopup) && localizationService.HasTranslation(key) == true;
        StartAsText.Text = hasChoice ? localizationService.GetTranslation(key) : "";
        StartAsView.Active = StartAsText.Text != "";
        StartView.Active = !StartAsView.Active;
    }
}
