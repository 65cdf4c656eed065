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
        actionParameterSet = Sandboxed ? context.Pool.NewParameterSet() : parameters;
        FetchChildren(ActionObjects, actionParameterSet, Sandboxed);
    }

    public override void EvaluateParameters(ParameterSet set)
    {
        if (!Sandboxed)
            return;

        if (SandboxedInputs is not null)
        {
            foreach (var (outer, inner) in SandboxedInputs)
                actionParameterSet.SetValue(inner, set.GetValue(outer) is { IsNull: false } value ? value : ParameterValue.Of(outer));
        }

        for (var i = 0; i < BuiltInParameters.All.Count; i++)
        {
            var name = BuiltInParameters.All[i].Name;
            actionParameterSet.SetValue(name, set.GetValue(name));
        }
    }

    public override void EvaluateOutputs(ParameterSet set)
    {
        if (!Sandboxed || SandboxedOutputs is null)
            return;

        foreach (var (inner, outer) in SandboxedOutputs)
            set.SetValue(outer, actionParameterSet.GetValue(inner));
    }

    internal override void Release()
    {
        if (Sandboxed)
            Context.Pool.Return(actionParameterSet);
        base.Release();
    }
}
