using Tidecall.Game.Navigation;

namespace Tidecall.Game.Battles;

/// <summary>The whole seconds until an attacker's frenzy.</summary>
public sealed class FrenzyPopupTimerWidget : BasePopUpWidget
{
    private double timer = -1, tick;

    public Label Text { get; init; } = null!;

    public void Show(double seconds, SceneObject followTransform, bool noAnim)
    {
        timer = seconds;
        Show(followTransform, noAnim);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (timer <= 0)
        {
            tick = 0;
            return;
        }

        timer = Math.Max(0, timer - Clock.DeltaTime);
        Text.SetNumber((int)timer % 60);
        if ((tick += Clock.DeltaTime) < 1)
            return;

        tick = 0;
        Animator.SetTrigger("Tick");
    }

    /// <param name="Timer">Seconds.</param>
    public sealed record ShowFrenzyTimerArgument(SceneObject FollowTransform, double Timer) : IPassingMessage;

    public sealed record ShowFrenzyStateArgument(SceneObject FollowTransform);

    public sealed record HideFrenzyStateArgument : ISupersedingMessage
    {
        public bool Supersedes(object earlier) => earlier is ShowFrenzyStateArgument or HideFrenzyStateArgument;
    }
}
