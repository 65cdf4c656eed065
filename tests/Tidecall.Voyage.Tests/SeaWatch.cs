using Tidecall.Game.Battles;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;
using State = Tidecall.Game.Battles.NormalBattleController.State;

namespace Tidecall.Voyage.Tests;

/// <summary>
/// Watches a whole game and notes whatever happens at sea at the same time as something else, bosses who are not told of once, and gifts
/// that are paid late.
/// </summary>
public sealed class SeaWatch
{
    // In seconds. Behind a card that is left open for longer, the fleet may fight.
    private const float LongestWaitForCard = 30, LongestWaitForGift = 120, LongestWaitForResult = 60;
    private const float LongestIdleSea = 20, LongestPortal = 0.3f, LongestDrift = 2.5f, LongestEnding = 10;

    private static readonly string[] Cards =
    [
        Popup.BossFightResultPopup, Popup.LevelUpPopup, Popup.RegionUnlockedPopup, Popup.PromoTriggerPopup, Popup.ObtainItemsPopup,
        Popup.AfkRewardsPopup,
    ];

    private readonly TestGame game;
    private readonly float start = Clock.Time;
    private readonly List<string> log = [], faults = [];
    private readonly Dictionary<DateTime, Boss> bosses = [];
    private readonly Dictionary<string, float> since = [];
    private string front = "";
    private object? covered;
    private StartBattleInfo? latest;
    private DateTime lastBegun;
    private bool isFightExcused;

    public SeaWatch(TestGame game)
    {
        this.game = game;
        var shown = new MessageReceiver<Message.ScreenManager.PopupShown>();
        shown.OnMessage += message => Open(message.Element.Name);
        game.Service<IMessageHub>().Subscribe(shown, 1000);
        game.Stepped += Look;
    }

    /// <summary>When what is in front came there.</summary>
    public float FrontSince { get; private set; }

    public int Fights { get; private set; }

    private DateTime Now => game.Service<ITimeProvider>().GetTime();

    public void Note(string text) => log.Add($"{Clock.Time - start,7:0.0} {text}");

    public void AssertNoFaults()
    {
        foreach (var (time, boss) in bosses)
        {
            if (boss.Cards > 1 || (boss.Cards == 0 && boss.WasWatched && boss.Facts.EndDateTime.AddSeconds(LongestWaitForResult) < Now))
                Fault($"The boss of {time:HH:mm:ss} is told of {boss.Cards} times");
        }

        Assert.True(faults.Count == 0, $"{string.Join('\n', faults)}\n\n{string.Join('\n', log)}");
    }

    private static bool IsFight(State state) => state is State.BattleSetup or State.BoatsPositioning or State.Battle;

    private void Fault(string what)
    {
        faults.Add(what);
        Note($"FAULT {what}");
    }

    private void Open(string card)
    {
        Note($"opens {card}");
        var told = (Scenes.Find<BossFightResultPopup>()?.RewardData as BossFightResultPopup.Argument)?.Battle.MetaData;
        var sea = Scenes.Find<RegionUnlockedPopup>()?.TextRegionName.Text;
        if (card == Popup.TeamChangePopup)
        {
            // Only the server knows whether a battle that was under way goes on with the new crew, and whoever asks may get another.
            isFightExcused = game.Service<BattleService>().LastBattle?.MetaData.EndDateTime > Now;
            covered = front == Popup.BossFightResultPopup ? told : front == Popup.RegionUnlockedPopup ? sea : null;
        }

        if (!Cards.Contains(card) || Env.Di.TryResolve<MainBattleManager>() is not { NormalBattleController: var fight })
            return;

        // What the crew's card had covered comes back.
        if (card == Popup.BossFightResultPopup && told is not null && !told.Equals(covered))
        {
            var boss = bosses.GetValueOrDefault(told.StartDateTime) ?? new(told, WasWatched: false, Cards: 0);
            bosses[told.StartDateTime] = boss with { Cards = boss.Cards + 1 };
        }

        var isItsOwn = card == Popup.BossFightResultPopup && fight.CurrentBattle?.MetaData.StartDateTime == told?.StartDateTime;
        if (IsFight(fight.CurrentState) && !isItsOwn && game.Service<ScreenManager>().IsVisible(Page.BoatingScreen))
            Fault($"{card} over a fight");
        if (card == Popup.RegionUnlockedPopup && sea is not null && !sea.Equals(covered)
            && sea != Env.Loc.GetTranslation(game.Service<MainStageService>().CurrentRegion.Title))
            Fault($"The card of another sea, {sea}");
    }

    private void Look()
    {
        var top = ScreenManager.Instance?.GetTopmostItemName() ?? "";
        if (top != front)
            (front, FrontSince) = (top, Clock.Time);
        if (Env.Di.TryResolve<MainBattleManager>() is not { } main || Env.Di.TryResolve<WorldManager>() is not { } world)
            return;

        var (fight, current) = (main.NormalBattleController, game.Service<BattleService>().CurrentBattle);
        var isAtSea = game.Service<ScreenManager>().IsVisible(Page.BoatingScreen);
        if (current is not null && current != latest)
            Note($"battle {current.MetaData.BattleType} at {current.MetaData.StartDateTime:HH:mm:ss}, under {front}");
        latest = current ?? latest;
        if (fight is { CurrentState: State.Battle, CurrentBattle: { IsBossBattle: true, MetaData: var boss } } && Now < boss.EndDateTime)
            bosses[boss.StartDateTime] = new(boss, WasWatched: true, bosses.GetValueOrDefault(boss.StartDateTime)?.Cards ?? 0);

        // Of whom he has turned away from, before or soon after the end, the player needs no news.
        foreach (var left in isAtSea ? [] : bosses.Values.Where(boss => boss.Facts.EndDateTime > Now.AddSeconds(-LongestEnding)).ToList())
            bosses[left.Facts.StartDateTime] = left with { WasWatched = false };

        var isFight = isAtSea && IsFight(fight.CurrentState);
        if (isFight && fight.CurrentBattle!.MetaData.StartDateTime is var begun && begun != lastBegun)
        {
            (lastBegun, Fights) = (begun, Fights + 1);
            var isCovered = Cards.Contains(front) || front == Popup.TeamChangePopup;
            if (isCovered && !isFightExcused && Clock.Time - FrontSince < LongestWaitForCard)
                Fault($"A fight under {front}");
        }

        Limit("A portal over a fight", isFight && Scenes.Find<PortalController>()?.Portal.Active == true, LongestPortal);
        Limit(
            "The fleet sails on in a fight",
            isFight && fight.CurrentState == State.Battle && world.CurrentSpeed > 5 && front == Page.BoatingScreen, LongestDrift);
        Limit("An idle sea", front == Page.BoatingScreen && current is null && !main.IsSeaTaken, LongestIdleSea);
        foreach (var reward in Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter.Backpack.Rewards)
            Limit($"Gift {reward.Id} unpaid", reward.RewardContext?.Source == RewardSource.QorvGift, LongestWaitForGift);
    }

    /// <summary>Notes once for each time that it lasts too long.</summary>
    private void Limit(string what, bool isSo, float seconds)
    {
        if (!isSo)
        {
            since.Remove(what);
            return;
        }

        since.TryAdd(what, Clock.Time);
        if (Clock.Time - since[what] <= seconds)
            return;
        since[what] = float.PositiveInfinity;
        Fault($"{what} for {seconds} s, under {front}");
    }

    private sealed record Boss(BattleMetaData Facts, bool WasWatched, int Cards);
}
