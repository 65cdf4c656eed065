using Tidecall.Game.Bundles;
using Tidecall.Game.Common;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Shell;

namespace Tidecall.Game.Screens;

/// <summary>The road from the main scene's start to the sea: start-up steps, title, a hero, the loading page.</summary>
public sealed class StartupFlow(
    ScreenManager screenManager,
    CompositeBlocker blocker,
    CharacterService characterService,
    NewCharacterService newCharacterService,
    PlayerState playerState,
    ScenesList scenesList,
    CharacterCreationPreloaderService characterCreationPreloaderService,
    BundlesDownloadService bundlesDownloadService,
    GetMainScopeCancellationToken sessionToken,
    IMessageHub messageHub) : IStartable
{
    public void Start() => ShowStartupPage();

    public void ShowStartupPage()
    {
        screenManager.EnqueueGoToState(SMItem.SMScreen.StartupPage, TransitionType.Default);
        messageHub.PublishMessage(new Message.Tracking.GameLoaded());
    }

    public void ShowInitialScreen()
    {
        if (bundlesDownloadService.GetDownloadProgress(PriorityLayer.Standard) < 1)
        {
            var argument = new BundlesDownloadPage.Argument(OnDownloadFinished: ShowInitialScreen);
            screenManager.EnqueueGoToState(SMItem.SMScreen.BundlesDownloadPage, argument, TransitionType.Default);
            return;
        }

        bundlesDownloadService.LoadTutorial(sessionToken()).Forget();
        messageHub.PublishMessage(new Message.Tracking.BundlesDownloaded(IsNewLaunch: playerState.CharacterSummaries.Count == 0));
        screenManager.EnqueueGoToState(SMItem.SMScreen.InitialPage, TransitionType.Default);
    }

    public void ShowCharacterCreationScreen(bool canGoBack) => screenManager.EnqueueGoToState(
        SMItem.SMScreen.CharacterCreationPage, new CharacterCreationPage.Argument(canGoBack), TransitionType.Default);

    public void ShowCharacterSelectionScreen() =>
        screenManager.EnqueueGoToState(SMItem.SMScreen.CharacterSelectionPage, TransitionType.Default);

    /// <summary>Creates and selects the hero that the creation page describes. False when nobody was created.</summary>
    public async Task<bool> InitializeNewCharacter()
    {
        using var block = blocker.DoLock(this);
        var data = newCharacterService.GetData();
        if (await characterService.CreateCharacter(data.Gender, data.Name!, data.Class!) is not { } character)
            return false;

        await characterService.SelectCharacter(character.Id);
        return true;
    }

    public async Task InitializeCharacter(string characterId)
    {
        using var block = blocker.DoLock(this);
        await characterService.SelectCharacter(characterId);
    }

    /// <summary>Without a selected hero the way leads over the selection: a new one may have been created, but not selected.</summary>
    public void ShowBoatingScene()
    {
        if (playerState.Character is null)
        {
            ShowCharacterSelectionScreen();
            return;
        }

        screenManager.EnqueueGoToState(
            SMItem.SMScreen.LoadingPage, new LoadingPage.Argument(scenesList.Boating, OnLoadingSuccess), TransitionType.Default);
        characterCreationPreloaderService.UnloadAllCharacterBundles();
    }

    private void OnLoadingSuccess() => screenManager
        .EnqueueShowUIOverlay(SMItem.SMOverlay.CharacterPageMenuOverlay)
        .EnqueueShowUIOverlay(SMItem.SMOverlay.CurrencyWidgetOverlay)
        .EnqueueShowUIOverlay(SMItem.SMOverlay.MainMenuOverlay);
}
