/*
 * Evaluates a prerequisite on Start and at each firing of the trigger, and passes on results that
 * differ from the last one. Disposing unsubscribes from the trigger and disables it.
 */
using Tidecall.Game.Conditions;

namespace Tidecall.Game.Meta;

/// <summary>Reads a prerequisite whenever a trigger fires, and reports its first result and every change.</summary>
public sealed class PrerequisiteChangeEvent : IDisposable
{
    private readonly IConditionalTrigger trigger;
    private readonly IPrerequisite prerequisite;
    private Action<PrerequisiteChangeEvent, bool>? onChangedCallback;
    /// <summary>
    /// Null until the first evaluation, so the first result counts as a change even when it is
    /// false.
    /// </summary>
    private bool? oldValue;

    public PrerequisiteChangeEvent(IConditionalTrigger trigger, IPrerequisite prerequisite)
    {
        (this.trigger, this.prerequisite) = (trigger, prerequisite);
        // The trigger is live from here on, so a firing before Start already uses up the first
        // report.
        trigger.ConditionTriggeredEvent += Evaluate;
        trigger.Enable();
    }

    public event Action<PrerequisiteChangeEvent, bool>? OnChanged;

    public PrerequisiteChangeEvent SetOnChangedCallback(Action<PrerequisiteChangeEvent, bool> callback)
    {
        onChangedCallback = callback;
        return this;
    }

    public PrerequisiteChangeEvent Start()
    {
        Evaluate();
        return this;
    }

    public void Dispose()
    {
        trigger.ConditionTriggeredEvent -= Evaluate;
        trigger.Disable();
        onChangedCallback = null;
    }

    private void Evaluate()
    {
        var value = prerequisite.IsValid;
        if (oldValue == value)
            return;
        // Stored before the calls, so a callback that leads back here doesn't report the same
        // value twice.
        oldValue = value;
        onChangedCallback?.Invoke(this, value);
        OnChanged?.Invoke(this, value);
    }
}
