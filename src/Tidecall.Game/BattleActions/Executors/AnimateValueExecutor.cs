using Tidecall.Game.Common;

namespace Tidecall.Game.BattleActions;

/// <param name="InterpolationCurve">Linear if there is none.</param>
public readonly record struct AnimateValueParams(
    float StartValue, float EndValue, float Duration, Curve? InterpolationCurve, Action<float> Setter);

/// <summary>Starts a <see cref="ValueAnimator"/>, or restarts the one with the same setter. Cancelling ends only the wait.</summary>
public sealed class AnimateValueExecutor(SceneObject target, AnimateValueParams parameters, bool waitForEnd) : IActionExecutor
{
    public Task Execute(CancellationToken token)
    {
        var running = target.GetAll<ValueAnimator>().Find(animator => animator.Parameters?.Setter == parameters.Setter);
        (running ?? target.Add(new ValueAnimator())).Init(parameters);
        return waitForEnd && parameters.Duration > 0 ? Wait.Seconds(parameters.Duration, token) : Task.CompletedTask;
    }
}

/// <summary>Drives a number along a curve, and removes itself at the end.</summary>
public sealed class ValueAnimator : Component
{
    private float time;

    public AnimateValueParams? Parameters { get; private set; }

    public void Init(AnimateValueParams parameters)
    {
        (Parameters, time) = (parameters, 0);
        if (parameters.Duration <= 0)
            OnUpdate();
    }

    protected override void OnUpdate()
    {
        if (Parameters is not { } animation)
            return;

        time += Clock.DeltaTime;
        var share = time >= animation.Duration ? 1 : time / animation.Duration;
        animation.Setter(float.Lerp(animation.StartValue, animation.EndValue, animation.InterpolationCurve?.Evaluate(share) ?? share));
        if (share < 1)
            return;

        Parameters = null;
        Destroy();
    }
}
