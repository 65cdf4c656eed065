/*
 * Counts down over a scene object. Show fixes the end on the game clock and OnUpdate works out the
 * rest from it, so frame times never add up to an error.
 */
using Tidecall.Game.Navigation;

namespace Tidecall.Game.Battles;

/// <summary>The whole seconds until an attacker's frenzy.</summary>
public sealed class FrenzyPopupTimerWidget : BasePopUpWidget
{
    private double end;
    private int shown;

    public Label Text { get; init; } = null!;

    public void Show(double seconds, SceneObject followTransform, bool noAnim)
    {
        end = Clock.Time + seconds;
        Show(followTransform, noAnim);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The fraction is cut first, then the remainder taken: 9.8 gives 9, 75.4 gives 15, and a
        // time past the end gives 0. Label and animation change only with this number.
        var left = (int)Math.Max(0, end - Clock.Time) % 60;
        if (left == shown)
            return;

        Text.SetNumber(shown = left);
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
