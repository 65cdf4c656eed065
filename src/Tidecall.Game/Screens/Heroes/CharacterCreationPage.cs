/*
 * Leads the player from the intro to a new character. ContentLoadingTask waits for the preloader,
 * fills the gallery and plays the comic or goes straight to HandleIntroEnded, and PlayCardIntro
 * then hands the carousel to the player. OpenCard and CloseCard switch between the carousel and
 * one full-screen card, sharing openCard and isChangingView with OnUpdate and the back button. A
 * submitted name goes through AskToCreate and a confirmation popup to Create.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <summary>After the intro comic the player picks a class from a carousel, opens its card, chooses the gender and gives a name.</summary>
public sealed class CharacterCreationPage : StandardFlowPage<CharacterCreationPage.Argument>
{
    public const string HaveSeenIntroKey = "haveSeenIntro";

    private const string FullScreenView = "FullScreenView", CarouselView = "CarouselView";

    private static readonly TimeSpan DescriptionTime = TimeSpan.FromSeconds(5);

    [Inject] private readonly ScreenClickBlocker screenClickBlocker = null!;
    [Inject] private readonly CompositeBlockerWithThrobber blocker = null!;
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly ServerSyncPlayerClientDataStorage clientDataStorage = null!;
    [Inject] private readonly PlayerState playerState = null!;
    [Inject] private readonly CharacterService characterService = null!;
    [Inject] private readonly NewCharacterService newCharacterService = null!;
    [Inject] private readonly StartupFlow startupFlow = null!;
    [Inject] private readonly CharacterCreationPreloaderService preloader = null!;
    /// <summary>
    /// Null while the carousel is in use. OpenCard sets it, and CloseCard and OnWaiting clear it,
    /// so handlers that need an open card must check it.
    /// </summary>
    private ClassSelectionView? openCard;
    private Gender selectedGender;
    private bool canGoBack, isChangingView;

    public ClassSelectionGalleryView GalleryView { get; init; } = null!;

    /// <summary>Plays the intro comic; its object is active for that time.</summary>
    public TimelinePlayer FtueDirector { get; init; } = null!;

    public PressReleaseButton SkipIntroButton { get; init; } = null!;

    public UiRect FullScreenModeCardContainer { get; init; } = null!;

    public PressReleaseButton SelectButton { get; init; } = null!;

    public PressReleaseButton CloseFullScreenButton { get; init; } = null!;

    public PressReleaseButton CharacterAttackButton { get; init; } = null!;

    public UberUiComponent FullScreenInfoButton { get; init; } = null!;

    public HeroNameForm NameForm { get; init; } = null!;

    public Label FullScreenClassNameText { get; init; } = null!;

    public Image FullScreenClassIcon { get; init; } = null!;

    public Animator CarouselViewAnimator { get; init; } = null!;

    public Animator FullScreenViewAnimator { get; init; } = null!;

    public ButtonGender[] GenderButtons { get; init; } = [];

    public DraggableRotationController CharacterRotationController { get; init; } = null!;

    public SceneObject CarouselViewBackground { get; init; } = null!;

    /// <summary>Shown in place of the carousel when its models could not be loaded.</summary>
    public SceneObject LoadFailedView { get; init; } = null!;

    public PressReleaseButton RetryButton { get; init; } = null!;

    public string CreationFailedKey { get; init; } = "";

    public float TransitionDuration { get; init; }

    public Ease TransitionEase { get; init; }

    private SnappableOptimizedScrollRect List => GalleryView.SnappableOptimizedScrollRect;

    public override void OnCreation(string myName)
    {
        base.OnCreation(myName);
        NameForm.Initialize(Model.Settings.MinCharNameLength, Model.Settings.MaxCharNameLength);
        NameForm.OnSubmit += () => AskToCreate().Forget();
        FtueDirector.Stopped += _ => HandleIntroEnded();
        // Skipping stops the comic and so raises Stopped, which leads to HandleIntroEnded just as
        // a comic that runs out does.
        SkipIntroButton.OnClick += FtueDirector.Stop;
        // A retry can run the whole method again because a failed load returns before the gallery
        // is set up.
        RetryButton.OnClick += () => ContentLoadingTask().Forget();
        SelectButton.OnClick += () => OpenCard().Forget();
        CloseFullScreenButton.OnClick += () => CloseCard().Forget();
        CharacterAttackButton.OnClick += () => openCard?.PlayAttackAnimation();
        // The foreach variable is new in each turn, so each handler keeps its own button.
        foreach (var button in GenderButtons)
            button.OnClick += () => ChangeGender(button.Gender).Forget();
    }

    /// <summary>
    /// Without an argument the page counts as one that cannot be left by going back.
    /// </summary>
    public override void OnOpened(object? argument) => BackButton!.Object.Active = canGoBack = CurrentArgument is { CanGoBack: true };

    public override async Task ContentLoadingTask()
    {
        // A gallery that is already set up needs neither a new load nor a second intro.
        if (GalleryView.IsInitialized)
            return;

        // The lock covers the loading and the gallery's setup only. It is released before the
        // comic starts, so that the comic can be skipped.
        using (blocker.DoLock(this))
        {
            preloader.PreloadAllCharacterBundles();
            // The preloader returns no task, so its flag is polled. The flag also drops after a
            // failure, which is why Preloaded is checked next.
            await Wait.While(() => preloader.IsPreloading, DestroyToken);
            LoadFailedView.Active = !preloader.Preloaded;
            if (!preloader.Preloaded)
                return;

            await GalleryView.Setup(preloader.Classes);
        }

        // The gallery stays hidden and disabled until PlayCardIntro brings the cards in.
        GalleryView.SetGalleryVisibility(0);
        GalleryView.EnableGallery(false);
        // A player who already has a character counts as having seen the comic, even if the key
        // was not stored.
        var hasSeenIt = clientDataStorage.GetBool(HaveSeenIntroKey) || playerState.CharacterSummaries.Count > 0;
        var settings = Model.Settings;
        // The object's active state also tells HandleIntroEnded whether a comic was running. With
        // both settings on, a player who has one character gets no comic; with only
        // ShowComicsBookIntro on, it plays again.
        FtueDirector.Object.Active = settings.ShowComicsBookIntro && !(settings.ShowComicsBookOnlyForFirstCharacter && hasSeenIt);
        if (FtueDirector.Object.Active)
            FtueDirector.Play();
        else
            HandleIntroEnded();
    }

    public override void OnFirstForeground(int foregroundIteration, bool goingForward)
    {
        base.OnFirstForeground(foregroundIteration, goingForward);
        NameForm.Clear();
    }

    // Nobody comes back to this page but for a fresh start, and its models may be unloaded by then.
    public override void OnWaiting()
    {
        base.OnWaiting();
        // The rotation is put back before the gallery is reset, because the controller works on
        // containers that belong to one of its cards.
        CharacterRotationController.SetInitialRotation();
        CharacterRotationController.Reset();
        GalleryView.ResetView();
        (openCard, CarouselViewBackground.Active, CloseFullScreenButton.Interactable) = (null, true, true);
    }

    // Also while a popup lies over the page.
    protected override void OnUpdate()
    {
        // During a change the card's own transition places it, and a call to Cover here would
        // compete with that.
        if (!isChangingView)
            openCard?.Cover(FullScreenModeCardContainer);
    }

    protected override void HandleBackPressed()
    {
        // Going back is also refused in the middle of a transition, not just when the page was
        // opened without the right to go back.
        if (!canGoBack || isChangingView)
            return;

        List.CancelHint(true);
        base.HandleBackPressed();
    }

    private void HandleIntroEnded()
    {
        // The comic also stops when the whole page goes.
        if (!GalleryView.IsInitialized || IsDestroyed || (FtueDirector.Object.Active && !Object.IsLive))
            return;

        FtueDirector.Object.Active = false;
        // Also set when the comic was skipped or not played at all.
        clientDataStorage.SetBool(HaveSeenIntroKey, true);
        PlayCardIntro().Forget();
    }

    private async Task PlayCardIntro()
    {
        var middle = GalleryView.InitialFocusCardIndex;
        // The cards' sides are reckoned from the middle card, so the gallery must have settled on
        // it first.
        await Wait.Until(() => !GalleryView.IsInitialized || GalleryView.SelectedElementIndex == middle, DestroyToken);
        List<Task> entrances = [];
        for (var index = List.FirstVisibleElementIndex; index <= List.LastVisibleElementIndex; index++)
        {
            // Math.Sign reduces the distance to a side. With the middle at 3 and cards 1 to 5
            // visible, 1 and 2 get the position before Center, 3 gets Center, and 4 and 5 get the
            // one after it.
            var position = ClassSelectionView.CardPosition.Center + Math.Sign(index - middle);
            entrances.Add(GalleryView.GetViewAtIndex(index)!.PlayIntroAnimation(position));
        }

        // The gallery appears only after the entrances have been started, so the cards are not
        // first seen at rest.
        GalleryView.SetGalleryVisibility(1);
        await Task.WhenAll(entrances);
        // The page may have been put away during the entrances, and a gallery that was reset must
        // not be enabled again.
        if (!GalleryView.IsInitialized)
            return;

        CarouselViewAnimator.SetTrigger("IntroTransition");
        GalleryView.EnableGallery(true);
        await List.PlayHint();
    }

    private async Task OpenCard()
    {
        using var change = BeginViewChange();
        // The hint moves the list by itself, so it is ended and the list is left to come to rest
        // before SelectedElement is read. Otherwise the wrong card could be opened.
        List.CancelHintAndReturn();
        await Wait.While(() => GalleryView.IsMoving || GalleryView.IsHinting, DestroyToken);
        await Wait.Frames(2, DestroyToken);

        GalleryView.EnableGallery(false);
        var card = openCard = GalleryView.SelectedElement!;
        Describe(card);
        CarouselViewAnimator.SetTrigger(FullScreenView);
        await card.TransitionToFullScreenView(FullScreenModeCardContainer, TransitionDuration, TransitionEase);

        FullScreenViewAnimator.SetTrigger(FullScreenView);
        CharacterRotationController.Setup(card.CharacterRotationContainers);
        // The carousel is hidden only after the card has grown over it. CloseCard goes the other
        // way and shows it before the card shrinks.
        ShowCarousel(false);
    }

    private void Describe(ClassSelectionView card)
    {
        var entry = card.Model.ClassEntry;
        // The description is that of the default gender, and ChangeGender leaves it as it is.
        var description = entry.GetClassAssets(entry.DefaultGender, Model).Description;
        FullScreenInfoButton.Tooltip.Data =
            InformationTooltipData.ByLocalizationKey(description, TooltipOrientation.DownLeft, DescriptionTime);
        (FullScreenClassNameText.Text, FullScreenClassIcon.Sprite) = (card.ClassTypeText.Text, card.ClassIcon.Sprite);
        // The lookup throws for a class that was not loaded, but the gallery was filled from
        // preloader.Classes, which lists only fully loaded ones.
        foreach (var button in GenderButtons)
            button.Portrait.Sprite = preloader.GetCharacterBundleData(entry.Type, button.Gender).Avatar;
        SelectGender(entry.DefaultGender, canChange: true);
    }

    private async Task CloseCard()
    {
        if (openCard is not { } card)
            return;

        using var change = BeginViewChange();
        // Cleared before the transition, so that attack and gender clicks find no open card and
        // OnUpdate does not pull the card back afterwards. The local variable keeps it for the
        // animation.
        openCard = null;
        ShowCarousel(true);
        CharacterRotationController.SetInitialRotation();
        CharacterRotationController.Reset();
        FullScreenViewAnimator.SetTrigger(CarouselView);
        await card.TransitionToCarouselView(TransitionDuration, TransitionEase);

        CarouselViewAnimator.SetTrigger(CarouselView);
        GalleryView.EnableGallery(true);
    }

    /// <summary>
    /// Blocks clicks and sets isChangingView until the result is disposed. Callers hold it with
    /// "using", so both are released even if a transition throws or is cancelled. The flag is no
    /// counter, so two changes must not overlap.
    /// </summary>
    private IDisposable BeginViewChange()
    {
        isChangingView = true;
        var block = screenClickBlocker.DoLock(this);
        return new DisposeCallback(() =>
        {
            isChangingView = false;
            block.Dispose();
        });
    }

    private void ShowCarousel(bool shown)
    {
        CarouselViewBackground.Active = shown;
        GalleryView.SetGalleryVisibility(shown ? 1 : 0);
    }

    private async Task ChangeGender(Gender gender)
    {
        if (openCard == null)
            return;

        // The gender buttons and the close button stay locked until the card has swapped its
        // model, so that no second change or closing cuts in.
        SelectGender(gender, canChange: false);
        CharacterRotationController.SetInitialRotation();
        CloseFullScreenButton.Interactable = false;
        await openCard.ChangeGender(gender);
        CloseFullScreenButton.Interactable = true;
        SelectGender(gender, canChange: true);
    }

    private void SelectGender(Gender gender, bool canChange)
    {
        selectedGender = gender;
        foreach (var button in GenderButtons)
        {
            button.SetSelected(button.Gender == gender);
            // SetSelected has just enabled the buttons that are not chosen, and this can only take
            // that away. With canChange false none can be clicked; with true, all but the chosen
            // one can.
            button.Interactable &= canChange;
        }
    }

    private async Task AskToCreate()
    {
        using var block = blocker.DoLock(this);
        if (!await IsNameAvailable())
            return;

        var question = new ConfirmationPopup.Argument(
            localizationService.GetTranslation("CharacterCreationScreen_Confirmation_Title"),
            localizationService.GetTranslation("CharacterCreationScreen_Confirmation_Description"),
            localizationService.GetTranslation("CharacterCreationScreen_ConfirmationButton_Text"),
            confirmed => Create(confirmed).Forget());
        // The popup is only queued here. This method then ends and releases its lock, and the
        // answer arrives later through Create.
        ScreenManager.EnqueueShowPopup(SMItem.SMPopup.ConfirmationPopup, question, TransitionType.Default);
    }

    private async Task Create(bool confirmed)
    {
        // The page may have been put away while the question was open, and then no card is left to
        // create from.
        if (!confirmed || openCard == null)
            return;

        using var block = blocker.DoLock(this);
        // The name is checked a second time because it may have been taken while the player was
        // deciding.
        if (!await IsNameAvailable())
            return;

        // InitializeNewCharacter takes no arguments, so the class, gender and name must be set on
        // newCharacterService before it is called.
        newCharacterService.SetClass(openCard.Model.ClassEntry);
        newCharacterService.SetGender(selectedGender);
        newCharacterService.SetName(NameForm.HeroName);
        // After a failure the page stays open with the error, and the player can submit again.
        if (await startupFlow.InitializeNewCharacter())
            startupFlow.ShowBoatingScene();
        else
            NameForm.ShowError(CreationFailedKey);
    }

    private async Task<bool> IsNameAvailable()
    {
        // There are three outcomes: a free name gives true, a refused one shows its reason and
        // gives false, and a null reply gives false without a message from here.
        var reply = await characterService.CheckNameAvailable(NameForm.HeroName);
        if (reply is { Available: false })
            NameForm.ShowError(reply.Reason);
        return reply is { Available: true };
    }

    public sealed record Argument(bool CanGoBack);
}
