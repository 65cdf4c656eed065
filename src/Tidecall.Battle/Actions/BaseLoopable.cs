/*
 * Runs a body of actions in passes until the subclass clears CanLoop in OnLoopCompleted. Execution
 * and every tick go through TryEndPass, which ends a finished or skipped pass and begins the next
 * one in the same call. Set-up, copying, release and interruption are passed on to the body.
 */
namespace Tidecall.Battle;

public abstract class BaseLoopable : ActionBase
{
    [ExposedObject] public ActionContainer? LoopAction { get; set; }

    protected bool CanLoop { get; set; } = true;

    public override void Init(BattleContext context, ParameterSet parameters)
    {
        base.Init(context, parameters);
        LoopAction?.Init(context, parameters);
    }

    public override ActionBase Clone(BattlePool pool)
    {
        var copy = (BaseLoopable)base.Clone(pool);
        copy.LoopAction = (ActionContainer?)LoopAction?.Clone(pool);
        return copy;
    }

    internal override void ReturnTo(BattlePool pool)
    {
        LoopAction?.ReturnTo(pool);
        base.ReturnTo(pool);
    }

    internal override void Release()
    {
        LoopAction?.Release();
        base.Release();
    }

    protected override void ExecuteInternal()
    {
        LoopAction?.Execute();
        TryEndPass();
    }

    // A pass that finishes during a tick is ended by the next one.
    protected override void TickInternal(double seconds)
    {
        if (!TryEndPass())
            LoopAction?.Tick(seconds);
    }

    protected override void InterruptInternal()
    {
        CanLoop = false;
        LoopAction?.Interrupt();
    }

    /// <summary>Decides by <see cref="CanLoop"/> whether another pass follows.</summary>
    protected abstract void OnLoopCompleted();

    /// <summary>
    /// True means that a pass ended or there is no body. TickInternal then leaves the body alone,
    /// so a pass begun here gets its first tick in the next one.
    /// </summary>
    private bool TryEndPass()
    {
        if (LoopAction is not { } body)
        {
            Finished = true;
            return true;
        }

        var skip = ParameterSet.GetAndConsume(BuiltInParameters.SkipIteration);
        if (!skip && !body.Finished)
            return false;

        if (!body.Finished)
            body.Interrupt();
        while (body.Finished)
        {
            OnLoopCompleted();
            // The subclass's verdict is tested first, so a loop that ends by itself uses up none
            // of the tick's allowance.
            CanLoop = CanLoop && Context.AllowsLoopPass();
            if (!CanLoop)
                break;
            body.Release();
            body.Init(Context, ParameterSet);
            body.Execute();
        }

        Finished |= !CanLoop;
        return true;
    }
}
