namespace Tidecall.Game.Navigation;

/// <summary>Lays a picture of the old screen over the new one and fades it away, with input blocked meanwhile.</summary>
public sealed class OverlayTextureTransition : SMFullScreenTransition
{
    [Inject]
    private readonly CompositeBlocker blocker = null!;

    public OverlayTextureTransition() => (DefaultDuration, HideOldStateBeforeBackwardTransition) = (0.5f, true);

    public RawImage Image { get; init; } = null!;

    // Taken at once: by the end of this frame the new screen may be showing, and the navigation may be over.
    public override void OnTransitionStarted()
    {
        Image.Texture = ScreenCapture.Current.TakeLastFrame();
        Image.Alpha = 1;
        Image.Enabled = true;
        blocker.ToggleLock(this, true);
    }

    public override void OnAnimation(float normTime, bool forward) => Image.Alpha = 1 - normTime;

    public override void OnTransitionEnded()
    {
        blocker.Unlock(this);
        Image.Enabled = false;
    }
}
