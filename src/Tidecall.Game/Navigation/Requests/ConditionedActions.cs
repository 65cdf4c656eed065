namespace Tidecall.Game.Navigation;

/// <summary>Actions that have stepped aside until the screen is in the situation that they ask for.</summary>
internal sealed class ConditionedActions(Func<ScreenCondition, bool> holds)
{
    private readonly List<ConditionedAction> waiting = [];

    /// <summary>Runs the action now, or as soon as its conditions hold.</summary>
    public void Run(Action? action, ScreenCondition.Logic logic, IReadOnlyList<ScreenCondition> conditions)
    {
        var conditioned = new ConditionedAction(action, logic, conditions);
        if (IsDue(conditioned))
            action?.Invoke();
        else
            waiting.Add(conditioned);
    }

    /// <summary>To be called whenever the situation may have changed. The newest action comes first.</summary>
    public void Evaluate()
    {
        foreach (var conditioned in Enumerable.Reverse(waiting).ToList())
        {
            if (IsDue(conditioned) && waiting.Remove(conditioned) && conditioned.ToDo is { } action)
                Host.Guard(action);
        }
    }

    private bool IsDue(ConditionedAction action) => action.Logic == ScreenCondition.Logic.And || action.Conditions.Count == 0
        ? action.Conditions.All(holds)
        : action.Conditions.Any(holds);

    private sealed record ConditionedAction(Action? ToDo, ScreenCondition.Logic Logic, IReadOnlyList<ScreenCondition> Conditions);
}
