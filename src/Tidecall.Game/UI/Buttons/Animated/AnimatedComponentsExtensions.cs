namespace Tidecall.Game.UI;

public static class AnimatedComponentsExtensions
{
    private const string ErrorTweenId = "InputErrorAnimation";

    /// <summary>Shakes the text sideways. A shake that still runs is finished first, so they never add up.</summary>
    public static void PlayErrorAnimation(this Label label)
    {
        Tween.CompleteAll(ErrorTweenId);
        label.UiRect.ShakeAnchoredPosition(new Vector2(30, 0), swings: 10, duration: 0.5f).SetId(ErrorTweenId);
    }

    public static void PlayErrorAnimation(this TextField field) => field.Label.PlayErrorAnimation();
}
