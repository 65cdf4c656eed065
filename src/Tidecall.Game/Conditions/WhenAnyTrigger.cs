namespace Tidecall.Game.Conditions;

public sealed class WhenAnyTrigger : IConditionalTrigger
{
    private readonly IReadOnlyList<IConditionalTrigger> triggers;
    private bool isEnabled;

    public WhenAnyTrigger(params IReadOnlyList<IConditionalTrigger>? triggers)
    {
        this.triggers = triggers ?? [];
        foreach (var trigger in this.triggers)
            trigger.ConditionTriggeredEvent += () => ConditionTriggeredEvent?.Invoke();
    }

    public event Action? ConditionTriggeredEvent;

    public void Enable()
    {
        isEnabled = true;
        // A member that fires at once may get the whole composite disabled before the rest is enabled.
        for (var i = 0; i < triggers.Count && isEnabled; i++)
            triggers[i].Enable();
    }

    public void Disable()
    {
        isEnabled = false;
        triggers.ForEach(trigger => trigger.Disable());
    }
}
