namespace Tidecall.Battle;

/// <summary>The body of every skill, loop and status phase. Sandboxed, its children have a parameter set of their own.</summary>
public sealed class ActionContainer : ActionChain
{
    private ParameterSet actionParameterSet = null!;

    [ExposedObject] public List<string>? ActionObjects { get; init; }
    [ExposedObject] public bool Sandboxed { get; init; }

    /// <summary>From an outer parameter, or a literal, to an inner parameter.</summary>
    [ExposedObject] public Dictionary<string, string>? SandboxedInputs { get; init; }

    /// <summary>From an inner parameter to an outer one.</summary>
    [ExposedObject] public Dictionary<string, string>? SandboxedOutputs { get; init; }

    public override void Init(BattleContext context, ParameterSet parameters)
    {
        base.Init(context, parameters);
        actionParameterSet = Sandboxed ? new ParameterSet() : parameters;
        FetchChildren(ActionObjects, actionParameterSet, Sandboxed);
    }

    public override void EvaluateParameters(ParameterSet set)
    {
        if (!Sandboxed)
            return;

        foreach (var (outer, inner) in SandboxedInputs ?? [])
            actionParameterSet.Set(inner, set.Get(outer) ?? outer);
        foreach (var builtIn in BuiltInParameters.All)
            actionParameterSet.Set(builtIn.Name, set.Get(builtIn.Name));
    }

    public override void EvaluateOutputs(ParameterSet set)
    {
        if (!Sandboxed || SandboxedOutputs is null)
            return;

        foreach (var (inner, outer) in SandboxedOutputs)
            set.Set(outer, actionParameterSet.Get(inner));
    }
}
