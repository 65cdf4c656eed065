namespace Tidecall.Battle;

/// <summary>A buff or debuff. JSON gives a template; each entity that gets it runs a copy.</summary>
[RPGEngineObject]
public abstract class Status : ParameterizedBase
{
    private static int lastHash;

    [InputValue] public StatusType StatusType { get; set; }

    /// <summary>The "bundle/asset" address of its icon.</summary>
    [ExposedObject] public string? IconID { get; init; }

    /// <summary>Tells this status from every other. It has no part in the result of a battle.</summary>
    public int Hash { get; private set; }

    public bool IsFinished { get; protected set; }
    public bool IsCancelled { get; private set; }
    public Entity? Owner { get; private set; }

    protected BattleContext Context { get; private set; } = null!;
    protected ParameterSet ParameterSet { get; private set; } = null!;

    public void Init(BattleContext context, ParameterSet parameters)
    {
        Context = context;
        Hash = Interlocked.Increment(ref lastHash) & int.MaxValue;
        ParameterSet = parameters.Clone(context.Pool);
        EvaluateParameters(ParameterSet);
    }

    public void Start(Entity owner, BattleContext context)
    {
        Owner = owner;
        Context = context;
        ParameterSet.Set(BuiltInParameters.Owner, owner);
        OnStart();
    }

    public void Cancel()
    {
        IsCancelled = true;
        OnCancel();
    }

    /// <summary>True when this status absorbs a new one with its ID, which is then dropped.</summary>
    public abstract bool OnMerge(Status newStatus);

    public abstract void Tick(double dt);

    public virtual void OnRemove()
    {
    }

    /// <summary>Gives back what it ran with, once it has ended or was turned away. Listeners may go on reading the status.</summary>
    internal virtual void Release() => Context.Pool.Return(ParameterSet);

    protected abstract void OnStart();

    protected abstract void OnCancel();
}
