/*
 * Moves the debug screen in and out at the left edge. openShare holds the state: 0 is hidden, 1 is
 * fully open, and OnUpdate derives position, alpha and visibility from it. While a swipe is held,
 * FollowSwipe sets it to the pointer's share of the width; otherwise it runs by itself towards the
 * side that debugScreenIsOpening names. None of this happens until OnStarted has copied the
 * screen.
 */
namespace Tidecall.Game.DevTools;

/// <summary>In development, a swipe from the left edge draws the debug screen in. In a release it removes itself.</summary>
public sealed class DebugController : Component
{
    private DebugScreen? screen;
    private UiGroup group = null!;
    private bool swipeOngoing, debugScreenIsOpening;
    private float openShare;

    public DebugScreen DebugScreenTemplate { get; init; } = null!;

    public DebugServices DebugServicesTemplate { get; init; } = null!;

    public UiRect DebugServicesHolder { get; init; } = null!;

    public UiRect DebugScreenContainer { get; init; } = null!;

    public DebugHintShower DebugHintShower { get; init; } = null!;

    public bool ShowHintAtStart { get; init; } = true;

    /// <summary>A swipe begins within this share of the width.</summary>
    public float ScreenStartTapPercentage { get; init; } = 0.08f;

    /// <summary>Let go beyond this share, the screen opens; before it, it slides back.</summary>
    public float ScreenEndTapPercentage { get; init; } = 0.4f;

    public float ScreenFullAlphaPercentage { get; init; } = 0.7f;

    /// <summary>Widths per second.</summary>
    public float AutoMovementSpeed { get; init; } = 2;

    public bool DebugScreenKnowsItsOpen { get; private set; }

    protected override void OnCreated()
    {
        if (!Development.IsOn)
            Object.Destroy();
    }

    protected override void OnStarted()
    {
        if (!Development.IsOn)
            return;

        group = DebugScreenContainer.GetOrAdd<UiGroup>();
        DebugScreenContainer.Active = false;
        screen = DebugScreenTemplate.Copy(DebugScreenContainer);
        // Only the direction changes here; OnUpdate slides the screen out and calls OnDebugClose
        // once it is gone.
        screen.OnCloseRequest += () => debugScreenIsOpening = false;
        DebugServicesTemplate.Copy(DebugServicesHolder).Setup(screen).Forget();
        if (ShowHintAtStart)
            DebugHintShower.ShowHint();
    }

    protected override void OnUpdate()
    {
        if (screen is null)
            return;

        FollowSwipe();
        // Let go at 0.4 with a speed of 2, the rest takes (1 - 0.4) / 2 = 0.3 seconds. The clamp
        // ends at exactly 0 or 1, which the equality test below relies on.
        if (!swipeOngoing)
            openShare = Math.Clamp(openShare + (debugScreenIsOpening ? 1 : -1) * AutoMovementSpeed * Clock.UnscaledDeltaTime, 0, 1);
        DebugScreenContainer.Active = openShare > 0;
        DebugScreenContainer.AnchoredPosition = new Vector2((openShare - 1) * UiRect.Size.X, 0);
        group.Alpha = Math.Min(openShare / ScreenFullAlphaPercentage, 1);
        // The screen is told only when it reaches the opposite end, so a swipe that slides back
        // before that calls nothing.
        if (openShare != (DebugScreenKnowsItsOpen ? 0 : 1))
            return;

        DebugScreenKnowsItsOpen = !DebugScreenKnowsItsOpen;
        if (DebugScreenKnowsItsOpen)
            screen.OnDebugOpen();
        else
            screen.OnDebugClose();
    }

    private void FollowSwipe()
    {
        var pointer = Math.Clamp(Input.PointerPosition.X / Device.Current.ScreenSize.X, 0, 1);
        if (Input.PointerWentDown && openShare == 0 && pointer <= ScreenStartTapPercentage)
        {
            swipeOngoing = true;
            DebugHintShower.HideHint();
        }

        // The frame of the release still counts: its pointer position decides the direction, and
        // the swipe ends.
        if (swipeOngoing)
            (openShare, debugScreenIsOpening, swipeOngoing) = (pointer, pointer >= ScreenEndTapPercentage, Input.IsPointerHeld);
    }
}
