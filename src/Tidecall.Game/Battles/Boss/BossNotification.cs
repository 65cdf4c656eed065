/*
 * Shows and hides a banner through its animator's triggers. The object is switched on before the
 * trigger is set, and goes off again at once or, after an animated hide, through the callback. The
 * boss's variant adds a sound to the same showing.
 */
using Tidecall.Game.Audio;

namespace Tidecall.Game.Battles;

/// <summary>A banner that switches itself off at the end of its hide animation.</summary>
public class BossNotification : Component
{
    public Animator Animator { get; init; } = null!;

    public virtual void Show()
    {
        Object.Active = true;
        Animator.SetTrigger("Show");
    }

    public void Hide(bool immediate)
    {
        if (immediate)
            Object.Active = false;
        else
            Animator.SetTrigger("Hide");
    }

    public void HideFinishedAnimationCallback() => Object.Active = false;
}

public sealed class BossAppearNotification : BossNotification
{
    [Inject] private readonly AudioService audioService = null!;

    public AudioTrack NotificationSound { get; init; } = null!;

    public override void Show()
    {
        base.Show();
        audioService.Play(NotificationSound, "");
    }
}
