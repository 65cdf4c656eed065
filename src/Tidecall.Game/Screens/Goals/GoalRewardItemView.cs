/*
 * Draws the reward of a goal as an item. Setup reads the first item from the goal's reward data
 * and picks the icon, by record or the random one; Refresh draws the quantity and the background.
 * Both prefer the item that was read, and fall back on the goal's reward model where there is
 * none.
 */
using System.Text.Json;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using RewardType = Tidecall.Proto.GetGoalsReply.Types.GoalRewardModel.Types.Type;

namespace Tidecall.Game.Screens;

/// <summary>What a goal pays.</summary>
public sealed class GoalRewardItemView : ItemView
{
    private const EquipmentRarity UnknownRarity = (EquipmentRarity)(-1);

    [Inject] private ItemVisualFactorySettings factorySettings = null!;
    [Inject] private RewardsService rewardsService = null!;
    [Inject] private Logger logger = null!;
    private BaseInventoryItem? item;

    public Image? Background { get; init; }

    public Label QuantityText { get; init; } = null!;

    public override bool Handles(object? argument) => argument is Goal;

    public override void Setup(object? argument)
    {
        var goal = (Goal)argument!;
        // Stored before the base is set up, so that a Refresh from then on sees the item of this
        // goal and not that of the last one.
        item = FirstItemOf(goal);
        base.Setup(goal);
        // The random icon is used when the reward asks for it, and also when no record has the ID.
        if (!goal.RewardModel.RandomIcon && FindRecord(item?.ModelId ?? goal.RewardModel.ItemId) is { } record)
            ShowRecord(record);
        else
            ShowWithoutRecord(factorySettings.RandomItem);
    }

    public override void Refresh()
    {
        if (CurrentArgument is not Goal { RewardModel: var reward })
            return;

        QuantityText.Object.Active = reward.Type != RewardType.EquipmentItem;
        // Only a stackable item carries a quantity of its own; for any other, or none, the reward
        // model's number is shown.
        QuantityText.SetNumber((item as StackableInventoryItem)?.Quantity ?? reward.Quantity);
        var rarity = reward.RandomBackground ? UnknownRarity : reward.ItemRarity;
        Background?.Sprite = factorySettings.GetRarityDataForRarity(rarity).GoalBgSprite;
    }

    private BaseItemEntry? FindRecord(string id) => Model.GetAll<BaseItemEntry>().FirstOrDefault(entry => entry.Id == id);

    private BaseInventoryItem? FirstItemOf(Goal goal)
    {
        try
        {
            var reward = goal.RewardData == "" ? null : rewardsService.ExtractRewardFromJson(goal.RewardData);
            return rewardsService.GetRewardItems(reward).FirstOrDefault();
        }
        catch (JsonException failure)
        {
            // Unreadable JSON costs only the item: with null returned, the view still draws from
            // the reward model.
            logger.LogRelease(LogLevel.Warning, $"The reward of the goal {goal.ID} cannot be read: {failure.Message}");
            return null;
        }
    }
}
