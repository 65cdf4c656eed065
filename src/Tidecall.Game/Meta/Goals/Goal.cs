/*
 * Wraps the server's goal message for the screens. Most properties read straight through to it,
 * while progress and the claimed mark are copied, because Update and Claim change them here and
 * leave the message alone.
 */
using Tidecall.Game.Config;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

public sealed class Goal(GetGoalsReply.Types.Goal goal, GoalType type)
{
    public string ID => goal.Id;

    public string ModelId => goal.ModelId;

    public GoalType Type => type;

    public int Steps => goal.Steps;

    public int Progress { get; private set; } = goal.Progress;

    public bool Claimed { get; private set; } = goal.Claimed;

    /// <summary>The text key of the description.</summary>
    public string DescriptionTag => goal.DescriptionTag;

    /// <summary>
    /// A goal without a reward model gets an empty one, so its properties can be read without a
    /// null check.
    /// </summary>
    public GoalReward RewardModel { get; } = new(goal.RewardModel ?? new());

    /// <summary>The reward as JSON.</summary>
    public string RewardData => goal.Reward;

    /// <summary>
    /// The server's first progress isn't capped, hence "at least". A goal of zero steps is complete
    /// from the start.
    /// </summary>
    public bool Completed => Progress >= Steps;

    public bool Claimable => Completed && !Claimed;

    public bool IsMain => Type == GoalType.CollectGoals;

    /// <summary>
    /// Never goes back and never passes Steps: at 3 of 5, an update to 2 leaves 3 and one to 9
    /// gives 5.
    /// </summary>
    public void Update(int progress) => Progress = Math.Min(Math.Max(Progress, progress), Steps);

    public void Claim() => Claimed = true;
}

/// <summary>What a goal's reward looks like.</summary>
public sealed class GoalReward(GetGoalsReply.Types.GoalRewardModel reward)
{
    public GetGoalsReply.Types.GoalRewardModel.Types.Type Type => reward.Type;

    public string ItemId => reward.ItemId;

    public int Quantity => reward.Quantity;

    public int ItemLevel => reward.ItemLevel;

    public EquipmentRarity ItemRarity => reward.ItemRarity.Convert();

    public EquipmentSlotType ItemSlot => reward.ItemSlot.Convert();

    public bool RandomBackground => reward.RandomBackground;

    public bool RandomIcon => reward.RandomIcon;
}

public sealed class GoalCompleteNotificationData : NotificationData
{
    public GoalCompleteNotificationData(string goalId) => (GoalId, Type, ShouldBeDisplayed) = (goalId, NotificationType.Goal, true);

    public string GoalId { get; }

    public override string ToString() => GoalId;
}
