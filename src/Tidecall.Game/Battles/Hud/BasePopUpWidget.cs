using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>A badge over something in the world. It follows while it is enabled, so that it hides where it stood last.</summary>
public class BasePopUpWidget : Component
{
    private CameraManager? cameraManager;
    private Vector3 offset;

    public Animator Animator { get; init; } = null!;
    public UiGroup CanvasGroup { get; init; } = null!;

    /// <summary>In metres, from where the bar of the fighter that it follows hangs.</summary>
    public Vector3 DisplayOffset { get; init; }

    public SceneObject? Followed { get; private set; }

    public void Show(SceneObject followTransform, bool noAnim)
    {
        if (Enabled)
            return;

        (Followed, cameraManager) = (followTransform, Env.Di.Resolve<CameraManager>());
        offset = DisplayOffset + (followTransform.GetBelow<DamageFeedbackHandler>()?.GetHealthBarOffsetOverride() ?? default);
        Switch(on: true, noAnim);
    }

    public void Hide(bool noAnim)
    {
        if (Enabled)
            Switch(on: false, noAnim);
    }

    protected override void OnCreated() => (CanvasGroup.Alpha, Enabled) = (0, false);

    // An animator begins anew when its page comes back.
    protected override void OnEnabled() => Animator.Play("Shown");

    protected override void OnUpdate()
    {
        if (Followed.Exists() && cameraManager.Exists())
            WorldToUiFollower.UpdatePosition(UiRect, Followed.Position + offset, cameraManager, null);
    }

    private void Switch(bool on, bool noAnim)
    {
        Enabled = on;
        if (noAnim)
            Animator.Play(on ? "Shown" : "Hidden");
        else
            Animator.SetTrigger(on ? "Show" : "Hide");
    }
}
