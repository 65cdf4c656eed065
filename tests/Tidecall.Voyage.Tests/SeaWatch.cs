/*
 * Follows a game from two sides: the hub's message about each shown popup leads to Open, and each
 * step of the game leads to Look. Both compare what they see with remembered state, such as the
 * bosses, the sea each hero knows and what was in front, and write breaches down as faults instead
 * of throwing. Look passes lasting conditions to Limit, which measures how long they hold. A test
 * creates the watch before play and calls AssertNoFaults at the end, which also settles the count
 * of cards for each boss.
 */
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
/// Watches a whole game and notes whatever happens at sea at the same time as something else, whatever comes before the welcome, bosses who
/// are not told of once and with their treasure, new seas without their portal or card, and rewards that are paid late.
/// </summary>
public sealed class SeaWatch
{
    // In seconds. Behind a card that is left open for longer, the fleet may fight.
    private const float LongestWaitForCard = 30, LongestWaitForPay = 120, LongestWaitForResult = 60, LongestWaitForSea = 180;
    /// <summary>
    /// Each limit is for an unbroken stretch: a condition that ends in between starts again from
    /// zero.
    /// </summary>
    private const float LongestIdleSea = 20, LongestPortal = 0.3f, LongestDrift = 2.5f, LongestEnding = 10;

    /// <summary>
    /// The cards that must not open over a fight. The crew's card is left out, since Open and
    /// LookAtFights treat it by rules of its own.
    /// </summary>
    private static readonly string[] Cards =
    [
        Popup.BossFightResultPopup, Popup.LevelUpPopup, Popup.RegionUnlockedPopup, Popup.PromoTriggerPopup, Popup.ObtainItemsPopup,
        Popup.AfkRewardsPopup,
    ];

    private readonly TestGame game;
    private readonly float start = Clock.Time;
    private readonly List<string> log = [], faults = [];
    /// <summary>
    /// Keyed by the start of the battle, which is how a result card finds the boss it tells of.
    /// </summary>
    private readonly Dictionary<DateTime, Boss> bosses = [];
    /// <summary>
    /// When each condition that now holds began, by its description. Infinity marks one that has
    /// been reported.
    /// </summary>
    private readonly Dictionary<string, float> since = [];

    // The sea that each hero knows to be in.
    private readonly Dictionary<string, string> knownSeas;
    private string front = "";
    /// <summary>
    /// What lay under the crew's card: the facts of a battle or the name of a sea, hence the loose
    /// type.
    /// </summary>
    private object? covered;
    private StartBattleInfo? latest;
    private DateTime lastBegun;
    private bool isFightExcused, wasTeaching, wasWelcomed;
    private ScreenManager? session;
    private (WorldManager World, Color Haze, bool IsPortal) lastSight;
    private Color hazeBeforePortal;

    /// <param name="before">Of the same player's last session.</param>
    public SeaWatch(TestGame game, SeaWatch? before = null)
    {
        (this.game, knownSeas) = (game, before?.knownSeas ?? []);
        var shown = new MessageReceiver<Message.ScreenManager.PopupShown>();
        shown.OnMessage += message => Open(message.Element.Name);
        game.Service<IMessageHub>().Subscribe(shown, 1000);
        // Look runs after steps of the game, so between two looks the fields keep the state of the
        // step before. Open relies on that.
        game.Stepped += Look;
    }

    /// <summary>When what is in front came there.</summary>
    public float FrontSince { get; private set; }

    /// <summary>
    /// Counts battles by their start time, and only those seen at sea. It stays at zero when the
    /// server is early, as fights are not looked at then.
    /// </summary>
    public int Fights { get; private set; }

    /// <summary>Then there is always a fight, and no card has a time of its own.</summary>
    public bool IsServerEarly { get; init; }

    /// <summary>
    /// The game's own time, for comparison with battle and reward dates. Durations are measured
    /// with Clock.Time instead.
    /// </summary>
    private DateTime Now => game.Service<ITimeProvider>().GetTime();

    /// <summary>
    /// The translated title, because it is compared with the text on the region card.
    /// </summary>
    private string Sea => Env.Loc.GetTranslation(game.Service<MainStageService>().CurrentRegion.Title);

    /// <summary>
    /// A welcome is owed while an AFK reward waits and its popup is not in front.
    /// </summary>
    private bool IsWelcomeDue => front != Popup.AfkRewardsPopup
        && game.Service<RewardsService>().Rewards.Any(reward => reward.RewardContext?.Source == RewardSource.Afk);

    public void Note(string text) => log.Add($"{Clock.Time - start,7:0.0} {text}");

