using System.Diagnostics.CodeAnalysis;
using System.Text.Json;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Net;
using Tidecall.Proto;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Game.Meta;

/// <summary>
/// Rewards that the server has granted and the player has not seen yet. The cost leaves the inventory when a reward is accepted,
/// the items enter it when the reward is consumed, and each happens once however often the reward is delivered.
/// </summary>
public sealed class RewardsService(StateServiceContext context, InventoryService inventory)
    : BaseStateService(context), IInitializable, IDisposable
{
    private readonly List<(RewardData? Reward, bool UsingBuffer)> early = [];
    private readonly Queue<RedeemRewardRequest> unpaid = new();
    private readonly RetryPause pause = new();
    private RewardSystem rewardsSystem = new(inventory);
    private LruCache<string, bool>? consumedRewards;

    /// <summary>The pending rewards, oldest first.</summary>
    public IReadOnlyList<RewardData> Rewards => rewardsSystem.Rewards;

    public void Initialize()
    {
        Connection.RegisterMsgHandler<BufferedRewardReply>(HandleReward, this);

        // What the server has paid by itself before it sends the hero is in his bag.
        Connection.RegisterMsgHandler<GetCharacterReply>(_ => early.RemoveAll(arrival => !arrival.UsingBuffer), this);
    }

    public void Dispose() => Connection.UnregisterAllHandlers(this);

    public override void OnReady()
    {
        base.OnReady();
        consumedRewards = new LruCache<string, bool>(Model.Settings.ConsumedRewardsListSize);
        rewardsSystem = new RewardSystem(inventory);
        if (Character.Backpack?.Rewards is { } buffered)
            AddRewards(buffered, usingRewardBuffer: true);
        early.ForEach(arrival => AddReward(arrival.Reward, arrival.UsingBuffer));
        early.Clear();
    }

    /// <exception cref="JsonException">The text is no reward.</exception>
    public RewardData? ExtractRewardFromJson(string rewardRawData)
    {
        if (rewardRawData.AsSpan().Trim() is "null")
            return null;

        var (reward, unknown) = (Json.DeserializeObject<RewardData>(rewardRawData), new UnknownItems(Model));
        unknown.DropFrom(reward);
        if (unknown.Any)
            Logger.LogRelease(LogLevel.Warning, $"Reward {Describe(reward)} has unknown things, which are left out: {unknown}");
        return reward;
    }

    /// <summary>Empty, with a line in the log, for a text that is no reward.</summary>
    public RewardData?[] ReadOrSkip(string rewardRawData)
    {
        try
        {
            return [ExtractRewardFromJson(rewardRawData)];
        }
        catch (JsonException failure)
        {
            Logger.LogRelease(LogLevel.Error, $"A reward cannot be read: {failure.Message}");
            return [];
        }
    }

    /// <exception cref="JsonException">The text is no reward.</exception>
    public void AddReward(string rewardRawData, bool usingRewardBuffer) =>
        AddReward(ExtractRewardFromJson(rewardRawData), usingRewardBuffer);

    public void AddReward(RewardData? reward, bool usingRewardBuffer)
    {
        if (Accept(reward, usingRewardBuffer))
            Announce([reward]);
    }

    /// <summary>A text that cannot be read is logged, and does not cost the player the others.</summary>
    public void AddRewards(IEnumerable<string> rewardRawData, bool usingRewardBuffer) =>
        AddRewards(rewardRawData.SelectMany(ReadOrSkip), usingRewardBuffer);

    public void AddRewards(IEnumerable<RewardData?> rewards, bool usingRewardBuffer)
    {
        var accepted = new List<RewardData>();
        foreach (var reward in rewards)
        {
            if (Accept(reward, usingRewardBuffer))
                accepted.Add(reward);
        }

        Announce(accepted);
    }

    /// <summary>Takes the cost of a reward that it finds acceptable.</summary>
    public bool TryValidateData([NotNullWhen(true)] RewardData? reward, bool usingRewardBuffer)
    {
        if (reward is null)
            return Reject("Attempting to add null Reward");
        if (HasReward(reward.Id))
            return Reject($"Reward {Describe(reward)} is already present!");
        if (RewardConsumed(reward.Id))
            return Reject($"Reward with Id {Describe(reward)} has already been consumed!");
        reward.NotifyServer = usingRewardBuffer;
        ConsumeRewardCost(reward);
        return true;
    }

    public bool HasReward(string rewardId) => Rewards.Any(reward => reward.Id == rewardId);

    public bool RewardConsumed(string id) => consumedRewards?.ContainsKey(id) ?? false;

    public void ConsumeReward(RewardData reward, bool silent = false)
    {
        if (RewardConsumed(reward.Id))
        {
            Logger.LogRelease(LogLevel.Warning, $"Reward {Describe(reward)} is already consumed. skipping it.");
            RemoveReward(reward.Id);
            return;
        }

        consumedRewards?.Add(reward.Id, true);
        // A screen may hold another copy of the pending reward, whose cost is still unpaid.
        var pending = Rewards.FirstOrDefault(other => other.Id == reward.Id) ?? reward;
        rewardsSystem.ConsumeReward(pending);
        if (!silent)
            Announce([]);
        if (pending.NotifyServer)
            Redeem(new RedeemRewardRequest { RewardId = pending.Id, IgnoreAvailableAt = pending.ForceRedeem }).Forget();
    }

    public void ConsumeRewards(IEnumerable<RewardData> rewards, bool silent = false)
    {
        rewards.ToList().ForEach(reward => ConsumeReward(reward, silent: true));
        if (!silent)
            Announce([]);
    }

    public void ConsumeAllRewards() => ConsumeRewards(Rewards);

    public void RemoveReward(string id) => rewardsSystem.RemoveReward(id);

    /// <summary>
    /// For a request that the server has carried out before, with an answer that was lost: our hero is the old one. What the server's
    /// has beyond him of the expected things comes as a reward.
    /// </summary>
    public async Task CatchUp(RewardSource source, IReadOnlyCollection<BaseInventoryItem> expected)
    {
        var (attempts, hero) = (new RetryPause(), (CharacterState?)null);
        while ((hero = await GetHeroOnServer()) is null)
            await Wait.Delay(attempts.Next(), Token, TimeBase.Real);

        // The server may hold the goods back until they are taken.
        AddHeld(hero);
        var unseen = InventorySystem.Holding(hero.Backpack.Items);
        unseen.RemoveItems(inventory.GetAll());

        // The server has paid these already; here they wait for their cards.
        unseen.RemoveItems(Rewards.Where(reward => !reward.NotifyServer).SelectMany(GetRewardItems));
        var items = unseen.GetAll().Where(item => item.Count() > 0 && expected.Any(other => other.ModelId == item.ModelId)).ToList();
        if (items.Count == 0)
            return;
        var reward = new RewardData { Id = $"{Guid.NewGuid()}", RewardContext = new(source), RewardActions = [new AddItemsAction(items)] };
        AddReward(reward, usingRewardBuffer: false);
    }

    /// <summary>A reward that came with an answer that was lost is still with the server.</summary>
    public async Task Recall()
    {
        if (await GetHeroOnServer() is { } hero)
            AddHeld(hero);
    }

    public void ResetRewardAvailabilityTime(RewardData rewardData) => rewardData.ForceRedeem = true;

    public void ConsumeRewardCost(RewardData rewardData) => rewardData.ConsumeCost(inventory);

    /// <summary>With one stack for each good.</summary>
    public List<BaseInventoryItem> GetRewardItems(RewardData? rewardData)
    {
        var items = rewardData?.RewardActions.OfType<AddItemsAction>().SelectMany(action => action.ItemsToAdd) ?? [];
        return [.. items.GroupBy(item => item is StackableInventoryItem ? item.ModelId : (object)item).Select(Join)];

        static BaseInventoryItem Join(IGrouping<object, BaseInventoryItem> same)
        {
            if (same.Key is not string goods)
                return same.First();
            var stack = new StackableInventoryItem(goods, 0);
            same.ForEach(item => stack.AddQuantity(item.Count()));
            return stack;
        }
    }

    /// <summary>Stackable items first.</summary>
    public List<BaseInventoryItem> GetRewardItemsSorted(RewardData? rewardData) =>
        [.. GetRewardItems(rewardData).OrderBy(item => item is not StackableInventoryItem)];

    public List<StackableInventoryItem> GetCollapsedRewardItems(RewardData? rewardData) =>
        GetCollapsedRewardItems(GetRewardItems(rewardData));

    /// <summary>Unique items of one model become one stack; stacks stay as they are.</summary>
    public List<StackableInventoryItem> GetCollapsedRewardItems(IEnumerable<BaseInventoryItem> items)
    {
        var stacks = new List<StackableInventoryItem>();
        var counted = new Dictionary<string, StackableInventoryItem>();
        foreach (var item in items)
        {
            if (item is StackableInventoryItem goods)
                stacks.Add(goods);
            else if (counted.TryGetValue(item.ModelId, out var stack))
                stack.AddQuantity(1);
            else
                stacks.Add(counted[item.ModelId] = new StackableInventoryItem(item.ModelId, 1));
        }

        return stacks;
    }

    public long GetRewardItemCount(RewardData? reward, BaseItemEntry item) =>
        GetRewardItems(reward).Where(given => given.ModelId == item.Id).Sum(given => given.Count());

    private static string Describe(RewardData reward) => $"{reward.RewardContext?.Source} '{reward.Id}'";

    /// <summary>
    /// Until the server has paid, too. It does so once, however often it is asked; what it still holds when the session ends comes anew
    /// with the next one. After a refusal all that is unpaid waits for the same pause, and one request tells whether the service is back.
    /// </summary>
    private async Task Redeem(RedeemRewardRequest request)
    {
        if (await IsPaid(request))
            return;

        unpaid.Enqueue(request);
        if (unpaid.Count > 1)
            return;

        while (unpaid.Count > 0)
        {
            await Wait.Delay(pause.Next(), Token, TimeBase.Real);
            while (unpaid.TryPeek(out var next) && await IsPaid(next))
            {
                unpaid.Dequeue();
                pause.Reset();
            }

            // The others go first, in case this one is never paid.
            if (unpaid.TryDequeue(out var refused))
                unpaid.Enqueue(refused);
        }
    }

    private async Task<bool> IsPaid(RedeemRewardRequest request) =>
        await RequestInBackground<IMessage>(request) is RedeemRewardReply or ServerError { ErrorCode: Code.RewardNotFound };

    private void AddHeld(CharacterState hero) => AddRewards(
        hero.Backpack.Rewards.Where(reward => !HasReward(reward.Id) && !RewardConsumed(reward.Id)), usingRewardBuffer: true);

    private async Task<CharacterState?> GetHeroOnServer()
    {
        if (await RequestInBackground<GetCharacterReply>(new GetCharacterRequest()) is not { } reply)
            return null;
        try
        {
            var hero = Json.DeserializeObject<CharacterState>(reply.Data);
            new UnknownItems(Model).DropFrom(hero);
            return hero;
        }
        catch (JsonException failure)
        {
            Logger.LogRelease(LogLevel.Error, $"The hero on the server cannot be read: {failure.Message}");
            return null;
        }
    }

    private void HandleReward(BufferedRewardReply reply) =>
        ReadOrSkip(reply.JsonReward).ForEach(reward => AddReward(reward, reply.UsingBuffer));

    private bool Accept([NotNullWhen(true)] RewardData? reward, bool usingRewardBuffer)
    {
        if (!IsReady)
        {
            early.Add((reward, usingRewardBuffer));
            return false;
        }

        if (!TryValidateData(reward, usingRewardBuffer))
            return false;
        rewardsSystem.AddReward(reward);
        return true;
    }

    private bool Reject(string reason)
    {
        Logger.LogRelease(LogLevel.Warning, reason);
        return false;
    }

    private void Announce(IReadOnlyList<RewardData> newRewards) => MessageHub.PublishMessage(new Message.State.RewardsChanged(newRewards));
}
