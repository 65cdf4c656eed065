using Tidecall.Game.Shell;
using Tidecall.Game.World;

namespace Tidecall.Game.Battles;

/// <summary>A badge over something in the world. It follows while it is enabled, so that it hides where it stood last.</summary>
public class BasePopUpWidget : Component
{
    private CameraManager? cameraManager;

    public Animator Animator { get; init; } = null!;
    public UiGroup CanvasGroup { get; init; } = null!;

    /// <summary>From what it follows, in metres.</summary>
    public Vector3 DisplayOffset { get; init; }

    public SceneObject? Followed { get; private set; }

    public void Show(SceneObject followTransform, bool noAnim)
    {
        if (Enabled)
            return;

        (Followed, cameraManager) = (followTransform, Env.Di.Resolve<CameraManager>());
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
            WorldToUiFollower.UpdatePosition(UiRect, Followed.Position + DisplayOffset, cameraManager, null);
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
