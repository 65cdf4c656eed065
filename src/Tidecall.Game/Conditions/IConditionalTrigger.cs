namespace Tidecall.Game.Conditions;

/// <summary>A source of things that happen. It fires only between <see cref="Enable"/> and <see cref="Disable"/>.</summary>
public interface IConditionalTrigger
{
    event Action? ConditionTriggeredEvent;

    void Enable();

    void Disable();
}
