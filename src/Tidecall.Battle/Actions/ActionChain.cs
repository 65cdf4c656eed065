namespace Tidecall.Battle;

/// <summary>Runs children one after the other. A child that could not be read ends the chain there.</summary>
public abstract class ActionChain : ActionBase
{
    private ActionBase?[] actions = [];
    private int position;

    private ActionBase? Current => position < actions.Length ? actions[position] : null;

    internal override void Release()
    {
        Context.ActionManager.Release(actions);
        actions = [];
        base.Release();
    }

    protected void FetchChildren(List<string>? texts, ParameterSet parameters, bool setupParameters)
    {
        actions = texts is { Count: > 0 } ? Context.ActionManager.RentArray(texts.Count) : [];
        for (var i = 0; i < actions.Length; i++)
            actions[i] = Context.ActionManager.GetAction(texts![i], parameters, setupParameters);
    }

    protected override void ExecuteInternal() => RunFrom(0);

    protected override void TickInternal(double seconds)
    {
        if (Current is not { } child)
        {
            Finished = true;
            return;
        }

        child.Tick(seconds);
        if (child.Finished)
            RunFrom(position + 1);
    }

    private void RunFrom(int first)
    {
        for (position = first; Current is { } child; position++)
        {
            child.Execute();
            if (!child.Finished)
                return;
        }

        Finished = true;
    }
}

public sealed class ActionSequence : ActionChain
{
    [ExposedObject] public List<string>? ActionNames { get; init; }

    public override void Init(BattleContext context, ParameterSet parameters)
    {
        base.Init(context, parameters);
        FetchChildren(ActionNames, parameters, setupParameters: false);
    }
}
