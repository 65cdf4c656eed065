namespace Tidecall.Game.Navigation;

/// <param name="Argument">The name of the item that the condition is about.</param>
public sealed record ScreenCondition(ScreenCondition.ConditionType CondType, bool Negate = false, string? Argument = null)
{
    public enum ConditionType { IsInState, IsShowingPopup, ItemIsInStack, ItemIsVisible, IsTransitioning, QueueIsEmpty }

    public enum Logic { Or, And }
}
