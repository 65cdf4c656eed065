/*
 * Joins a trigger, which says when to look, with a prerequisite, which says whether it counts.
 * Subclasses supply both through the Create methods; Enable listens to the trigger, and a firing
 * that passes the check raises ConditionsMetEvent.
 */
namespace Tidecall.Game.Conditions;

public interface IConditionalEvent
{
    event Action? ConditionsMetEvent;

    void Enable();

    void Disable();
}

public interface IAwaitable
{
    Task Await(CancellationToken token);
}

/// <summary>Its conditions are met each time its trigger fires while its prerequisite is valid.</summary>
public abstract class ConditionalEvent : IConditionalEvent
{
    private IPrerequisite? prerequisite;
    private IConditionalTrigger? trigger;

    public event Action? ConditionsMetEvent;

    public bool Enabled { get; private set; }

    public virtual void Enable()
    {
        Enabled = true;
        // Created at the first Enable and kept, so a later Enable uses the same two objects again.
        prerequisite ??= CreatePrerequisite();
        trigger ??= CreateTrigger();
        // Subscribed before the trigger is enabled, because a trigger such as InstantTrigger fires
        // inside its Enable.
        trigger.ConditionTriggeredEvent += HandleTriggered;
        trigger.Enable();
    }

    public virtual void Disable()
    {
        Enabled = false;
        trigger?.ConditionTriggeredEvent -= HandleTriggered;
        trigger?.Disable();
    }

    protected abstract IPrerequisite CreatePrerequisite();

    protected abstract IConditionalTrigger CreateTrigger();

    private void HandleTriggered()
    {
        if (Enabled && IsMet(prerequisite!))
            ConditionsMetEvent?.Invoke();
    }

    // A failure must not end the publish that fired the trigger for everybody else.
    private bool IsMet(IPrerequisite condition)
    {
        try
        {
            if (!condition.IsValid)
                return false;
            // Runs before ConditionsMetEvent is raised; if it throws, the event is not raised for
            // this firing.
            condition.HandleConditionsMet();
            return true;
        }
        catch (Exception failure)
        {
            Logs.Logger.LogError(this, $"The prerequisite of {this} failed: {failure}");
            return false;
        }
    }
}
