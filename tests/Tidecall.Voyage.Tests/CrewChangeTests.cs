/*
 * Plays a scripted game against a CrewServer and pushes crew news at chosen moments, to check that
 * the news is read as often as it was sent and that the new crew then fights. ChangeCrew notes in
 * told the words the player must see, and Read, polled inside the RunUntil conditions, closes what
 * is in front and collects the popup texts in read. SailOn compares the two lists, checks boats
 * and stage against the server, and empties both lists for the next moment.
 */
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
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

namespace Tidecall.Voyage.Tests;

/// <summary>The server changes the crew when it likes. The player reads all of it once, and the new crew sails and fights.</summary>
public sealed class CrewChangeTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly CrewServer server;
    private readonly List<string> told = [], read = [];
    /// <summary>
    /// Set by Read once a boss result has been in front, and not reset; xUnit builds a new instance
    /// for each test case.
    /// </summary>
    private bool isResultSeen;

    public CrewChangeTests() => server = new CrewServer(game);

    /// <summary>
    /// Looked up at each use, so it is the state of the server now running; changes made here reach
    /// the client only through what the server sends.
    /// </summary>
    private static MockVoyage Voyage => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.Voyage;

    /// <summary>
    /// Boats without a mate's id drop out, and the order makes the list comparable with the sorted
    /// mates of the server.
    /// </summary>
    private IEnumerable<string> Boats =>
        game.Service<Player>().ListAllBoats.Select(boat => boat.TeamMemberSummary?.Id).OfType<string>().Order();

    /// <summary>
    /// False, rather than an exception, while there is no battle manager yet, so it can be polled
    /// at any moment.
    /// </summary>
    private bool IsFighting => Env.Di.TryResolve<MainBattleManager>() is { IsFightShown: true, CurrentFishingSpot.Enemies.Count: > 0 };

    private bool IsFightingBoss => IsFighting && game.Service<MainBattleManager>().NormalBattleController.IsCurrentBattleWithBoss;

    [Theory]
    [InlineData("the title")]
    [InlineData("the heroes")]
    [InlineData("setting sail")]
    [InlineData("the loading")]
    public void Before_the_voyage_the_news_waits_for_the_sea_and_nobody_is_held_up(string moment)
    {
        game.ToTitle().GiveHero("Marlow", ClassType.Dps1, Gender.Male);
        if (moment != "the title")
            game.ToSelection();
        // Three frames after the tap the entry has just begun; the loading case then runs on until
        // its page shows.
        if (moment is "setting sail" or "the loading")
        {
            game.Tap(game.Selection.EnterButton);
            game.Frames(3);
        }

        if (moment == "the loading")
            game.RunUntil(() => game.Service<ScreenManager>().IsVisible(Page.LoadingPage));
        // One of each kind, so five pieces of news are waiting when the hero arrives.
        for (var kind = 0; kind < 5; kind++)
            ChangeCrew(kind);
        // In the other two cases the enter button has been tapped already.
        if (moment is "the title" or "the heroes")
            game.SelectHero();
        SailOn(moment);
    }

    [Fact]
    public void At_sea_the_news_is_read_at_any_moment_and_the_new_crew_fights()
    {
        game.ToSea().ClosePopups();
        // One counter for Meet and the loop below, so each change takes the next kind; ChangeCrew
        // wraps it at five.
        var (screens, kind) = (game.Service<ScreenManager>(), 0);
        Meet("sailing", () => true);
        Meet("a fight", () => IsFighting);
        Voyage.BossFightScheduled = true;
        Meet("a boss fight", () => IsFightingBoss);
        // Read stands first because it may set the flag that the second half asks for.
        game.RunUntil(() => Read() && isResultSeen, seconds: 60, step: 1 / 30f);
        MoveTo(11);
        Meet("the way to another sea", () => game.Service<WorldManager>().IsInRegionTransition);
        MoveTo(21);
        // A condition with a side effect: once the transition runs, it opens the codex and returns
        // true, so the page is asked for a single time.
        Meet("the codex before another sea", () =>
        {
            if (!game.Service<WorldManager>().IsInRegionTransition)
                return false;

            var stage = game.Service<MainStageService>().CurrentStage;
            screens.EnqueueGoToState(
                Page.EnemyDisplayPage, new EnemyDisplayPage.Argument(stage, null, stage.MobsTemplate.Mobs, stage.MobsTemplate.Mobs[0]),
                TransitionType.Default);
            return true;
        });
        foreach (var page in TestGame.MetaPages)
        {
            screens.EnqueueGoToState(page.Name, game.ArgumentFor(page), TransitionType.Default);
            Meet(page, () => game.IsInFront(page));
            ChangeCrew(kind++);
            // The wait varies from page to page. The five meetings above leave kind at 5, so it is
            // 7 here for the first page, which gives 1 frame, then 9 for 0 frames and 11 for 2.
            game.Frames(kind % 3);
            screens.EnqueueGoToState(page.Name, game.ArgumentFor(page), TransitionType.Default);
            SailOn($"the way to {page.Name}");
        }

        void Meet(string moment, Func<bool> hasCome)
        {
            game.RunUntil(hasCome, seconds: 120, step: 1 / 30f);
            // Without a last battle the server has none to go on with, so the new crew starts a
            // fresh one.
            Voyage.LastBattle = null;
            ChangeCrew(kind++);
            SailOn(moment);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_boss_fight_that_goes_on_with_a_new_mate_has_one_result_at_its_end(bool underAnotherName)
    {
        server.RenamesBattles = underAnotherName;
        game.ToSea().ClosePopups();
        var results = new List<(bool IsOver, bool HasTreasure)>();
        var receiver = new MessageReceiver<Message.ScreenManager.PopupShown>();
        // Notes for each boss result, at the moment it shows, whether the battle's end had passed
        // and whether there was a reward.
        receiver.OnMessage += shown =>
        {
            if (shown.Element is BossFightResultPopup { RewardData: BossFightResultPopup.Argument { Battle: var battle } result })
                results.Add((game.Service<ITimeProvider>().GetTime() >= battle.MetaData.EndDateTime, result.Reward is not null));
        };
        game.Service<IMessageHub>().Subscribe(receiver);
        foreach (var secondsLeft in new[] { 10, 5, 3.5, 2 })
        {
            Voyage.BossFightScheduled = true;
            game.RunUntil(() => Read() && IsFightingBoss, seconds: 120, step: 1 / 30f);
            // Taken from the server before the crew changes, as the yardstick for the result shown
            // later.
            var (isWon, end) = (Voyage.LastBattle!.Won, TimeUtils.UtcTimeMs(Voyage.LastBattle.EndTime));
            game.RunUntil(() => game.Service<ITimeProvider>().GetTime() >= end.AddSeconds(-secondsLeft), step: 1 / 30f);
            // Kind 2 replaces a single mate, and LastBattle is left alone, so the same fight goes
            // on.
            ChangeCrew(2);
            // Read is left out here, so the news stays unread until the boss fight is over.
            game.RunUntil(() => !IsFightingBoss);
            game.RunUntil(() => Read() && IsFighting && !IsFightingBoss, seconds: 120, step: 1 / 30f);
            // Exactly one result, not shown before the end, and with treasure just when the server
            // had the battle as won.
            Assert.Equal((true, isWon), Assert.Single(results));
            results.Clear();
        }
    }

    [Fact]
    public void A_boss_who_falls_as_the_hero_comes_into_another_crew_is_told_of_before_the_level_that_was_gained()
    {
        game.ToSea().ClosePopups();
        var (shown, listener) = (new List<string>(), new MessageReceiver<Message.ScreenManager.PopupShown>());
        listener.OnMessage += popup => shown.Add(popup.Element.Name);
        game.Service<IMessageHub>().Subscribe(listener);
        game.RunUntil(() => game.Service<BattleService>().CurrentBattle is null, seconds: 60, step: 1 / 30f);
        new BattleScript(game).Plan(new PlannedBattle(BattleType.Boss) { CrewAttack = 400 });
        game.RunUntil(() => IsFightingBoss, seconds: 60, step: 1 / 30f);

        Voyage.LastBattle = null;
        ChangeCrew(0);
        var missing = game.Service<CharacterService>().GetRemainingExpNeededForLevelUp();
        // Exactly the experience still missing, so a level-up falls due while the news and the
        // boss result are pending too.
        game.Service<InventoryService>().AddItem(game.Service<Model>().Settings.ExperienceItem.ToInventoryItem(missing));
        game.RunUntil(() => Read() && shown.Contains(Popup.LevelUpPopup), seconds: 120, step: 1 / 30f);
        // Compares the whole list, so an extra popup fails the test as much as a wrong order does.
        Assert.Equal([Popup.TeamChangePopup, Popup.BossFightResultPopup, Popup.LevelUpPopup], shown);
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    private void MoveTo(int stage) => Voyage.TeamState.StageId = game.Service<Model>().GetStage(stage).Id;

    private void ChangeCrew(int kind) => told.Add(server.ChangeCrew(kind % 5));

    /// <summary>
    /// Expects the sea in front, all news read and a fight under way, each within its time limit,
    /// and then compares client and server.
    /// </summary>
    private void SailOn(string moment)
    {
        try
        {
            // At least as many, not exactly as many, so that news shown twice fails at the count
            // below and not as a timeout.
            game.RunUntil(() => Read() && read.Count >= told.Count && game.IsInFront(Page.BoatingScreen), seconds: 90, step: 1 / 30f);
            Assert.Equal(told.Count, read.Count);
            // The names end in a full stop, so "Mate 1." is not found by mistake in a text about
            // "Mate 12.".
            Assert.All(told, news => Assert.Contains(read, text => text.Contains(news)));
            game.RunUntil(() => Read() && IsFighting, seconds: 60, step: 1 / 30f);
        }
        catch (TimeoutException)
        {
            Assert.Fail($"""
                Stuck after {moment}, on {game.Service<ScreenManager>().GetTopmostItemName()}.
                Told {string.Join(", ", told)}; read {string.Join(", ", read)}.
                Boats {string.Join(", ", Boats)}
                {string.Join('\n', game.Problems.TakeLast(5))}
                """);
        }

        // The hero's own boat is taken out, since the server lists the mates alone.
        Assert.Equal(server.Mates.Order(), Boats.Where(id => id != game.Hero.Id));
        Assert.Equal(Voyage.TeamState.StageId, game.Service<MainStageService>().CurrentStage.Id);
        told.Clear();
        read.Clear();
    }

    /// <summary>Reads what is in front, and goes back to the sea.</summary>
    private bool Read()
    {
        // Acts on every 20th frame and returns true in all cases, so it can stand before any
        // condition without changing its outcome.
        if (Clock.Frame % 20 > 0 || game.IsInFront(Page.BoatingScreen))
            return true;

        isResultSeen |= game.IsInFront(Popup.BossFightResultPopup);
        if (!game.IsInFront(Popup.TeamChangePopup))
        {
            // Back is pressed only once the boating screen exists, active or not; before that the
            // way to the sea is left undisturbed.
            if (Scenes.Find<BoatingScreen>(includeInactive: true) is not null)
                game.PressBack();
            return true;
        }

        var popup = Scenes.Find<TeamChangePopup>()!;
        // While the button is not ready nothing is noted, and a later call tries again, so a popup
        // is not counted before it can be closed.
        if (popup.ConfirmButton.Interactable)
        {
            read.Add((popup.TeamUpdateContent.Active ? popup.TeamUpdateMessage : popup.JoinedTeamMessage).Text);
            game.Tap("Ahoy!");
        }

        return true;
    }
}
