/*
 * Hands several rewards to the rewards service one after another and collects each from the popup
 * it opens. The local Hand does the whole round and finishes it before the next reward is added,
 * so popups don't pile up. The item lists are sized to show a popup with one item, a few and many.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The popups of rewards, as the queue opens them.</summary>
public sealed class RewardsScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToSea().InHarbour();
        var model = game.Service<Model>();
        var settings = model.Settings;
        var (coins, pearls) = (settings.SoftCurrencyItem.ToInventoryItem(1250), settings.HardCurrencyItem.ToInventoryItem(40));
        // The order matters to the slice below: goods[2..] is dust and experience, so the idle
        // reward has coins but no pearls.
        BaseInventoryItem[] goods = [coins, pearls, settings.DustItem.ToInventoryItem(85), settings.ExperienceItem.ToInventoryItem(5)];
        // Takes rows 0, 37, 74 and so on, up to 34 of them, for a spread of gear and not a run of
        // neighbours. The first goes to the idle reward, the next four join the four goods to make
        // eight, and up to 29 are left for the long list.
        var gear = model.GetAll<EquipmentStatEntry>().Where((_, index) => index % 37 == 0).Take(34)
            .Select(row => new EquipmentInventoryItem(row.Id, row.EquipmentItem.Id, row.Id, 1, 1, 1, 0, 1)).ToList();

        Hand("idle", RewardSource.Afk, SMItem.SMPopup.AfkRewardsPopup, [coins, .. goods[2..], gear[0]]);
        Hand("one", RewardSource.Cheat, SMItem.SMPopup.ObtainItemsPopup, [pearls]);
        Hand("eight", RewardSource.Cheat, SMItem.SMPopup.ObtainItemsPopup, [.. gear[1..5], .. goods]);
        Hand("many", RewardSource.Cheat, SMItem.SMPopup.ObtainItemsPopup, [.. gear[5..]]);
        Hand("gift", RewardSource.AccountLinking, SMItem.SMPopup.AuthRewardPopup, [coins, pearls]);

        // The name serves as step, picture and reward id, and the id is what the last check asks
        // about, so each call needs its own. The popup must be the one that the source and items
        // lead to, or the wait isn't met.
        void Hand(string name, RewardSource source, SMPopupItemName popup, List<BaseInventoryItem> items)
        {
            Step(name);
            var rewards = game.Service<RewardsService>();
            var reward = new RewardData { Id = name, RewardContext = new(source), RewardActions = [new AddItemsAction(items)] };
            rewards.AddReward(reward, usingRewardBuffer: false);
            game.AwaitFront(popup);
            game.Run(0.6f);
            Picture(name);
            game.Tap("Collect");
            game.Run(0.6f);
            Check("the reward is collected", rewards.RewardConsumed(name));
        }
    }
}
