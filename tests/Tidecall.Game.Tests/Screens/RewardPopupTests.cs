/*
 * Checks the popups that hand out rewards and announce new levels, in a game that Harbour has
 * ready at sea. Grant puts a reward into the RewardsService, the matching popup comes up, and the
 * tests look at what it shows and how it ends: by a tap, by itself or covered by a page.
 * RewardConsumed, asked with the id that Grant returns, tells when a reward has been dealt with.
 * Gains in health are worked out from the hero before and after, so they do not depend on fixed
 * numbers.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Scripted.Harbour;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Game.Tests;

public sealed class RewardPopupTests : IDisposable
{
    private readonly Harbour harbour = new();

    /// <summary>
    /// The time after which a popup closes by itself, with one second to spare for its coming and
    /// going.
    /// </summary>
    private float StaySeconds => (float)harbour.Settings.ExploreRewardAutoCloseThreshold.TotalSeconds + 1;

    public void Dispose() => harbour.Dispose();

    [Fact]
    public void TheIdleRewardForetellsTheLevelThatFollowsIt()
    {
        var (game, characters) = (harbour.Game, harbour.Game.Service<CharacterService>());
        // Aims at the middle between the thresholds of levels 3 and 4. What the hero already has
        // is taken off the grant, so the popup must foretell level 3 with a bar half full.
        var halfway = (characters.GetExpNeededForLevel(3) + characters.GetExpNeededForLevel(4)) / 2;
        Grant(RewardSource.Afk, harbour.Settings.ExperienceItem.ToInventoryItem(halfway - characters.Experience));
        game.AwaitFront(Popup.AfkRewardsPopup);
        var idle = Find<AfkRewardsPopup>();
        Assert.Equal("Level 3", idle.LevelText.Text);
        Assert.Equal(0.5, idle.ExperienceBar.FillAmount, 0.02);
        // Only the player's own card, the first, shows the coming level. The other three stay at
        // 1.
        Assert.Equal(["3", "1", "1", "1"], idle.Object.GetAllBelow<CharacterSummaryView>().Select(card => card.Level.Text));

        // Taken before the reward is collected, since the hero's stats rise with the level.
        var health = CharacterHelper.GetStat(StatType.Health, game.Hero, harbour.Model);
        game.Tap("Collect");
        game.AwaitFront(Popup.LevelUpPopup);
        var lines = Find<LevelUpPopup>().AllStatViews;
        var gain = CharacterHelper.GetStat(StatType.Health, game.Hero, harbour.Model) - health;
        Assert.Equal($"+{gain}", lines[StatType.Health].DifferenceText.Text);
        // A stat that does not grow with this level must not be marked as risen.
        Assert.False(lines[StatType.AttackSpeed].StatIncreaseIndicator.Active);
        game.AwaitFront(SMItem.SMScreen.BoatingScreen, seconds: StaySeconds);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void LevelsGainedUnseenAreToldTogetherBackAtSeaAndTheFirstTapsMeantForThePageCloseNothing()
    {
        var (game, characters) = (harbour.Game, harbour.Game.Service<CharacterService>());
        var notifications = game.Service<MechanicsAvailabilityService>().Notifications;
        var before = CharacterHelper.GetStat(StatType.Health, game.Hero, harbour.Model);
        // Switches notifications off under priority 50. The same number takes the entry away again
        // below.
        notifications.SetValue(false, priority: 50);
        // Grants just enough for each level from 3 to 8 in turn, with a short run in between, so
        // the levels come one by one and not as a single leap.
        for (var level = 3; level < 9; level++)
        {
            game.Service<InventoryService>().AddItem(
                harbour.Settings.ExperienceItem.ToInventoryItem(characters.GetExpNeededForLevel(level) - characters.Experience));
            game.Run(0.2f);
        }

        game.Open(SMItem.SMScreen.ShopPage, new ShopPage.Argument(GoBackAfterPurchase: false));
        notifications.RemoveValue(50);
        game.Run(2);
        // Notifications are allowed again, but the shop is open, so the popup has to wait for the
        // return to the sea.
        Assert.False(game.Service<ScreenManager>().IsAnyPopupVisible());
        game.Service<ScreenManager>().EnqueueGoToState(SMItem.SMScreen.BoatingScreen);
        game.RunUntil(() => game.Service<ScreenManager>().IsVisible(Popup.LevelUpPopup), seconds: 60);
        // Eight taps in the corner, each with a press of back, arrive as soon as the popup is
        // visible. They were meant for the page before and must not close it.
        for (var taps = 0; taps < 8; taps++)
        {
            game.Tap(new Vector2(4));
            game.PressBack();
        }

        game.AwaitFront(Popup.LevelUpPopup, seconds: 2);
        var gain = CharacterHelper.GetStat(StatType.Health, game.Hero, harbour.Model) - before;
        Assert.Equal($"+{gain}", Find<LevelUpPopup>().AllStatViews[StatType.Health].DifferenceText.Text);
        game.PressBack();
        game.Run(3);
        // One press of back is enough, because the levels share one popup. A second one would have
        // come up during the run.
        Assert.True(game.IsInFront(SMItem.SMScreen.BoatingScreen));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void TreasuresFitTheirItemsAndPassByThemselves()
    {
        // Forty rows give one treasure of 8 pieces and one of 32, the first small enough to fit
        // and the second large enough to scroll.
        var gear = harbour.Model.GetAll<EquipmentStatEntry>().Take(40)
            .Select(row => new EquipmentInventoryItem(row.Id, row.EquipmentItem.Id, row.Id, 1, 1, 1, 0, 1)).ToArray<BaseInventoryItem>();
        var skills = Enumerable.Range(0, 3)
            .Select(i => new SkillInventoryItem(harbour.Model.GetAll<SkillItemEntry>().First().Id, $"skill {i}", level: 1)).ToArray();
        (BaseInventoryItem[] Items, bool IsBig, bool Scrolls)[] treasures =
            [(skills[..1], true, false), (skills, false, false), (gear[..8], false, false), (gear[8..], false, true)];
        foreach (var (items, isBig, scrolls) in treasures)
        {
            var id = Grant(RewardSource.Cheat, items);
            harbour.Game.AwaitFront(Popup.ObtainItemsPopup);
            var popup = Find<ObtainItemsPopup>();
            var views = (isBig ? popup.BigInventoryView : popup.SmallInventoryView).VisibleItems;
            Assert.Equal((items.Length, scrolls), (views.Count, popup.ScrollView.Enabled));
            // Without scrolling each item must lie inside the visible frame. With scrolling at
            // least one must lie outside, or there would be nothing to scroll to.
            Assert.Equal(!scrolls, views.All(view => popup.ScrollViewRect.Contains(view.UiRect)));
            // Nobody taps, so the popup has to close by itself. The next treasure is granted only
            // when this one is consumed.
            harbour.Game.RunUntil(() => harbour.Game.Service<RewardsService>().RewardConsumed(id), seconds: StaySeconds);
        }

        Assert.Empty(harbour.Game.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATreasureThatAPageHasCoveredIsPaidAndDoesNotHoldUpTheNext(bool goesBack)
    {
        var (game, rewards) = (harbour.Game, harbour.Game.Service<RewardsService>());
        var coins = harbour.Settings.SoftCurrencyItem.ToInventoryItem(5);
        var covered = Grant(RewardSource.DailyGoals, coins);
        game.AwaitFront(Popup.ObtainItemsPopup);
        game.Open(SMItem.SMScreen.SettingsPage);
        // The covering page is enough to have the reward paid, before the player returns to it or
        // its time runs out.
        Assert.True(rewards.RewardConsumed(covered));
        if (goesBack)
            game.PressBack();
        game.Run(1);

        // Granted either at sea or with the settings still open. In both cases it has to be
        // consumed, and the player must stay on the page where he was.
        var next = Grant(RewardSource.InGamePurchase, coins);
        game.RunUntil(() => rewards.RewardConsumed(next), seconds: StaySeconds + 1);
        game.AwaitFront(goesBack ? SMItem.SMScreen.BoatingScreen : SMItem.SMScreen.SettingsPage);
    }

    [Fact]
    public void WithoutARewardThePopupsCloseAtOnce()
    {
        foreach (string popup in new SMPopupItemName[] { Popup.AfkRewardsPopup, Popup.ObtainItemsPopup, Popup.AuthRewardPopup })
        {
            harbour.Game.Service<ScreenManager>().EnqueueShowPopup(popup);
            harbour.Game.Run(1);
            Assert.True(harbour.Game.IsInFront(SMItem.SMScreen.BoatingScreen));
        }

        // Each popup closes at once and logs one problem, three in all, so a missing reward does
        // not pass in silence.
        Assert.Equal(3, harbour.Game.Problems.Count());
    }

    private string Grant(RewardSource source, params BaseInventoryItem[] items)
    {
        // The id joins the source and the number of items, such as Cheat 8. Two grants with the
        // same source and number would share an id, and RewardConsumed could not tell them apart.
        var reward = new RewardData { Id = $"{source} {items.Length}", RewardContext = new(source) };
        reward.RewardActions.Add(new AddItemsAction([.. items]));
        harbour.Game.Service<RewardsService>().AddReward(reward, usingRewardBuffer: false);
        return reward.Id;
    }
}
