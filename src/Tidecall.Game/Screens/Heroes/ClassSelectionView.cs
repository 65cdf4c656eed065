/*
 * Shows one class as a card of the carousel: scenery, the 3D stage's picture, title and icon.
 * Populate resets the card and fills it for a model, and the gallery then sends its focus through
 * UpdateCardScrollingAnimation. To open, the content moves into a full-screen container while
 * background and stage grow, and TransitionToCarouselView takes it all back. The token of
 * population ties these animations to the current model, and Reset cancels it.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Screens;

/// <param name="CardWidth">Of the card's cell in the gallery.</param>
public sealed record ClassSelectionModel(CharacterClassEntry ClassEntry, float CardWidth);

/// <summary>One card of the creation page's carousel. It grows when it is in focus, and can open to fill the screen.</summary>
public sealed class ClassSelectionView : OptimizedGalleryElement<ClassSelectionModel>
{
    /// <summary>Keeps the background's round corners outside the screen.</summary>
    private const float FullScreenOverhang = 60;

    /// <summary>
    /// How far from its place a side card starts its entrance.
    /// </summary>
    private const float IntroSideWay = 500;

    [Inject] private readonly GetMainScopeCancellationToken getSessionToken = null!;
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly Model gameModel = null!;
    [Inject] private readonly CharacterCreationPreloaderService assets = null!;
    /// <summary>
    /// Started by Populate and cancelled by Reset. Its token ends the tweens and waits of a card
    /// that is given to another class.
    /// </summary>
    private readonly LatestRun population = new();
    private ClassSelectionModel model = null!;
    private CardBackgroundView? background;
    /// <summary>
    /// The background's size as laid out at creation, to which it returns after full screen.
    /// </summary>
    private Vector2 backgroundSizeDelta;

    public enum CardPosition { Left, Center, Right }

    /// <summary>All that is seen of the card, at its size in focus.</summary>
    public UiRect Content { get; init; } = null!;

    /// <summary>Masks the scenery and the picture of the stage.</summary>
    public UiRect CardBackgroundContainer { get; init; } = null!;

    public RawImage CharactersRawImage { get; init; } = null!;

    public ClassCardStage Stage { get; init; } = null!;

    /// <summary>Frame and ribbon, which fade in full screen.</summary>
    public UiGroup Trim { get; init; } = null!;

    public Label ClassTypeText { get; init; } = null!;

    public Image ClassIcon { get; init; } = null!;

    /// <summary>By how much the card in focus is larger than the others.</summary>
    public float RescaleFactor { get; init; } = 0.1f;

    public Curve EaseCardCurve { get; init; } = Curve.Linear();

    public Ease EaseFTUECurve { get; init; } = Ease.OutCubic;

    public Ease EaseFTUECurveCharacter { get; init; } = Ease.OutBack;

    public float FtueDuration { get; init; }

    public float FtueSideCardDelay { get; init; }

    public float FtueCharacterDelay { get; init; }

    public float FtueCharacterDuration { get; init; }

    public override ClassSelectionModel Model => model;

    public SceneObject[] CharacterRotationContainers => Stage.CharacterRotationContainers;

    /// <summary>Of a card that is out of focus.</summary>
    public float RestingWidth => Content.Size.X / (1 + RescaleFactor);

    public override void OnCreation(ClassSelectionModel model)
    {
        UiRect.SetSize(Axis.Horizontal, model.CardWidth);
        backgroundSizeDelta = CardBackgroundContainer.SizeDelta;
    }

    public override Task Populate(ClassSelectionModel model)
    {
        // Cards are used again for other models, so the old content goes first. The run is started
        // after that, as Reset would cancel it.
        Reset();
        this.model = model;
        population.Start(getSessionToken());

        var (type, gender) = (model.ClassEntry.Type, model.ClassEntry.DefaultGender);
        ClassTypeText.Text = localizationService.GetTranslation(type.GetClassAssets(gender, gameModel).Title);
        ClassIcon.Sprite = assets.GetCharacterBundleData(type, gender).ClassIcon;
        background = assets.GetClassCardBundleData(type).CardTemplate.Copy(CardBackgroundContainer);
        background.Object.SetAsFirstSibling();
        Stage.Populate(type, gender, assets);
        // Starts as a card out of focus, until the gallery sends the real value.
        UpdateCardScrollingAnimation(0, isLeft: false);
        return Task.CompletedTask;
    }

    public override void Reset()
    {
        // Comes first, so that running animations are told to stop before the background and
        // models they work on are gone.
        population.Cancel();
        background?.Object.Destroy();
        background = null;
        Stage.Clear();
        ResetContentParentToDefault();
        // An entrance that was cut short leaves the picture of the heroes smaller than it should
        // be.
        CharactersRawImage.Object.LocalScale = Vector3.One;
    }

    public override void OnFocused(bool focused) { }

    /// <param name="focus">1 in the middle of the gallery, 0 a whole cell away.</param>
    public void UpdateCardScrollingAnimation(float focus, bool isLeft)
    {
        // With the default factor of 0.1 a card out of focus has a scale of 1 / 1.1, about 0.91,
        // and the one in the middle 1. The clamp keeps a curve that overshoots within these two.
        Content.LocalScale = new Vector3(float.Lerp(1 / (1 + RescaleFactor), 1, Math.Clamp(EaseCardCurve.Evaluate(focus), 0, 1)));
        Stage.SetFocus(focus);
        background?.UpdateParallax(focus, isLeft);
    }

    public async Task TransitionToFullScreenView(UiRect fullScreenContainer, float duration, Ease ease)
    {
        // Keeping the world placement lets the card open from where it is seen, without a jump.
        Content.SetParent(fullScreenContainer, keepWorldPlacement: true);
        Stage.EnterFullScreen(duration);
        // The content stays where it is and its background moves by the opposite of its offset:
        // with the content at (120, -40) it goes to (-120, 40), which brings it to the middle of
        // the screen.
        await Task.WhenAll(
            Play(CardBackgroundContainer.TweenAnchoredPosition(-Content.AnchoredPosition, duration).SetEase(ease)),
            Play(CardBackgroundContainer.TweenSizeDelta(CoveringSizeDelta(fullScreenContainer), duration).SetEase(ease)),
            Play(Trim.TweenAlpha(0, duration / 4)),
            background!.TransitionAnimation(fullScreen: true, duration / 2, delay: 0, ease));
        // Waits for the end of the move, because Show puts both heroes in their places at once.
        Stage.Show(model.ClassEntry.DefaultGender);
    }

    /// <summary>For an open card whose window has changed.</summary>
    public void Cover(UiRect fullScreenContainer) => CardBackgroundContainer.SizeDelta = CoveringSizeDelta(fullScreenContainer);

    public async Task TransitionToCarouselView(float duration, Ease ease)
    {
        Stage.LeaveFullScreen(duration);
        await Task.WhenAll(
            Play(CardBackgroundContainer.TweenAnchoredPosition(Vector2.Zero, duration)),
            Play(CardBackgroundContainer.TweenSizeDelta(backgroundSizeDelta, duration)),
            Play(Trim.TweenAlpha(1, duration / 2).SetDelay(duration / 2).SetEase(ease)),
            background!.TransitionAnimation(fullScreen: false, duration / 2, delay: duration / 2, ease));
        ResetContentParentToDefault();
    }

    public Task ChangeGender(Gender gender) => Stage.ChangeGender(gender, population.Token);

    public void PlayAttackAnimation() => Stage.PlayAttackAnimation();

    /// <summary>A card that goes has arrived, so that nobody waits for it in vain.</summary>
    public Task PlayIntroAnimation(CardPosition position)
    {
        var entrance = Entrance(position);
        population.Token.Register(entrance.Kill);
        return entrance.ToTaskSafe();
    }

    /// <summary>Puts the content back into the card's cell, as a card.</summary>
    public void ResetContentParentToDefault()
    {
        if (Content.Parent != Object)
            Content.SetParent(Object);
        (Content.AnchoredPosition, Trim.Alpha) = (Vector2.Zero, 1);
        (CardBackgroundContainer.AnchoredPosition, CardBackgroundContainer.SizeDelta) = (Vector2.Zero, backgroundSizeDelta);
    }

    private Tween Entrance(CardPosition position)
    {
        if (position != CardPosition.Center)
        {
            var outside = new Vector2(position == CardPosition.Left ? -IntroSideWay : IntroSideWay, 0);
            return Content.TweenAnchoredPosition(outside, FtueDuration).From().SetEase(EaseFTUECurve).SetDelay(FtueSideCardDelay);
        }

        background!.EnableElements();
        background.PlayDirector().Forget();
        var scale = Content.LocalScale;
        var growth = Content.TweenScale(0.25f, FtueDuration).From().SetEase(EaseFTUECurve);
        var heroes = CharactersRawImage.Object.TweenScale(0, FtueCharacterDuration).From().SetEase(EaseFTUECurveCharacter);
        return Tween.Sequence(this)
            .Append(growth)
            .Insert(FtueCharacterDelay, heroes)
            .Append(Content.TweenScale(scale + new Vector3(0.07f), 0.1f).SetEase(Ease.OutCubic))
            .Append(Content.TweenScale(scale, 0.2f).SetEase(Ease.InCubic));
    }

    private Vector2 CoveringSizeDelta(UiRect container) => container.Size - Content.Size + new Vector2(FullScreenOverhang);

    private Task Play(Tween tween) => tween.ToTaskSafe(population.Token);
}
