/*
 * Describes one daily goal: the kind of action it asks for, its text, its slot, the stage that
 * goes with it and its number of steps.
 */
namespace Tidecall.Game.Config;

public enum GoalType
{
    DefeatCreatures,
    ChallengeBoss,
    DefeatBoss,
    AdvanceStages,
    EquipGear,
    Login,
    AdvanceLevels,
    QuickBattle,
    SmeltGear,
    EnhanceSlot,
    CollectGoals,
}

public sealed class DailyGoalEntry : BaseModelItem
{
    public GoalType Type { get; init; }

    [TextKey]
    public string DescriptionTag { get; init; } = "";

    public int Slot { get; init; }
    public int UnlockStage { get; init; }
    public int Steps { get; init; }
    public string Param { get; init; } = "";

    /// <summary>
    /// The Ignore flag keeps this member out of the column mapping.
    /// </summary>
    [ModelProperty(Ignore = true)]
    public string Reward { get; init; } = "";
}
