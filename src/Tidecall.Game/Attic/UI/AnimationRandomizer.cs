namespace Tidecall.Game.Attic;

/// <summary>Gives the animator on its object a fresh random number twice a second.</summary>
public sealed class AnimationRandomizer : Component
{
    private const float Interval = 0.5f;

    private static readonly int RandomParameter = Animator.Hash("Random");

    private Animator animator = null!;
    private float nextTime;

    protected override void OnStarted() => animator = Object.Require<Animator>();

    protected override void OnUpdate()
    {
        if (Clock.Time < nextTime)
            return;

        nextTime = Clock.Time + Interval;
        animator.SetFloat(RandomParameter, Rng.Value);
    }
}
