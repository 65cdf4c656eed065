/*
 * Two timed actions: one only waits, the other waits and then runs an action that it got by name
 * during Init. Both add up tick lengths in a timer that Execute sets back to zero.
 */
namespace Tidecall.Battle;

/// <summary>Waits until the rounded sum of the ticks reaches the time: one second takes 31 of them.</summary>
public sealed class Delay : ActionBase
{
    private double timer;

    [InputValue("seconds")] public double DelaySeconds { get; set; }

    protected override void ExecuteInternal()
    {
        timer = 0;
        Finished = DelaySeconds <= 0;
    }

    protected override void TickInternal(double seconds)
    {
        timer += seconds;
        Finished |= DelaySeconds <= timer;
    }
}

public sealed class DelayedAction : ActionBase
{
    private ActionBase? action;
    private double timer;

    [ExposedObject] public string? ActionName { get; init; }
    [InputValue] public double Delay { get; set; }

    public override void Init(BattleContext context, ParameterSet parameters)
    {
        base.Init(context, parameters);
        action = context.ActionManager.GetAction(ActionName, parameters, setupParameters: false);
    }

    internal override void Release()
    {
        action?.Release();
        base.Release();
    }

    protected override void ExecuteInternal()
    {
        timer = 0;
        if (Delay <= 0)
            StartAction();
    }

    protected override void TickInternal(double seconds)
    {
        // The tick that uses up the delay only starts the action, whose own first tick is the next
        // one. Without a delay the action has started in ExecuteInternal, and every tick goes
        // straight to it.
        if (Delay > timer)
        {
            timer += seconds;
            if (Delay <= timer)
                StartAction();
            return;
        }

        action?.Tick(seconds);
        Finished |= action is not { Finished: false };
    }

    private void StartAction()
    {
        action?.Execute();
        // The pattern also matches null, so a missing action finishes at once instead of holding
        // up its container.
        Finished |= action is not { Finished: false };
    }
}
