namespace Tidecall.Game.Config;

/// <summary>What unlocks a mechanic: every part that is given must hold.</summary>
public sealed class AvailabilityConditionEntry : BaseModelItem
{
    public ConditionExpression? CurrentStage { get; init => field = value?.OfNumber(); }
    public ConditionExpression? CharacterLevel { get; init => field = value?.OfNumber(); }

    /// <summary>Its operand is the checkpoint that must have been saved.</summary>
    public ConditionExpression? TutorialStepFinished { get; init; }

    public ConditionExpression? GearsCount { get; init => field = value?.OfNumber(); }
}

/// <summary>The memory that bundles may take on devices of some size, both in megabytes.</summary>
public sealed class DeviceRamEntry : BaseModelItem
{
    public ConditionExpression DeviceRam { get; init => field = value.OfNumber(); } = null!;
    public int Budget { get; init; }
}
