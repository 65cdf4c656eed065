/*
 * Follows a quick battle from its order to its end. RequestQuickBattle locks, stores the order's
 * time, asks the server and charges only after a reply. The stored order outlives the session:
 * OnReady restores the locks from it, and it is deleted when the quick battle arrives or counts as
 * missed. The scheduled time and both locks change together in ToggleLocks. The price depends on a
 * counter that each purchase raises and a daily event resets.
 */
using Tidecall.Game.Navigation;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

/// <summary>Sells quick battles on a daily ladder of prices, and locks the boss and itself while one is under way.</summary>
public sealed class QuickBattleService(
    StateServiceContext context,
    TimeEventService timeEvents,
    CompositeBlocker blocker,
    InventoryService inventory,
    MechanicsAvailabilityService mechanics,
    BattleService battleService)
    : BaseStateService(context), IInitializable, IDisposable, IPriorityProvider,
        IMessageReceiver<Message.Battle.BattleInfoReceived>, IMessageReceiver<Message.Battle.BattleEndTime>
{
    private const int HubPriority = 10;

    public int Priority => 30;

    public bool ScheduledQuickBattle => ScheduledQuickBattleTime is not null;

    /// <summary>When the quick battle under way was asked for.</summary>
    public DateTime? ScheduledQuickBattleTime { get; private set; }

    // What is paid for comes, also after a restart or a lost answer.
    private string OrderKey => $"qb_ordered_{Character.Id}";

    public void Initialize() => MessageHub.Subscribe(this, HubPriority);

    public void Dispose() => MessageHub.Unsubscribe(this);

    public override void OnReady()
    {
        base.OnReady();
        var dailyReset = new TimeEvent(TimeUtils.UtcTimeMs(Character.QuickBattlesPriceResetTime), TimeSpan.FromDays(1), this)
            .WithLastTriggerTime(Character.LastQuickBattleTime)
            .WithId(nameof(QuickBattleService));
        timeEvents.Register(dailyReset, _ => ResetQuickBattlePrice());
        AnnouncePrice();
        if (Storage.GetObject<DateTime?>(OrderKey) is not { } ordered)
            return;
        ToggleLocks(true);
        // Must follow ToggleLocks, which sets the current time. With the stored time, the wait for
        // the battle isn't started anew by a restart.
        ScheduledQuickBattleTime = ordered;
    }

    public StackableInventoryItem GetQuickBattlePrice() => GetQuickBattlePrice(Character.QuickBattlesCount);

    public StackableInventoryItem GetQuickBattlePriceNext() => GetQuickBattlePrice(Character.QuickBattlesCount + 1);

    public StackableInventoryItem GetQuickBattlePrice(int step)
    {
        var costs = Model.Settings.QuickBattlePriceHardCurrencyDailyCosts;
        // The step is the number of battles already bought, and the last price holds from there
        // on: with costs of 10, 20 and 30, step 5 gives 30. An empty list gives the default cost.
        return Model.Settings.HardCurrencyItem.ToInventoryItem(costs.ElementAtOrDefault(Math.Min(step, costs.Length - 1)));
    }

    public void SetQuickBattlesCount(int count)
    {
        Character.QuickBattlesCount = count;
        AnnouncePrice();
    }

    public void ResetQuickBattlePrice()
    {
        // OnReady hands this time to the daily event as its last trigger.
        Character.LastQuickBattleTime = DateTime.UnixEpoch;
        SetQuickBattlesCount(0);
    }

    public void ToggleLocks(bool toLock)
    {
        ScheduledQuickBattleTime = toLock ? ServerTime : null;
        mechanics.QuickBattle.ToggleValue(false, this, toLock);
        mechanics.ChallengeBoss.ToggleValue(false, this, toLock);
    }

    public async Task RequestQuickBattle(bool autoChallengeBosses, bool skipAnimation, bool autoCleanInventory)
    {
        // One order at a time; a second call returns without a request.
        if (ScheduledQuickBattle)
            return;
        // Taken once, before the wait, so that the cost sent and the amount removed agree even if
        // the daily reset changes the counter meanwhile.
        var price = GetQuickBattlePrice();
        ToggleLocks(true);
        // Stored before the request goes out, so that a restart during the wait still finds the
        // order.
        Storage.SetObject(OrderKey, ScheduledQuickBattleTime);
        // Released on every way out of the method, exceptions included.
        using var hold = blocker.DoLock(this);
        var request = new QuickBattleRequest
        {
            SkipAnimation = skipAnimation,
            AutoCleanInventory = autoCleanInventory,
            AutoChallengeBoss = autoChallengeBosses,
            HardCurrencyCost = price.Quantity,
        };
        // A null reply undoes the locks and the order, and nothing has been charged yet. If the
        // request throws instead, both remain.
        if (await Request<QuickBattleReply>(request) is not { } reply)
        {
            Logger.LogRelease(LogLevel.Error, "Quick battle start failed");
            ToggleLocks(false);
            ForgetOrder();
            return;
        }

        inventory.RemoveItem(price);
        Character.LastQuickBattleTime = TimeUtils.UtcTimeMs(reply.LastQuickBattleTime);
        // Raises the next price and announces it.
        SetQuickBattlesCount(Character.QuickBattlesCount + 1);
        if (autoChallengeBosses)
            battleService.SetAutoBossChallenge(Model.Settings.QuickBattleAutoBossChallenges + Character.AutoBossChallengesCount);
    }

    public MessageAction OnMessageReceived(Message.Battle.BattleInfoReceived message, bool consumed)
    {
        // An ordinary battle within the allowed wait leaves the order standing. Without an order
        // the difference is null and the comparison false, so nothing is missed. The absolute
        // duration also covers a stored time that lies ahead of the server's.
        var isMissed = !message.BattleInfo.IsQuickBattle
            && (ServerTime - ScheduledQuickBattleTime)?.Duration() > BattleService.LongestWaitForOrderedBattle;
        if (isMissed)
            ToggleLocks(false);
        if (isMissed || message.BattleInfo.IsQuickBattle)
            ForgetOrder();
        return MessageAction.Ignored;
    }

    // The animation unlocks too, but a quick battle that arrived late has none. The next may have been ordered meanwhile.
    public MessageAction OnMessageReceived(Message.Battle.BattleEndTime message, bool consumed)
    {
        // This battle's arrival has already deleted its own order, so a key found now belongs to a
        // later one, whose locks must stay.
        if (message.BattleInfo.IsQuickBattle && !Storage.HasKey(OrderKey))
            ToggleLocks(false);
        return MessageAction.Ignored;
    }

    private void ForgetOrder()
    {
        if (Storage.HasKey(OrderKey))
            Storage.Delete(OrderKey);
    }

    private void AnnouncePrice() => MessageHub.PublishMessage(new Message.State.QuickBattlePriceChanged());
}
