namespace Tidecall.Battle;

/// <summary>One step of a skill or status. Whoever owns it executes it, then ticks it until it has finished.</summary>
[RPGEngineObject]
public abstract class ActionBase : ParameterizedBase
{
    // The released copies of one prototype, known to it and to each of them.
    private Stack<ActionBase>? spares;
    private bool isReusable;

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
    public virtual ActionBase Clone() => (ActionBase)MemberwiseClone();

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

    /// <summary>Like <see cref="Clone"/>, but takes a released copy of this prototype when there is one.</summary>
    internal ActionBase Copy()
    {
        spares ??= [];
        if (spares.TryPop(out var copy))
            copy.ResetTo(this);
        else
            copy = Clone();
        copy.isReusable = true;
        return copy;
    }

    /// <summary>A clone that takes its copies from the same spares, so that these outlast a battle.</summary>
    internal ActionBase NewPrototype()
    {
        spares ??= [];
        return Clone();
    }

    /// <summary>Makes the spares let go of the entities they were last used on.</summary>
    internal void ResetSpares()
    {
        if (spares is null)
            return;

        foreach (var spare in spares)
            spare.ResetTo(this);
    }

    /// <summary>Makes a released copy exactly what <see cref="Clone"/> of the prototype would give now.</summary>
    internal virtual void ResetTo(ActionBase prototype) => FieldCopier.Copy(prototype, this);

    /// <summary>Gives back what <see cref="Init"/> fetched. The result of <see cref="Copy"/> goes back too: let go of it.</summary>
    internal virtual void Release()
    {
        if (isReusable)
            spares!.Push(this);
    }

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
