/*
 * Lays out the class cards in a snapping list and keeps each visible card's focus, the description
 * and the select button in step with it. Setup works out the width of a cell, and SetupScrollView
 * builds the cards and then subscribes to the list. From there the list's events drive Focus, the
 * description and the button, while OnUpdate watches for a new window width. ResetView ends the
 * subscriptions.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.UI;

namespace Tidecall.Game.Screens;

/// <summary>The carousel of class cards, with the description of the one in the middle.</summary>
public sealed class ClassSelectionGalleryView : OptimizedGalleryViewWrapper<ClassSelectionModel, ClassSelectionView>
{
    [Inject] private readonly ILocalizationService localizationService = null!;
    [Inject] private readonly Model gameModel = null!;
    /// <summary>
    /// The width of a card's cell, and the viewport width for which the padding was last computed.
    /// </summary>
    private float cardWidth, fittedWidth;

    public ClassSelectionView ClassSelectionTemplate { get; init; } = null!;

    /// <summary>Its padding lets the first and the last card reach the middle.</summary>
    public LayoutGroup ContentLayoutGroup { get; init; } = null!;

    public Label ClassDescriptionText { get; init; } = null!;

    public UiGroup SelectButtonCanvasGroup { get; init; } = null!;

    public UiGroup ViewportCanvasGroup { get; init; } = null!;

    /// <summary>How much of each neighbour shows in an upright window. A wider one shows more cards, not more room between them.</summary>
    public float SideCardVisibilityPercentage { get; init; } = 0.05f;

    public float ClassDescriptionFadeDuration { get; init; } = 0.2f;

    public float SelectButtonFadeDuration { get; init; } = 0.2f;

    /// <summary>
    /// The middle card, or the right one of the two in the middle: 2 for five cards and also for
    /// four.
    /// </summary>
    public int InitialFocusCardIndex { get; private set; }

    public bool IsMoving => !List.IsResting;

    /// <summary>A swipe or the hint is in progress, and the select button hidden.</summary>
    public bool IsHinting { get; private set; }

    private SnappableOptimizedScrollRect List => SnappableOptimizedScrollRect;

    public Task Setup(IEnumerable<CharacterClassEntry> classes)
    {
        var (view, card) = (Math.Min(List.ViewportSize, Canvas.DesignSize.X), ClassSelectionTemplate.RestingWidth);
        // The cell is as wide as the step from card to card. With a view of 1000, a card of 600
        // and 5 percent it is 600 + (1000 - 600 - 60) / 2 = 770, so the neighbour begins at 970
        // and shows 30, which is 5 percent of 600.
        cardWidth = card + (view - card - 2 * SideCardVisibilityPercentage * card) / 2;
        var models = classes.Select(entry => new ClassSelectionModel(entry, cardWidth));
        return SetupScrollView([.. models], ClassSelectionTemplate);
    }

    public override async Task SetupScrollView(List<ClassSelectionModel> models, bool force, params ClassSelectionView[] templates)
    {
        // A repeated setup would otherwise attach the handlers twice, and the old ones would run
        // while the cards are being replaced.
        Unsubscribe();
        (ClassDescriptionText.Alpha, List.SelectedElementIndex) = (0, -1);
        OnTransitionStateChanged(false);
        FitSides();
        await base.SetupScrollView(models, force, templates);
        InitialFocusCardIndex = models.Count / 2;
        List.JumpToElement(InitialFocusCardIndex);
        // Attached after the base has built the cards, since the handlers read the models and
        // views.
        List.OnSelectedElementChanged += OnSelectedElementChanged;
        List.OnNormalizedPositionChanged += Focus;
        List.OnTransitionStateChanged += OnTransitionStateChanged;
        List.OnHintStateChanged += OnTransitionStateChanged;
    }

    public override void ResetView()
    {
        base.ResetView();
        Unsubscribe();
    }

    public void EnableGallery(bool enabled) => ViewportCanvasGroup.BlocksInput = enabled;

    public void SetGalleryVisibility(float alpha) => ViewportCanvasGroup.Alpha = alpha;

    protected override void OnUpdate()
    {
        // FitSides stores the width it used, so this work is done once per change and not in every
        // frame.
        if (!IsInitialized || fittedWidth == List.ViewportSize)
            return;

        FitSides();
        // The new padding shifts the cards, so the list has to jump back to its card. Before a
        // first selection that is the initial one.
        List.JumpToElement(SelectedElementIndex < 0 ? InitialFocusCardIndex : SelectedElementIndex);
    }

    private void FitSides()
    {
        fittedWidth = List.ViewportSize;
        // Half of what a cell leaves free: a viewport of 1000 and a cell of 770 give 115, and the
        // first cell's middle is at 115 + 385 = 500.
        ContentLayoutGroup.Padding = new Padding((fittedWidth - cardWidth) / 2, 0);
    }

    private void Unsubscribe()
    {
        List.OnSelectedElementChanged -= OnSelectedElementChanged;
        List.OnNormalizedPositionChanged -= Focus;
        List.OnTransitionStateChanged -= OnTransitionStateChanged;
        List.OnHintStateChanged -= OnTransitionStateChanged;
    }

    private void OnSelectedElementChanged(int previous, int index)
    {
        Focus(List.NormalizedPosition);
        var entry = Models[index].ClassEntry;
        var description = localizationService.GetTranslation(entry.GetClassAssets(entry.DefaultGender, gameModel).Description);
        // A quick swipe starts the next description before this one is through. The old sequence
        // is dropped so that its text doesn't come in late.
        Tween.KillAllOf(ClassDescriptionText);
        Tween.Sequence(ClassDescriptionText)
            .Append(ClassDescriptionText.TweenAlpha(0, ClassDescriptionFadeDuration))
            .AppendCallback(() => ClassDescriptionText.Text = description)
            .Append(ClassDescriptionText.TweenAlpha(1, ClassDescriptionFadeDuration));
    }

    private void Focus(float position)
    {
        // The position as a fractional index, clamped because the list can be pulled past its
        // ends. With five cards 0.625 gives 2.5, so cards 2 and 3 both get a focus of 0.5 and the
        // rest 0.
        var middle = Math.Clamp(position, 0, 1) * (Models.Count - 1);
        for (var index = List.FirstVisibleElementIndex; index <= List.LastVisibleElementIndex; index++)
            GetViewAtIndex(index)!.UpdateCardScrollingAnimation(Math.Max(1 - Math.Abs(index - middle), 0), isLeft: index <= middle);
    }

    private void OnTransitionStateChanged(bool isMoving)
    {
        IsHinting = isMoving;
        var button = SelectButtonCanvasGroup;
        // Input stops at once when a movement begins, but comes back only when the button has
        // fully faded in.
        button.BlocksInput &= !isMoving;
        Tween.KillAllOf(button);
        button.TweenAlpha(isMoving ? 0 : 1, SelectButtonFadeDuration).OnComplete(() => button.BlocksInput = !isMoving);
    }
}
