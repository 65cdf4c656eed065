using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Makes up new goals at every request. It pays each one when it is listed, and again whenever it is claimed.</summary>
public sealed class MockGoalsHandler(MockInventoryHandler inventory) : MockRequestHandler,
    IMockRequestHandler<GetGoalsRequest>, IMockRequestHandler<ClaimGoalsRequest>
{
    private const int OrdinaryGoals = 10, LifetimeSeconds = 100;

    private List<GetGoalsReply.Types.Goal> currentGoals = [];

    public IMessage Handle(GetGoalsRequest request)
    {
        currentGoals = [MakeGoal(isMain: true), .. Enumerable.Range(0, OrdinaryGoals).Select(_ => MakeGoal(isMain: false))];
        return new GetGoalsReply { Goals = { currentGoals }, ExpireTime = TimeUtils.FromUtcTimeMs(Now.AddSeconds(LifetimeSeconds)) };
    }

    public IMessage Handle(ClaimGoalsRequest request)
    {
        var reply = new ClaimGoalsReply();
        foreach (var id in request.GoalIds)
        {
            var goal = currentGoals.First(goal => goal.Id == id);
            reply.ClaimedGoals.Add(new ClaimGoalsReply.Types.ClaimedGoal { GoalId = id, Reward = Pay(goal.RewardModel) });
        }

        return reply;
    }

    private GetGoalsReply.Types.Goal MakeGoal(bool isMain)
    {
        var entry = Model.GetAll<DailyGoalEntry>().Where(entry => entry.Type == GoalType.CollectGoals == isMain).ToList().Random();
        var reward = new GetGoalsReply.Types.GoalRewardModel
        {
            Type = GetGoalsReply.Types.GoalRewardModel.Types.Type.StackableItem, Quantity = 1, ItemId = Model.Settings.SoftCurrencyItem.Id,
        };
        return new()
        {
            Id = MockIds.New(),
            ModelId = entry.Id,
            Type = entry.Type.ToString(),
            DescriptionTag = entry.DescriptionTag,
            Steps = entry.Steps,
            Progress = Rng.Range(0, entry.Steps + 1),
            RewardModel = reward,
            Reward = Pay(reward),
        };
    }

    private string Pay(GetGoalsReply.Types.GoalRewardModel reward) =>
        inventory.ProcessReward(
            inventory.GenerateReward(RewardSource.DailyGoals, [new StackableInventoryItem(reward.ItemId, reward.Quantity)]));
}
