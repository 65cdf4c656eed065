using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>Checks that the player has got, and is shown, all that the mock server has granted.</summary>
public sealed class Purser(TestGame game)
{
    private const float Patience = 600;

    public static bool HasHeroAtSea => Env.Di.TryResolve<IsGameReady>()?.Invoke() ?? false;

    private static CharacterState OnServer => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter;

    /// <summary>Whether a battle is over or called off of which no news has come. What it pays comes with the next login.</summary>
    public bool HasUntoldRewards => OnServer.Backpack.Rewards.Exists(reward =>
        !game.Service<RewardsService>().HasReward(reward.Id)
        && game.Service<BattleService>().CurrentBattle?.StateUpdateAfterBattle.Reward?.Id != reward.Id);

    private Settings Settings => game.Service<Model>().Settings;

    /// <summary>Goes back to the sea, closing all popups, and waits for a moment between two battles at which nothing is owed.</summary>
    public void Audit()
    {
        var (player, due) = (new Newcomer(game), Clock.Time + Patience);
        player.PlayUntil(() => game.IsInFront(SMItem.SMScreen.BoatingScreen) && (!Owed().Any() || Clock.Time > due));
        Assert.Empty(Owed().Select(reward => reward.RewardContext.Source));
        game.Frames(2);

        var goods = game.Service<InventoryService>();
        Assert.Equal(Holdings(OnServer, OnServer.Backpack.Items), Holdings(game.Hero, goods.GetAll()));
        Assert.Equal(OnServer.GetItemQuantity(Settings.ExperienceItem.Id), game.Service<CharacterService>().Experience);

        var bar = Scenes.Find<CurrencyWidgetOverlay>()!.CurrencyWidgets.Where(widget => widget.Object.IsLive);
        Assert.Equal(
            new[] { Settings.SoftCurrencyItem, Settings.HardCurrencyItem }
                .Select(item => game.Service<ILocalizationService>().Format("$", goods.GetQuantity(item.Id))),
            bar.Select(widget => widget.Text.Text));
        Assert.Equal($"{OnServer.Level}", Scenes.Find<PlayerCharacterPanel>()!.SummaryView.Level.Text);
    }

    private IEnumerable<RewardData> Owed() => OnServer.Backpack.Rewards.Concat(game.Service<RewardsService>().Rewards);

    private List<string> Holdings(CharacterState hero, IEnumerable<BaseInventoryItem> items) =>
    [
        $"level {hero.Level}",
        .. SlotHelper.Types.Select(hero.GetSlotState).Select(slot => $"slot {slot.Level}/{slot.Rank} with {slot.ItemId}"),
        .. items.OfType<StackableInventoryItem>()
            .Where(stack => stack.Quantity != 0).Select(stack => $"{stack.ModelId} x {stack.Quantity}").Order(),
        .. items.OfType<UniqueInventoryItem>().Select(item => $"{item.ModelId} {item.UniqueId}").Order(),
    ];
}
