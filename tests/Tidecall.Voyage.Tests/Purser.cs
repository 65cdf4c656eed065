using Tidecall.Game.Common;
using Tidecall.Game.Config;
using Tidecall.Game.Localization;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Net;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Voyage.Tests;

/// <summary>Checks that the player has got, and is shown, all that the mock server has granted.</summary>
public sealed class Purser
{
    private const float Patience = 600;

    private readonly TestGame game;
    private IConnectionManager? connection;

    // The mock server also pays each goal when it lists it, which the client learns only when it next reads the hero.
    private long untoldCoins;

    public Purser(TestGame game)
    {
        this.game = game;
        game.Stepped += ListenIn;
    }

    public static bool HasHeroAtSea => Env.Di.TryResolve<IsGameReady>()?.Invoke() ?? false;

    private static CharacterState OnServer => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter;

    private Settings Settings => game.Service<Model>().Settings;

    /// <summary>Goes back to the sea, closing all popups, and waits for a moment between two battles at which nothing is owed.</summary>
    public void Audit()
    {
        var (player, due) = (new Newcomer(game), Clock.Time + Patience);
        player.PlayUntil(() => game.IsInFront(SMItem.SMScreen.BoatingScreen) && (!Owed().Any() || Clock.Time > due));
        Assert.Empty(Owed().Select(reward => reward.RewardContext.Source));
        game.Frames(2);

        var goods = game.Service<InventoryService>();
        Assert.Equal(Holdings(OnServer, OnServer.Backpack.Items, untoldCoins), Holdings(game.Hero, goods.GetAll(), 0));
        Assert.Equal(OnServer.GetItemQuantity(Settings.ExperienceItem.Id), game.Service<CharacterService>().Experience);

        var bar = Scenes.Find<CurrencyWidgetOverlay>()!.CurrencyWidgets.Where(widget => widget.Object.IsLive);
        game.RunUntil(() => !bar.Any(widget => widget.Amount.IsAnimating()));
        Assert.Equal(
            new[] { Settings.SoftCurrencyItem, Settings.HardCurrencyItem }
                .Select(item => game.Service<ILocalizationService>().Format("$", goods.GetQuantity(item.Id))),
            bar.Select(widget => widget.Amount.ValueText.Text));
        Assert.Equal($"{OnServer.Level}", Scenes.Find<PlayerCharacterPanel>()!.SummaryView.Level.Text);
    }

    private IEnumerable<RewardData> Owed() => OnServer.Backpack.Rewards.Concat(game.Service<RewardsService>().Rewards);

    private List<string> Holdings(CharacterState hero, IEnumerable<BaseInventoryItem> items, long coinsLess) =>
    [
        $"level {hero.Level}",
        .. SlotHelper.Types.Select(hero.GetSlotState).Select(slot => $"slot {slot.Level}/{slot.Rank} with {slot.ItemId}"),
        .. items.OfType<StackableInventoryItem>()
            .Select(stack => (stack.ModelId, Count: stack.Quantity - (stack.ModelId == Settings.SoftCurrencyItem.Id ? coinsLess : 0)))
            .Where(stack => stack.Count != 0).Select(stack => $"{stack.ModelId} x {stack.Count}").Order(),
        .. items.OfType<UniqueInventoryItem>().Select(item => $"{item.ModelId} {item.UniqueId}").Order(),
    ];

    private void ListenIn()
    {
        // An upgrade may cost more than the client knows of: then it has cost untold coins, too.
        if (untoldCoins > 0 && HasHeroAtSea)
            untoldCoins = Math.Min(untoldCoins, OnServer.GetItemQuantity(Settings.SoftCurrencyItem.Id));

        if (Env.Di.TryResolve<IConnectionManager>() is not { } current || current == connection)
            return;

        connection = current;
        current.RegisterMsgHandler<GetCharacterReply>(_ => untoldCoins = 0, this);
        current.RegisterMsgHandler<GetGoalsReply>(reply => untoldCoins += reply.Goals.Sum(goal => goal.RewardModel.Quantity), this);
    }
}
