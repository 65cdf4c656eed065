using Tidecall.Game.UI;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>A bar over something in the world, which shows itself when its value changes and fades again after a while.</summary>
public class UIBarWidget : ValueAnimatorsGroup
{
    private Tween<float>? fade;
    private bool forceShow, isShown;
    private float barTimeout, showTimer;

    public WorldToUiFollower WorldFollower { get; init; } = null!;
    public UiGroup CanvasGroup { get; init; } = null!;
    public float HideShowTime { get; init; } = 0.5f;

    protected virtual bool CanHide => true;

    /// <summary>Makes the bar full. With <paramref name="alwaysShown"/> it never hides by itself.</summary>
    public void Init(SceneObject worldTarget, bool alwaysShown, float timeout)
    {
        (forceShow, barTimeout, showTimer) = (alwaysShown, timeout, 0);
        Reset();
        Init();
        SetValue(1);

        WorldFollower.OverrideOffset(worldTarget.GetBelow<DamageFeedbackHandler>()?.GetHealthBarOffsetOverride());
        WorldFollower.SetTarget(worldTarget);
        Hide(instant: true).Forget();
        if (forceShow)
            Show(instant: false);
    }

    public void UpdateValue(float value)
    {
        SetValue(value);
        showTimer = barTimeout;
        Show(instant: false);
    }

    public void Show(bool instant)
    {
        if (instant || !isShown)
            Fade(shown: true, instant);
    }

    /// <summary>Ends when the fade does, or is cut short.</summary>
    public Task Hide(bool instant)
    {
        showTimer = 0;
        Fade(shown: false, instant);
        return fade?.ToTaskSafe() ?? Task.CompletedTask;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!forceShow && showTimer > 0 && CanHide && (showTimer -= Clock.DeltaTime) <= 0)
            Fade(shown: false, instant: false);
    }

    private void Fade(bool shown, bool instant)
    {
        isShown = shown;
        var alpha = shown ? 1 : 0;
        fade?.Kill();
        if (instant)
            CanvasGroup.Alpha = alpha;
        else
            fade = fade?.Restart(alpha, HideShowTime) ?? CanvasGroup.TweenAlpha(alpha, HideShowTime);
    }
}
