namespace Tidecall.Game.UI;

public static class AnimatedComponentsExtensions
{
    private const string ErrorTweenId = "InputErrorAnimation";

    /// <summary>Shakes the text sideways. A shake that still runs is finished first, so they never add up.</summary>
    public static void PlayErrorAnimation(this Label label) => Shake(label.UiRect);

    // A field places its label itself, in every frame, so the window around the label is shaken.
    public static void PlayErrorAnimation(this TextField field) => Shake((UiRect)field.Label.Object.Parent!);

    private static void Shake(UiRect rect)
    {
        Tween.CompleteAll(ErrorTweenId);
        rect.ShakeAnchoredPosition(new Vector2(30, 0), swings: 10, duration: 0.5f).SetId(ErrorTweenId);
    }
}
