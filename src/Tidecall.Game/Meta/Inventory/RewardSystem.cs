/*
 * Queues rewards and applies them to the inventory given at construction. Adding only appends,
 * without a check for duplicate ids or any payment; RewardsService does both beforehand.
 */
namespace Tidecall.Game.Meta;

public interface IRewardsSystem
{
    IReadOnlyList<RewardData> Rewards { get; }

    void AddReward(RewardData reward);

    void AddRewards(IEnumerable<RewardData> rewards);

    void ConsumeReward(RewardData reward);

    void ConsumeRewards(IEnumerable<RewardData> rewards);

    void ConsumeAllRewards();

    /// <summary>Forgets every pending reward with this id, applying nothing.</summary>
    void RemoveReward(string id);
}

/// <summary>The rewards that wait to be consumed into one inventory, oldest first.</summary>
public sealed class RewardSystem(IInventorySystem inventorySystem) : IRewardsSystem
{
    private readonly List<RewardData> allRewards = [];

    public IReadOnlyList<RewardData> Rewards => allRewards;

    public void AddReward(RewardData reward) => allRewards.Add(reward);

    public void AddRewards(IEnumerable<RewardData> rewards) => allRewards.AddRange(rewards);

    public void ConsumeReward(RewardData reward)
    {
        // Applied before it leaves the list, so a reward whose action throws stays pending.
        reward.Consume(inventorySystem);
        // RewardData compares by reference, so a copy with the same id would leave the pending one
        // in place.
        allRewards.Remove(reward);
    }

    /// <summary>
    /// The copy is needed because ConsumeAllRewards passes allRewards itself, which shrinks with
    /// each reward consumed.
    /// </summary>
    public void ConsumeRewards(IEnumerable<RewardData> rewards) => rewards.ToList().ForEach(ConsumeReward);

    public void ConsumeAllRewards() => ConsumeRewards(allRewards);

    public void RemoveReward(string id) => allRewards.RemoveAll(reward => reward.Id == id);
}