    /// <summary>
    /// Two cards for one boss are a fault in any case. None is a fault only if the fight was
    /// watched and ended over 60 seconds ago: after 50 seconds the card may still come, after 61 it
    /// is missing.
    /// </summary>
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
        // Either popup may be absent, whatever card has just opened; its values are then null, and
        // the checks below allow for that.
        var result = Scenes.Find<BossFightResultPopup>()?.RewardData as BossFightResultPopup.Argument;
        var (told, sea) = (result?.Battle.MetaData, Scenes.Find<RegionUnlockedPopup>()?.TextRegionName.Text);
        // Here front still names what the last look saw, which is what the crew's card now covers.
        // If there is no battle manager, the fight counts as excused too.
        if (card == Popup.TeamChangePopup)
        {
            // Only the server knows whether a battle that was under way goes on with the new crew, and whoever asks may get another.
            isFightExcused = Env.Di.TryResolve<MainBattleManager>()?.IsSeaTaken != false;
            covered = front == Popup.BossFightResultPopup ? told : front == Popup.RegionUnlockedPopup ? sea : null;
        }

        // Tested before the flag is set, so the first welcome of a session passes and the second
        // does not. BeginSession clears the flag.
        if (card == Popup.AfkRewardsPopup && wasWelcomed)
            Fault("A second welcome");
        wasWelcomed |= card == Popup.AfkRewardsPopup;

        if (!Cards.Contains(card) || Env.Di.TryResolve<MainBattleManager>() is not { NormalBattleController: var fight })
            return;

        // What the crew's card had covered comes back.
        if (card == Popup.BossFightResultPopup && told is not null && !told.Equals(covered))
        {
            // A boss whose fight was not seen still gets an entry, so that a second card for him
            // is noticed. Unwatched, he is not required to have a card.
            var boss = bosses.GetValueOrDefault(told.StartDateTime) ?? new(told, WasWatched: false, Cards: 0);
            bosses[told.StartDateTime] = boss with { Cards = boss.Cards + 1 };
            if (told.IsWon && result!.Reward is null)
                Fault($"The victory of {told.StartDateTime:HH:mm:ss} has no treasure");
        }

