/*
 * Turns the press and release animations into a scale of the content, through a small struct that
 * remembers the starting size.
 */
namespace Tidecall.Game.UI;

public sealed class ShrinkAnimatedButton : DisabableAnimatedButton
{
    private Shrink shrink;

    /// <summary>Without one, the first child shrinks.</summary>
    public UiRect? Content { get; init; }

    public float ShrinkPercentage { get; init; } = 0.1f;

    protected override void OnCreated()
    {
        base.OnCreated();
        shrink = new Shrink(Content, Object, ShrinkPercentage);
    }

    protected override void OnPressAnimationUpdate(float normTime) => shrink.Show(normTime);

    protected override void OnReleaseAnimationUpdate(float normTime) => shrink.Show(1 - normTime);
}

/// <summary>Scales a button's content down from the size it had at first.</summary>
internal readonly struct Shrink
{
    private readonly UiRect? content;
    private readonly Vector3 startScale;
    private readonly float share;

    public Shrink(UiRect? content, SceneObject button, float share)
    {
        // If the first child is missing or is no UiRect, content stays null and Show does nothing.
        this.content = content ?? button.Children.FirstOrDefault() as UiRect;
        (startScale, this.share) = (this.content?.LocalScale ?? Vector3.One, share);
    }

    /// <summary>
    /// Always computed from the starting scale, so repeated presses don't add up. With a share of
    /// 0.1, half pressed gives 0.95 of it.
    /// </summary>
    public void Show(float pressed) => content?.LocalScale = startScale * (1 - share * pressed);
}
