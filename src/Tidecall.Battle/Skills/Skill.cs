namespace Tidecall.Battle;

public interface ISkillInformation
{
    string ID { get; }

    /// <summary>Seconds from this skill's use to the next attack.</summary>
    double AttackSpeed { get; }

    int RequiredEnergyPoints { get; }
}

/// <summary>A prototype, or the copy of one that serves a single use.</summary>
public sealed class Skill(string id, SkillContainer sourceData) : ISkillInformation
{
    // None once its use is over.
    private ActionBase? action = new ActionContainer { ActionObjects = sourceData.Actions };
    private ParameterSet parameterSet = null!;

    public string ID => id;
    public double AttackSpeed { get; set; } = sourceData.AttackSpeed;
    public int RequiredEnergyPoints { get; } = sourceData.RequiredEnergyPoints;
    public bool Started => action?.Started ?? true;
    public bool Running => action?.Running ?? false;
    public bool Finished => action?.Finished ?? true;

    public void Init(BattleContext context, ParameterSet parameters)
    {
        parameterSet = parameters;
        action?.Init(context, parameters);

        // The one step of the simulation that is in single precision.
        if (AttackSpeed <= 0 && parameters.Get(BuiltInParameters.Owner) is { } owner)
            AttackSpeed = owner.StatManager.GetStatValue(StatType.AttackSpeed) / 1000f;
    }

    public Skill Clone(BattlePool pool)
    {
        var copy = pool.Copy(this);
        copy.action = action?.Copy(pool);
        return copy;
    }

    public void Execute()
    {
        sourceData.SetExposedParameters(parameterSet);
        action?.TryExecute(id);
    }

    public void Tick(double dt) => action?.TryTick(dt, id);

    public void Interrupt() => action?.Interrupt();

    /// <summary>Gives back its actions and parameters after its use. The skill itself stays: listeners may keep it.</summary>
    internal void Release(BattlePool pool)
    {
        action?.Release();
        action = null;
        pool.Return(parameterSet);
    }
}
