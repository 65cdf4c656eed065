/*
 * Makes daily goals out of the model's entries and pays for those that are claimed.
 * GetGoalsRequest replaces currentGoals with one goal of the type CollectGoals and a number of
 * ordinary ones; ClaimGoalsRequest looks its ids up in that list. The list lives in memory only,
 * and both requests depend on it.
 */
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Draws new goals at every request, and pays each one once, when it is claimed.</summary>
public sealed class MockGoalsHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<GetGoalsRequest>, IMockRequestHandler<ClaimGoalsRequest>
{
    private const int OrdinaryGoals = 10, LifetimeSeconds = 100;

    /// <summary>
    /// What can be claimed now. A new draw replaces the list, so ids from an earlier reply are
    /// passed over from then on.
    /// </summary>
    private List<GetGoalsReply.Types.Goal> currentGoals = [];

    public IMessage Handle(GetGoalsRequest request)
    {
        var main = Model.GetAll<DailyGoalEntry>().Where(entry => entry.Type == GoalType.CollectGoals).ToList().Random();
        // DrawOrdinary has no end of its own; Take is what stops it.
        currentGoals = [MakeGoal(main), .. DrawOrdinary().Take(OrdinaryGoals).Select(MakeGoal)];
        return new GetGoalsReply { Goals = { currentGoals }, ExpireTime = TimeUtils.FromUtcTimeMs(Now.AddSeconds(LifetimeSeconds)) };
    }

    public IMessage Handle(ClaimGoalsRequest request)
    {
        var reply = new ClaimGoalsReply();
        foreach (var id in request.GoalIds)
        {
            // It may have expired in the moment of the claim.
            if (currentGoals.Find(goal => goal.Id == id) is not { } goal)
                continue;
            // Removed before it is paid, so an id that is sent twice, even within one request,
            // pays once.
            currentGoals.Remove(goal);
            reply.ClaimedGoals.Add(new ClaimGoalsReply.Types.ClaimedGoal { GoalId = id, Reward = Pay(goal.RewardModel) });
        }

        return reply;
    }

    /// <summary>None comes again before all have come.</summary>
    private IEnumerable<DailyGoalEntry> DrawOrdinary()
    {
        List<DailyGoalEntry> left = [];
        while (true)
        {
            // Refilled when the last entry is gone: with 4 ordinary entries, 10 draws take each of
            // them twice and then two of them a third time.
            if (left.Count == 0)
                left.AddRange(Model.GetAll<DailyGoalEntry>().Where(entry => entry.Type != GoalType.CollectGoals));
            var entry = left.Random();
            left.Remove(entry);
            yield return entry;
        }
    }

    private GetGoalsReply.Types.Goal MakeGoal(DailyGoalEntry entry) => new()
    {
        Id = MockIds.New(),
        ModelId = entry.Id,
        Type = entry.Type.ToString(),
        DescriptionTag = entry.DescriptionTag,
        Steps = entry.Steps,
        Progress = Rng.Range(0, entry.Steps + 1),
        RewardModel = new()
        {
            Type = GetGoalsReply.Types.GoalRewardModel.Types.Type.StackableItem, Quantity = 1, ItemId = Model.Settings.SoftCurrencyItem.Id,
        },
    };

    /// <summary>
    /// The reward is pending for a moment only: ProcessReward applies it at once, so the client has
    /// nothing to redeem.
    /// </summary>
    private string Pay(GetGoalsReply.Types.GoalRewardModel reward) =>
        inventory.ProcessReward(
            inventory.GenerateReward(RewardSource.DailyGoals, [new StackableInventoryItem(reward.ItemId, reward.Quantity)]));
}
