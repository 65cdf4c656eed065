namespace Tidecall.Game.Screens;

/// <summary>The scenery of a class card, which comes from the class's bundle. It fills the card, and later the screen.</summary>
public sealed class CardBackgroundView : Component
{
    /// <summary>The layer that lags behind while the card moves.</summary>
    public UiRect ConstellationTransform { get; init; } = null!;

    public float MaxParallax { get; init; }

    public UiGroup[] CarouselFadeElements { get; init; } = [];

    public UiGroup[] FullScreenFadeElements { get; init; } = [];

    /// <summary>The card's part of the intro.</summary>
    public TimelinePlayer Director { get; init; } = null!;

    /// <summary>Switched on only for the card that the intro presents.</summary>
    public Component?[] ElementsToDisableOnFTUEEnd { get; init; } = [];

    /// <param name="focus">1 for the card in the middle, 0 for one a whole cell away.</param>
    public void UpdateParallax(float focus, bool isLeft) => ConstellationTransform.AnchoredPosition =
        new Vector2((isLeft ? MaxParallax : -MaxParallax) * (1 - Math.Clamp(focus, 0, 1)), 0);

    /// <param name="delay">Of the carousel's elements only.</param>
    public Task TransitionAnimation(bool fullScreen, float duration, float delay, Ease ease) => Task.WhenAll(
        CarouselFadeElements.Select(group => group.TweenAlpha(fullScreen ? 0 : 1, duration).SetDelay(delay))
            .Concat(FullScreenFadeElements.Select(group => group.TweenAlpha(fullScreen ? 1 : 0, duration)))
            .Select(fade => fade.SetEase(ease).ToTaskSafe()));

    public Task PlayDirector()
    {
        Director.Play();
        return Wait.While(() => Director.IsPlaying, DestroyToken);
    }

    public void EnableElements() => Array.ForEach(ElementsToDisableOnFTUEEnd, element => element?.Enabled = true);

    public void DisableElements() => Array.ForEach(ElementsToDisableOnFTUEEnd, element => element?.Enabled = false);

    protected override void OnCreated()
    {
        Array.ForEach(FullScreenFadeElements, group => group.Alpha = 0);
        DisableElements();
    }
}
