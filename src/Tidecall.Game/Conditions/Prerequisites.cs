namespace Tidecall.Game.Conditions;

/// <summary>A condition that only reads the game's state, and so may always hold later.</summary>
public abstract class StatePrerequisite : IPrerequisite
{
    public abstract bool IsValid { get; }

    public bool CanStillBeValidInTheFuture => true;

    public void HandleConditionsMet()
    {
    }
}

public sealed class EmptyPrerequisite : StatePrerequisite
{
    public override bool IsValid => true;
}

public sealed class CustomFunctionPrerequisite(Func<bool> function) : StatePrerequisite
{
    public Func<bool> Function => function;

    public override bool IsValid => function();
}

public sealed class NegatePrerequisite(IPrerequisite prerequisite) : IPrerequisite
{
    public bool IsValid => !prerequisite.IsValid;

    public bool CanStillBeValidInTheFuture => !prerequisite.CanStillBeValidInTheFuture;

    public void HandleConditionsMet() => prerequisite.HandleConditionsMet();
}

/// <summary>An absent entry, left by a condition that could not be built, is never valid.</summary>
public sealed class WhenAllPrerequisites(params IReadOnlyList<IPrerequisite?> prerequisites) : IPrerequisite
{
    // Counted through, so that a periodic trigger can ask without allocating.
    public bool IsValid
    {
        get
        {
            for (var i = 0; i < prerequisites.Count; i++)
            {
                if (prerequisites[i] is not { IsValid: true })
                    return false;
            }

            return true;
        }
    }

    public bool CanStillBeValidInTheFuture => prerequisites.All(each => each is { CanStillBeValidInTheFuture: true });

    public void HandleConditionsMet() => prerequisites.ForEach(each => each?.HandleConditionsMet());
}

public sealed class WhenAnyPrerequisite(params IReadOnlyList<IPrerequisite?> prerequisites) : IPrerequisite
{
    public bool IsValid => prerequisites.Any(each => each is { IsValid: true });

    public bool CanStillBeValidInTheFuture => prerequisites.Any(each => each is { CanStillBeValidInTheFuture: true });

    public void HandleConditionsMet() => prerequisites.ForEach(each => each?.HandleConditionsMet());
}
