/*
 * Describes the tutorial's visible helpers as graph nodes: the dialog, and the highlight, emphasis
 * and animation shown at an element, with a node to cancel each of those three. GetExecutor copies
 * the authored settings into a new executor, which does the waiting and showing later. The dialog
 * also takes its two texts from connected value nodes, so the graph must have run before it is
 * parsed.
 */
using Tidecall.Game.Common;
using Tidecall.Game.Localization;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tutorial;

public sealed class ShowTutorialDialogActionNode : ActionNode
{
    [Input] public ValueNode<LocalizationTextDataComplex>? Title { get; set; }
    [Input] public ValueNode<LocalizationTextDataComplex>? Message { get; set; }
    public TutorialDialogOverlay.LayoutType LayoutType { get; init; }
    public bool ShowOverlay { get; init; }
    public Vector2 PositionOffset { get; init; }
    public TutorialDialogOverlay.CharacterType CharacterType { get; init; }
    public TutorialDialogOverlay.ContinuationIconType ContinuationIconType { get; init; }
    public TutorialDialogOverlay.TypewriterType TypewriterType { get; init; }
    public bool ClickClosesPopup { get; init; }
    /// <summary>
    /// In seconds, as is the delay below.
    /// </summary>
    public float CanCloseThreshold { get; init; } = 1;
    /// <summary>
    /// Zero or less counts as no automatic closing. If clicks don't close the dialog either, the
    /// action ends at once and the dialog stays.
    /// </summary>
    public float AutoCloseDelay { get; init; }

    /// <summary>
    /// A missing text fails here, while the executor is built, so no dialog without one is ever
    /// shown. The empty strings only fill the argument until the executor replaces them with the
    /// translations.
    /// </summary>
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new ShowTutorialDialogActionExecutor(
        parser.ParseValue(Title) ?? throw new InvalidDataException("The dialog has no title"),
        parser.ParseValue(Message) ?? throw new InvalidDataException("The dialog has no message"),
        new TutorialDialogOverlay.Argument(
            Title: "", Message: "", LayoutType, ShowOverlay, ClickClosesPopup, TimeSpan.FromSeconds(CanCloseThreshold),
            TimeSpan.FromSeconds(AutoCloseDelay), PositionOffset, CharacterType, ContinuationIconType, TypewriterType));
}

/// <summary>An action that shows something at an element.</summary>
public abstract class ElementActionNode : ActionNode
{
    public UiElementReference Element { get; init; } = new();
    public float FadingTime { get; init; } = 0.5f;
    /// <summary>
    /// When off, the request is made at once. When on, the highlight waits without a limit of its
    /// own, while the other two give up after a timeout.
    /// </summary>
    public bool WaitForElementRegistration { get; init; } = true;
}

public sealed class ShowHighlightActionNode : ElementActionNode
{
    public Rect Offset { get; init; }
    public HighlightCanvas.HighlightingCenterType CenterType { get; init; } = HighlightCanvas.HighlightingCenterType.RoundedSquare;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new ShowHighlightActionExecutor(Element.Id, Offset, CenterType, FadingTime, WaitForElementRegistration);
}

public sealed class ShowEmphasizeElementActionNode : ElementActionNode
{
    public Vector2 BounceScale { get; init; } = new(1.3f);
    public bool NeedOverlay { get; init; } = true;
    /// <summary>
    /// The frame is skipped under a lock, after any wait for the element and before the request.
    /// </summary>
    public bool SkipFrameBefore { get; init; } = true;

    /// <summary>
    /// Three booleans follow one another by position, so a swapped pair would still compile; keep
    /// them in the constructor's order.
    /// </summary>
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new ShowEmphasizeElementActionExecutor(
        Element.Id, FadingTime, BounceScale, NeedOverlay, WaitForElementRegistration, SkipFrameBefore);
}

public sealed class ShowAnimateOnElementActionNode : ElementActionNode
{
    public AnimatedViewReference ViewReference { get; init; } = new();

    /// <summary>
    /// Both ids are strings: the element comes first, then the view, which the executor sends as
    /// the template name.
    /// </summary>
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) =>
        new ShowAnimateOnElementActionExecutor(Element.Id, ViewReference.Id, FadingTime, WaitForElementRegistration);
}

/// <summary>
/// Names no element, as the cancel message carries only the fading time, the token and the
/// callback.
/// </summary>
public sealed class CancelHighlightActionNode : ActionNode
{
    /// <summary>
    /// Half the default time of showing, which is 0.5.
    /// </summary>
    public float FadingTime { get; init; } = 0.25f;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new CancelHighlightActionExecutor(FadingTime);
}

public sealed class CancelEmphasizeElementActionNode : ActionNode
{
    public float FadingTime { get; init; } = 0.25f;

    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new CancelEmphasizeElementActionExecutor(FadingTime);
}

public sealed class CancelAnimateOnElementActionNode : ActionNode
{
    public override IActionExecutor GetExecutor(TutorialGraphParser parser) => new CancelAnimateOnElementActionExecutor();
}
