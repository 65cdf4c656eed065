namespace Tidecall.Battle;

/// <summary>One step of a skill or status. Whoever owns it executes it, then ticks it until it has finished.</summary>
[RPGEngineObject]
public abstract class ActionBase : ParameterizedBase
{
    // False for a prototype and for the body of a loop, which outlive a release.
    private bool isSingleUse;

    public bool Finished { get; protected set; }
    public bool Started { get; private set; }
    public bool Running => Started && !Finished;

    protected ParameterSet ParameterSet { get; private set; } = null!;
    protected BattleContext Context { get; private set; } = null!;

    public virtual void Init(BattleContext context, ParameterSet parameters)
    {
        Context = context;
        ParameterSet = parameters;
    }

    /// <summary>The copy carries the run state too, which a loop's number of passes depends on.</summary>
    public virtual ActionBase Clone(BattlePool pool) => pool.Copy(this);

    public void Execute()
    {
        Finished = false;
        Started = true;
        EvaluateParameters(ParameterSet);
        ExecuteInternal();
        if (Finished)
            EvaluateOutputs(ParameterSet);
    }

    public void Tick(double seconds)
    {
        TickInternal(seconds);
        if (Finished)
            EvaluateOutputs(ParameterSet);
    }

    public void Interrupt()
    {
        Finished = Started = true;
        InterruptInternal();
    }

    /// <summary>A clone that goes back to the pool when it is released.</summary>
    internal ActionBase Copy(BattlePool pool)
    {
        var copy = Clone(pool);
        copy.isSingleUse = true;
        return copy;
    }

    /// <summary>Gives back what <see cref="Init"/> fetched. The result of <see cref="Copy"/> goes back too: let go of it.</summary>
    internal virtual void Release()
    {
        if (isSingleUse)
            ReturnTo(Context.Pool);
    }

    /// <summary>Undoes <see cref="Clone"/>.</summary>
    internal virtual void ReturnTo(BattlePool pool) => pool.Return(this);

    /// <summary>For the root of a tree: a failure below it is logged and interrupts it, and the tick goes on.</summary>
    internal bool TryExecute(string? name)
    {
        try
        {
            Execute();
            return true;
        }
        catch (Exception failure)
        {
            return Fail(name, failure);
        }
    }

    /// <inheritdoc cref="TryExecute"/>
    internal bool TryTick(double seconds, string? name)
    {
        try
        {
            Tick(seconds);
            return true;
        }
        catch (Exception failure)
        {
            return Fail(name, failure);
        }
    }

    protected abstract void ExecuteInternal();

    protected virtual void TickInternal(double seconds)
    {
    }

    protected virtual void InterruptInternal()
    {
    }

    private bool Fail(string? name, Exception failure)
    {
        Context.LogError($"'{name}' of {ParameterSet.Get(BuiltInParameters.Owner.Name)} failed and was interrupted: {failure}");
        Interrupt();
        return false;
    }
}

/// <summary>An action that has finished by the time it returns.</summary>
public abstract class InstantAction : ActionBase
{
    protected sealed override void ExecuteInternal()
    {
        Run();
        Finished = true;
    }

    protected abstract void Run();
}
