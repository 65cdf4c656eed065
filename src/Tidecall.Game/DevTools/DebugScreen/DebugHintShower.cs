/*
 * Slides a hint strip in, holds it and slides it out again, 4 seconds in all with the default
 * durations. ShowHint sizes the strip and starts Animate, which sets each step through Show;
 * HideHint ends it early and is also its last step.
 */
using System.Collections;

namespace Tidecall.Game.DevTools;

/// <summary>A strip that slides in from the left edge for a while, to tell of the swipe.</summary>
public sealed class DebugHintShower : Component
{
    private Routine? hint;

    public UiRect? HintBackground { get; init; }

    public UiRect? HintText { get; init; }

    public float DesiredHorizontalPercentage { get; init; } = 0.2f;

    public float ShowAnimationDuration { get; init; } = 0.5f;

    public float OnScreenAnimationDuration { get; init; } = 3;

    public float HideAnimationDuration { get; init; } = 0.5f;

    public void ShowHint()
    {
        if (HintBackground is null || HintText is null || hint is { IsRunning: true })
            return;

        HintBackground.SetSize(Axis.Horizontal, UiRect.Size.X * DesiredHorizontalPercentage);
        HintText.SetSize(Axis.Horizontal, UiRect.Size.X * DesiredHorizontalPercentage);
        Object.Active = true;
        hint = StartRoutine(Animate());
    }

    public void HideHint()
    {
        hint?.Stop();
        Show(0);
        Object.Active = false;
    }

    private IEnumerator Animate()
    {
        // A duration of 0 skips the loop, and with it the division.
        for (var time = 0f; time < ShowAnimationDuration; time += Clock.DeltaTime)
        {
            Show(time / ShowAnimationDuration);
            yield return null;
        }

        // The loop ends before the share reaches 1, so the end position is set separately.
        Show(1);
        for (var time = 0f; time < OnScreenAnimationDuration; time += Clock.DeltaTime)
            yield return null;

        for (var time = 0f; time < HideAnimationDuration; time += Clock.DeltaTime)
        {
            Show(1 - time / HideAnimationDuration);
            yield return null;
        }

        HideHint();
    }

    private void Show(float share)
    {
        Object.GetOrAdd<UiGroup>().Alpha = share;
        // A strip 200 wide at a share of 0.25 gets an X of -150, and 0 once the share is 1.
        HintBackground?.AnchoredPosition = HintBackground.AnchoredPosition with { X = (share - 1) * HintBackground.Size.X };
    }
}
