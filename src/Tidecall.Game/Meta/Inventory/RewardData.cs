/*
 * Carries the cost and reward actions of one grant, with a flag for each half so that they can be
 * applied at different times. RewardsService pays the cost on acceptance; Consume later skips that
 * half and applies the rest.
 */
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>A pending reward: what it takes and what it gives, each applied at most once.</summary>
public sealed class RewardData
{
    public string Id { get; set; } = "";
    public Context RewardContext { get; set; } = null!;

    /// <summary>In Unix milliseconds.</summary>
    public long AvailableAt { get; set; }

    /// <summary>
    /// RewardsService overwrites this on acceptance; when true, consuming the reward also sends a
    /// redeem request to the server.
    /// </summary>
    public bool NotifyServer { get; set; }
    /// <summary>
    /// Sent along with the redeem request as IgnoreAvailableAt; nothing in this class checks
    /// AvailableAt.
    /// </summary>
    public bool ForceRedeem { get; set; }
    public List<BaseItemAction> RewardActions { get; init; } = [];
    public List<BaseItemAction> CostActions { get; init; } = [];
    public bool ConsumedCost { get; private set; }
    public bool ConsumedReward { get; private set; }

    public void ConsumeCost(IInventorySystem inventory)
    {
        if (ConsumedCost)
            return;

        CostActions.ForEach(action => action.Execute(inventory));
        ConsumedCost = true;
    }

    public void ConsumeReward(IInventorySystem inventory)
    {
        if (ConsumedReward)
            return;

        RewardActions.ForEach(action => action.Execute(inventory));
        ConsumedReward = true;
    }

    public void Consume(IInventorySystem inventory)
    {
        ConsumeCost(inventory);
        ConsumeReward(inventory);
    }

    /// <summary>Where a reward comes from.</summary>
    public sealed record Context(RewardSource Source, string? SessionId = null);
}
