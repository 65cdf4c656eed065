/*
 * Runs child actions in order, over as many ticks as they need. A subclass calls FetchChildren in
 * its Init; executing then starts at the first child, and RunFrom passes through those that finish
 * at once until one needs ticks. Ticks go to that child, and when it finishes the chain moves on
 * within the same tick.
 */
namespace Tidecall.Battle;

/// <summary>Runs children one after the other. A child that could not be read ends the chain there.</summary>
public abstract class ActionChain : ActionBase
{
    private List<ActionBase?>? actions;
    private int position;

    /// <summary>
    /// Null past the end, without a list and for an unreadable child; each of these finishes the
    /// chain.
    /// </summary>
    private ActionBase? Current => position < actions?.Count ? actions[position] : null;

    internal override void Release()
    {
        // Children go back before the list that holds them, and the chain itself last.
        if (actions is not null)
        {
            foreach (var child in actions)
                child?.Release();
            Context.Pool.Return(actions);
        }

        actions = null;
        base.Release();
    }

    protected void FetchChildren(List<string>? texts, ParameterSet parameters, bool setupParameters)
    {
        actions = Context.Pool.NewList<ActionBase?>();
        for (var i = 0; i < texts?.Count; i++)
            actions.Add(Context.ActionManager.GetAction(texts[i], parameters, setupParameters));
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
        // On return, position stays at the running child, where the next tick finds it.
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
