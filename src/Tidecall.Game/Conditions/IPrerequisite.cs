namespace Tidecall.Game.Conditions;

/// <summary>A condition that is looked at whenever a trigger fires.</summary>
public interface IPrerequisite
{
    bool IsValid { get; }

    bool CanStillBeValidInTheFuture { get; }

    /// <summary>Called each time the conditions of its event are met.</summary>
    void HandleConditionsMet();
}