        // A result may appear while its own battle is still the current one; only a card over
        // another fight is a fault.
        var isItsOwn = card == Popup.BossFightResultPopup && fight.CurrentBattle?.MetaData.StartDateTime == told?.StartDateTime;
        if (IsFight(fight.CurrentState) && !isItsOwn && !IsServerEarly && game.Service<ScreenManager>().IsVisible(Page.BoatingScreen))
            Fault($"{card} over a fight");
        if (card != Popup.RegionUnlockedPopup || sea is null || sea.Equals(covered))
            return;
        if (sea != Sea)
            Fault($"The card of another sea, {sea}");
        if (sea == knownSeas.GetValueOrDefault(game.Hero.Id))
            Fault($"The card of a sea that he knows, {sea}");
        // From now on the hero knows this sea, which ends the wait for a card in LookAtSeas and
        // makes a second card for it a fault.
        knownSeas[game.Hero.Id] = sea;
    }

    private void Look()
    {
        var top = ScreenManager.Instance?.GetTopmostItemName() ?? "";
        // Done before everything else, because the checks below use the age of what is in front,
        // and before the early return, so that it is kept up without a world too.
        if (top != front)
            (front, FrontSince) = (top, Clock.Time);
        // A different screen manager is taken as the sign of a new session.
        if (session != ScreenManager.Instance)
            BeginSession();
        if (Env.Di.TryResolve<MainBattleManager>() is not { } main
            || Env.Di.TryResolve<WorldManager>() is not { IsInitialized: true } world)
            return;

        var isAtSea = game.Service<ScreenManager>().IsVisible(Page.BoatingScreen);
        if (!IsServerEarly)
            LookAtFights(main, world, isAtSea);
        LookAtSeas(world, isAtSea);
        var isTeaching = game.Service<MechanicsAvailabilityService>().IsTeaching;
        // Only the step in which teaching starts is judged, so one early lesson gives one fault.
        if (isTeaching && !wasTeaching && IsWelcomeDue)
            Fault("A lesson before the welcome");
        wasTeaching = isTeaching;
        foreach (var reward in Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter.Backpack.Rewards)
        {
            // The wait starts when the reward becomes available, not when it is granted. The id in
            // the description gives each reward its own clock.
            var isDue = Now >= TimeUtils.UtcTimeMs(reward.AvailableAt);
            Limit($"{reward.RewardContext?.Source} {reward.Id} unpaid", isDue, LongestWaitForPay);
        }
    }

    /// <summary>Whoever has gone away needs no news of the fights that he has left.</summary>
    private void BeginSession()
    {
        (session, wasWelcomed) = (ScreenManager.Instance, false);
        // Iterates over a copy, since the loop writes to the same dictionary.
        foreach (var left in bosses.Values.ToList())
            bosses[left.Facts.StartDateTime] = left with { WasWatched = false };
    }

    private void LookAtFights(MainBattleManager main, WorldManager world, bool isAtSea)
    {
        var (fight, current) = (main.NormalBattleController, game.Service<BattleService>().CurrentBattle);
        if (current is not null && current != latest)
            Note($"battle {current.MetaData.BattleType} at {current.MetaData.StartDateTime:HH:mm:ss}, under {front}");
        // Keeps the last battle through a gap without one, so that its return is not noted as new.
        latest = current ?? latest;
        // Marks the boss as watched but keeps his count of cards. The loop below takes the mark
        // away again when the player is not at sea, so the order matters: a boss who ended 5
        // seconds ago is then forgiven, one who ended 15 seconds ago still needs his card.
        if (fight is { CurrentState: State.Battle, CurrentBattle: { IsBossBattle: true, MetaData: var boss } } && Now < boss.EndDateTime)
            bosses[boss.StartDateTime] = new(boss, WasWatched: true, bosses.GetValueOrDefault(boss.StartDateTime)?.Cards ?? 0);

        // Of whom he has turned away from, before or soon after the end, the player needs no news.
        foreach (var left in isAtSea ? [] : bosses.Values.Where(boss => boss.Facts.EndDateTime > Now.AddSeconds(-LongestEnding)).ToList())
            bosses[left.Facts.StartDateTime] = left with { WasWatched = false };

        var isFight = isAtSea && IsFight(fight.CurrentState);
        // The start time tells a new battle from the next step of the same one, so each is counted
        // and judged once, as it begins.
        if (isFight && fight.CurrentBattle!.MetaData.StartDateTime is var begun && begun != lastBegun)
        {
            (lastBegun, Fights) = (begun, Fights + 1);
            var isCovered = Cards.Contains(front) || front == Popup.TeamChangePopup;
            // With a card open for 12 seconds a new fight is a fault; after 31 seconds it is
            // allowed.
            if (isCovered && !isFightExcused && Clock.Time - FrontSince < LongestWaitForCard)
                Fault($"A fight under {front}");
            if (IsWelcomeDue)
                Fault("A fight before the welcome");
        }

        // The sight is that of the step before, since LookAtSeas renews it only afterwards.
        Limit("A portal over a fight", isFight && lastSight.IsPortal, LongestPortal);
        // Setup and positioning are exempt, as the boats may still move then.
        Limit(
            "The fleet sails on in a fight",
            isFight && fight.CurrentState == State.Battle && world.CurrentSpeed > 5 && front == Page.BoatingScreen, LongestDrift);
        Limit("An idle sea", front == Page.BoatingScreen && current is null && !main.IsSeaTaken, LongestIdleSea);
    }

    /// <summary>The way into another sea leads through a portal, and a card tells its name.</summary>
    private void LookAtSeas(WorldManager world, bool isAtSea)
    {
        // The sea in which a hero is first seen counts as known and needs no card. A later watch
        // shares the dictionary of the former one, so this adds nothing for heroes it already
        // holds.
        knownSeas.TryAdd(game.Hero.Id, Sea);
        Limit("No card of the new sea", isAtSea && knownSeas[game.Hero.Id] != Sea, LongestWaitForSea);

        var (former, haze) = (lastSight, RenderWorld.Current.Atmosphere!.Haze);
        lastSight = (world, haze, Scenes.Find<PortalController>()?.Portal.Active == true);
        // With another world, or at the first look, there is no earlier haze to compare with.
        if (former.World != world)
            return;
        // The haze stands for the look of the sea. It may change at sea only if a portal was
        // already active one step earlier.
        if (haze != former.Haze && isAtSea && !former.IsPortal)
            Fault($"The sea changes in plain view, under {front}");
        // Remembered as the portal opens and compared as it closes: by then the haze must be
        // different.
        if (lastSight.IsPortal && !former.IsPortal)
            hazeBeforePortal = haze;
        if (former.IsPortal && !lastSight.IsPortal && haze == hazeBeforePortal)
            Fault("A portal into the same sea");
    }

    /// <summary>Notes once for each time that it lasts too long.</summary>
    private void Limit(string what, bool isSo, float seconds)
    {
        if (!isSo)
        {
            since.Remove(what);
            return;
        }

        // Keeps the first moment if the condition already held, so the time adds up over the
        // steps.
        since.TryAdd(what, Clock.Time);
        if (Clock.Time - since[what] <= seconds)
            return;
        // The difference from infinity is negative, so the test above returns early until the
        // condition ends and its entry is removed. That gives one fault for each stretch.
        since[what] = float.PositiveInfinity;
        Fault($"{what} for {seconds} s, under {front}");
    }

    /// <summary>
    /// WasWatched tells whether a card is required, Cards how many have come. Changes replace the
    /// entry in the dictionary.
    /// </summary>
    private sealed record Boss(BattleMetaData Facts, bool WasWatched, int Cards);
}
