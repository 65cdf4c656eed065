/*
 * Drives an icon that can be tapped or dragged. OnPointerDown starts a press only inside the first
 * child's rectangle, OnPointerUp decides by the length of the press whether it was a click, and
 * OnUpdate moves the anchors a fraction of the way to a target in each step. Positions are
 * fractions of the screen, because the anchors are what is moved.
 */
namespace Tidecall.Game.Analytics;

/// <summary>A short tap on the icon is a click; held longer it follows the pointer, and glides home after it was let go.</summary>
public sealed class CrosspromoIconDragger : Component, IPressHandler
{
    private const float MoveAfterDuration = 0.25f, ReturnAfterDuration = 1, ClickCallbackDelay = 0.5f;
    private const float SmoothMoveFactor = 0.15f, SmoothReturnFactor = 0.2f, MoveUpdateIntervals = 0.01f;

    private Animator? animator;
    private bool pointerDown;
    /// <summary>
    /// Negative infinity keeps the test against ReturnAfterDuration false until the first release,
    /// so an untouched icon eases to its base.
    /// </summary>
    private float downTime, upTime = float.NegativeInfinity, lastUpdateTime;
    private Vector2 basePercentPos, destPercentPos;

    public Action? OnClick { get; set; }

    public void OnPointerDown(PointerEvent pointer)
    {
        if (Object.Children is not [UiRect tapArea, ..] || !tapArea.ContainsScreenPoint(pointer.Position))
            return;

        (pointerDown, downTime, lastUpdateTime, destPercentPos) = (true, Clock.RealTime, Clock.RealTime, UiRect.AnchorMin);
        animator?.SetBool("hold", true);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        if (!pointerDown)
            return;

        (pointerDown, upTime) = (false, Clock.RealTime);
        // Pressed at 10.0 and released at 10.2 opens; released at 10.3 it only ends the hold
        // animation.
        if (upTime < downTime + MoveAfterDuration)
            Open().Forget();
        else
            animator?.SetBool("hold", false);
    }

    protected override void OnStarted() => (basePercentPos, animator) = (UiRect.AnchorMin, Object.GetBelow<Animator>());

    protected override void OnUpdate()
    {
        var now = Clock.RealTime;
        if (pointerDown)
            destPercentPos = Input.PointerPosition / Device.Current.ScreenSize;
        if (now - lastUpdateTime <= MoveUpdateIntervals)
            return;

        lastUpdateTime = now;
        // Each step covers a share of what is left: at 0.15, a distance of 100 becomes 85, then
        // 72.25. For one second after release the last pointer position stays the target.
        UiRect.AnchorMin = UiRect.AnchorMax = pointerDown || now < upTime + ReturnAfterDuration
            ? Vector2.Lerp(UiRect.AnchorMin, destPercentPos, SmoothMoveFactor)
            : Vector2.Lerp(UiRect.AnchorMin, basePercentPos, SmoothReturnFactor);
    }

    private async Task Open()
    {
        animator?.SetTrigger("open");
        await Wait.Seconds(ClickCallbackDelay, DestroyToken, TimeBase.Real);
        OnClick?.Invoke();
    }
}
