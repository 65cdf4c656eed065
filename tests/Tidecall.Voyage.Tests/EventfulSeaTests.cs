/*
 * Sends seeded players through days at sea while crews, gifts, bosses, late or early battles,
 * sleep and absences come between. Each test alternates such an event with Sail, which keeps the
 * game running, reads cards at the player's pace and returns to the boating screen. A SeaWatch
 * observes the game throughout, and its AssertNoFaults gives the verdict at the end of a day or of
 * each morning. The random choices come from seeds, so a failing day can be played again by its
 * number. WilfulServer is the crew server with battles that are decided early or answered late.
 */
using Google.Protobuf;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Voyage.Tests;

/// <summary>
/// At sea one thing happens at a time, whatever the day brings: other crews, gifts, portals, bosses, and a player who reads, looks at other
/// pages, goes away and comes back at any moment.
/// </summary>
public sealed class EventfulSeaTests
{
    /// <summary>
    /// The length of a step and of a day, both in seconds of game time: 8 minutes at 15 steps a
    /// second.
    /// </summary>
    private const float Dt = 1 / 15f, Day = 8 * 60;

    // How long the player of each seed reads a card.
    private static readonly float[] SecondsForCard = [2, 6, 12, 20];

    private static MockVoyage Voyage => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.Voyage;

    /// <summary>One player's day, or with SEEDS=101-120 the days of twenty others.</summary>
    public static TheoryData<int> Seeds(int usual)
    {
        // "101-120" becomes 101 and 120, which gives 20 seeds; a single "7" is first and last at
        // once and gives one.
        var range = (Environment.GetEnvironmentVariable("SEEDS") ?? $"{usual}").Split('-').Select(int.Parse).ToArray();
        return [.. Enumerable.Range(range[0], range[^1] - range[0] + 1)];
    }

    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void While_the_server_changes_the_crew_and_sends_gifts(int seed)
    {
        // The seed also sets the pace of reading: seed 1 takes 6 seconds for a card, seed 3 takes
        // 20.
        var (random, reading) = (new Random(seed), SecondsForCard[seed % 4]);
        using var game = new TestGame();
        using var server = new CrewServer(game);
        // Stage 8, 14 or 20, depending on the seed.
        game.ToSea().ClosePopups().JumpToStage(8 + seed % 3 * 6);
        var watch = new SeaWatch(game);
        // Sail stands in the loop's last part, so it follows each event; the final one may run
        // past the end of the day.
        for (var end = Clock.Time + Day; Clock.Time < end; Sail(game, watch, random.Next(20, 80), reading, random.Next(3) > 0))
            Happen(random, game, server, watch, reading);
        // Two quiet minutes without new events or boss calls, so that what is still pending can
        // come to its end before the verdict.
        Sail(game, watch, 120, reading, callsBosses: false);
        // A day without fights would have no faults either, and must not pass.
        Assert.True(watch.Fights > 0);
        watch.AssertNoFaults();
    }

    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void With_a_server_that_sends_each_battle_before_the_last_has_ended(int seed)
    {
        using var game = new TestGame();
        // The lead is 0.5, 2 or 3.5 seconds; seed 1 gives 2.
        using var server = new WilfulServer(game) { Lead = 0.5 + seed % 3 * 1.5 };
        SailWith(game, seed, isEarly: true);
    }

    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void With_a_server_that_takes_its_time(int seed)
    {
        using var game = new TestGame();
        using var server = new WilfulServer(game) { LongestDelay = 40 };
        SailWith(game, seed, isEarly: false);
    }

    /// <summary>Of two heroes, who are left at any moment and find each their own voyage again.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void After_each_absence(int seed)
    {
        var (random, reading) = (new Random(seed), SecondsForCard[seed % 4]);
        // Shared by the five games of the test, so that each morning finds what the one before has
        // left.
        var folder = Directory.CreateTempSubdirectory();
        var time = new DateTime(2031, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        SeaWatch? watch = null;
        for (var morning = 0; morning < 5; morning++)
        {
            using var game = new TestGame(folder.FullName, time);
            game.Start().ToTitle();
            if (morning == 0)
            {
                game.GiveHero("Marlow", ClassType.Dps1, Gender.Male);
                game.GiveHero("Odelia", ClassType.Tank1, Gender.Female);
            }

            // Takes over from the watch of the morning before, as each morning has a new game.
            watch = new SeaWatch(game, watch);
            // The product is 0 at least one time in three, so some mornings begin without any
            // delay, and others after up to 98 seconds.
            Linger(game, watch, random.Next(3) * random.Next(50));
            game.ToSelection();
            Linger(game, watch, random.Next(2) * random.Next(50));
            game.SelectHero(random.Next(3) == 0 ? "Odelia" : "Marlow");
            if (morning == 0)
                game.ClosePopups().JumpToStage(9);
            Sail(game, watch, random.Next(60, 150), reading, callsBosses: random.Next(3) > 0);
            // Half the time the player leaves with a boss just asked for.
            if (random.Next(2) == 0)
                game.Service<BattleService>().RequestFightBoss();
            // The next game starts this much later: either less than a minute, or anything up to
            // about eleven hours.
            time = Clock.UtcNow.AddSeconds(random.Next(2) == 0 ? random.Next(5, 60) : random.Next(100, 40_000));
            watch.AssertNoFaults();
        }

        folder.Delete(recursive: true);
    }

    /// <summary>Time passes without the game, and whoever comes back finds it as it was, or at its title.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 2)]
    public void While_the_computer_sleeps_now_and_then(int seed)
    {
        var (random, reading) = (new Random(seed), SecondsForCard[seed % 4]);
        using var game = new TestGame().Start().ToSea().ClosePopups().JumpToStage(9);
        var watch = new SeaWatch(game);
        for (var end = Clock.Time + Day; Clock.Time < end; Sail(game, watch, random.Next(5, 80), reading, random.Next(3) > 0))
        {
            // Two times in three a nap of 3 to 49 seconds, otherwise up to about five and a half
            // hours.
            var seconds = random.Next(3) > 0 ? random.Next(3, 50) : random.Next(50, 20_000);
            watch.Note($"sleeps for {seconds} s");
            game.Suspend(seconds);
            game.Run(1, Dt);
            // After a sleep the game may be back at its title, and the rest of the day needs a
            // hero at sea.
            if (!Purser.HasHeroAtSea)
                game.ToSea();
        }

        watch.AssertNoFaults();
    }

    /// <summary>Somebody new, who goes away again and again, also in the midst of a lesson.</summary>
    [Theory]
    [MemberData(nameof(Seeds), 1)]
    public void While_learning(int seed)
    {
        var random = new Random(seed);
        var folder = Directory.CreateTempSubdirectory();
        var time = new DateTime(2031, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        SeaWatch? watch = null;
        for (var morning = 0; morning < 5; morning++)
        {
            using var game = new TestGame(folder.FullName, time) { WithTutorials = true };
            watch = new SeaWatch(game.Start().ToTitle(), watch);
            // Steps of 1/25 to 1/60 of a second, so that the lessons meet different frame rates.
            game.ToSea().Run(8, 1f / random.Next(25, 61));
            var end = Clock.Time + random.Next(20, 300);
            new Newcomer(game).PlayUntil(() => Clock.Time > end);
            time = Clock.UtcNow.AddSeconds(random.Next(100, 40_000));
            watch.AssertNoFaults();
        }

        folder.Delete(recursive: true);
    }

    /// <summary>
    /// The day shared by both wilful servers: sailing, with a look at another page before about
    /// every second stretch.
    /// </summary>
    private static void SailWith(TestGame game, int seed, bool isEarly)
    {
        var (random, reading) = (new Random(seed), SecondsForCard[seed % 4]);
        game.ToSea().ClosePopups().JumpToStage(9);
        var watch = new SeaWatch(game) { IsServerEarly = isEarly };
        for (var end = Clock.Time + Day; Clock.Time < end; Sail(game, watch, random.Next(20, 80), reading, random.Next(3) > 0))
        {
            if (random.Next(2) == 0)
                LookAway(random.Next(2, 70), game);
        }

        Sail(game, watch, 120, reading, callsBosses: false);
        watch.AssertNoFaults();
    }

    /// <summary>
    /// Picks one event out of eleven numbers; those with two numbers come twice as often, and the
    /// last branch is reached by 10 alone.
    /// </summary>
    private static void Happen(Random random, TestGame game, CrewServer server, SeaWatch watch, float reading)
    {
        var battles = game.Service<BattleService>();
        switch (random.Next(11))
        {
            case 0:
                watch.Note("looks at another page");
                LookAway(random.Next(2, 70), game);
                break;
            case 1 or 2:
                watch.Note("calls a boss and looks away");
                battles.RequestFightBoss();
                // Up to 15 seconds before looking away, so the player may leave before the boss
                // comes or in the middle of the fight.
                game.Run(random.NextSingle() * 15, Dt);
                LookAway(random.NextSingle() * 45, game);
                break;
            case 3:
                watch.Note("looks away from the last boss of a sea");
                MoveTo(random.Next(2) == 0 ? 10 : 20, game, server);
                // Gives the client a minute to follow the server to that stage before its boss is
                // called.
                Sail(game, watch, 60, reading, callsBosses: false);
                BeatLastBossUnseen(game);
                LookAway(random.NextSingle() * 30, game);
                break;
            case 4 or 5:
                var goesOn = random.Next(2) > 0;
                // Decided before ChangeCrew, which delivers its news at once; a battle that is to
                // be given up must be gone from the server by then.
                Voyage.LastBattle = goesOn ? Voyage.LastBattle : null;
                watch.Note($"a new crew, and a battle {(goesOn ? "goes on" : "is given up")}");
                server.ChangeCrew(random.Next(CrewServer.KindsOfChange));
                break;
            case 6:
                watch.Note("a new crew in any sea");
                MoveTo(random.Next(1, 30), game, server);
                break;
            case 7:
                watch.Note("a rush");
                // Not awaited, since the rush needs the game to run on, which happens in the steps
                // that follow.
                game.Service<QuickBattleService>()
                    .RequestQuickBattle(autoChallengeBosses: random.Next(2) == 0, skipAnimation: false, autoCleanInventory: false).Forget();
                if (random.Next(3) == 0)
                    LookAway(random.NextSingle() * 30, game);
                break;
            case 8 or 9:
                watch.Note("a new mate, behind another page, when a boss has come");
                battles.RequestFightBoss();
                // Waits up to 60 rounds of one second for the boss, and goes on even if none has
                // come.
                for (var tries = 0; tries < 60 && battles.CurrentBattle is not { IsBossBattle: true }; tries++)
                    Sail(game, watch, 1, reading, callsBosses: false);
                game.Service<ScreenManager>().EnqueueGoToState(Page.InventoryPage, transition: TransitionType.Default);
                game.Run(random.Next(2, 8), Dt);
                // Kinds 2 to 4 change one mate; 0 and 1, which bring a whole new crew, are left
                // out.
                server.ChangeCrew(random.Next(2, CrewServer.KindsOfChange));
                break;
            default:
                watch.Note("gifts");
                for (var left = random.Next(1, 4); left > 0; left--)
                    Give(game, server);
                break;
        }
    }

    private static void MoveTo(int stage, TestGame game, CrewServer server)
    {
        (Voyage.TeamState.StageId, Voyage.LastBattle) = (game.Service<Model>().GetStage(stage).Id, null);
        // Sent after stage and battle are set, so that a client asking again upon the news gets
        // the new state.
        server.ChangeCrew(0);
    }

    private static void BeatLastBossUnseen(TestGame game)
    {
        var (stages, battles) = (game.Service<MainStageService>(), game.Service<BattleService>());
        var sea = stages.CurrentRegion;
        battles.RequestFightBoss();
        // Beating the last boss shows in a change of region. Each try gives the fight 30 seconds
        // behind the inventory and then asks for the boss again; after ten tries it gives up.
        for (var tries = 0; tries < 10 && stages.CurrentRegion == sea; tries++)
        {
            game.Service<ScreenManager>().EnqueueGoToState(Page.InventoryPage, transition: TransitionType.Default);
            game.Run(30, Dt);
            battles.RequestFightBoss();
        }
    }

    private static void Linger(TestGame game, SeaWatch watch, float seconds)
    {
        watch.Note($"lingers on {game.Service<ScreenManager>().GetTopmostItemName()} for {seconds} s");
        game.Run(seconds, Dt);
    }

    private static void LookAway(float seconds, TestGame game)
    {
        game.Service<ScreenManager>().EnqueueGoToState(Page.InventoryPage, transition: TransitionType.Default);
        game.Run(seconds, Dt);
        // The way back is merely queued here; it takes place in the steps the caller runs next.
        game.Service<ScreenManager>().EnqueueGoToState(Page.BoatingScreen, transition: TransitionType.Default);
    }

    private static void Give(TestGame game, CrewServer server)
    {
        var inventory = Env.MockServerDi!.Resolve<MockInventoryHandler>();
        var coins = game.Service<Model>().Settings.SoftCurrencyItem;
        // Made by the server's own inventory and then pushed like other news, so the client learns
        // of the gift from the message.
        var gift = inventory.GenerateReward(RewardSource.QorvGift, [new StackableInventoryItem(coins.Id, 100)]);
        server.Tell(inventory.HandleRewardResponse(gift, usingBuffer: true));
    }

    /// <summary>Reads each card and page for so long, and comes back to the sea.</summary>
    private static void Sail(TestGame game, SeaWatch watch, float seconds, float reading, bool callsBosses)
    {
        var lastCall = Clock.Time;
        // The step is the loop's last part, so the game moves on after each continue as well.
        for (var end = Clock.Time + seconds; Clock.Time < end; game.Step(Dt))
        {
            // Does nothing away from the sea, or in the first half second after something new has
            // come to the front.
            if (Env.Di.TryResolve<MainBattleManager>() is null || Clock.Time < watch.FrontSince + 0.5f)
                continue;

            var battles = game.Service<BattleService>();
            if (game.IsInFront(Page.BoatingScreen))
            {
                // A boss that is scheduled or already fighting is not called again, and calls lie
                // at least ten seconds apart.
                var isBossNear = battles.ScheduledBossFight || battles.CurrentBattle is { IsBossBattle: true };
                if (!callsBosses || isBossNear || Clock.Time < lastCall + 10)
                    continue;
                lastCall = Clock.Time;
                battles.RequestFightBoss();
            }
            else if (Clock.Time > watch.FrontSince + reading)
            {
                // A page is left for the sea and a popup closed with the back key, except for crew
                // news, which takes its own button; while that is not ready, the loop comes round
                // again after 0.3 seconds.
                if (!game.Service<ScreenManager>().IsAnyPopupVisible())
                    game.Service<ScreenManager>().EnqueueGoToState(Page.BoatingScreen, transition: TransitionType.Default);
                else if (!game.IsInFront(Popup.TeamChangePopup))
                    game.PressBack();
                else if (Scenes.Find<TeamChangePopup>() is { ConfirmButton.Interactable: true })
                    game.Tap("Ahoy!");
                game.Run(0.3f, Dt);
            }
        }
    }

    /// <summary>
    /// Lead and LongestDelay each switch on one habit, and at 0 that habit is off. Both concern
    /// requests for the current battle; others pass to the base unchanged.
    /// </summary>
    private sealed class WilfulServer(TestGame game) : CrewServer(game)
    {
        /// <summary>
        /// Has a fixed seed of its own, so the delays do not draw on the random numbers of the
        /// player's day.
        /// </summary>
        private readonly Random random = new(1);
        private readonly List<(float At, IMessage Request, IMessage Reply)> late = [];

        /// <summary>How many seconds before the end of each battle the next one is decided.</summary>
        public double Lead { get; init; }

        /// <summary>Of an answer, in seconds.</summary>
        public int LongestDelay { get; init; }

        protected override void AwaitCalm()
        {
            // Copied to a list first, because the loop removes from late. The replies go out
            // before the base waits for calm, so it waits for their effects too.
            foreach (var answer in late.Where(answer => Clock.Time > answer.At).ToList())
            {
                late.Remove(answer);
                Server.ReplyTo(answer.Request, answer.Reply);
            }

            base.AwaitCalm();
        }

        protected override void Handle(IMessage request)
        {
            if (request is GetCurrentBattleRequest && LongestDelay > 0 && random.Next(2) == 0)
                late.Add((Clock.Time + random.Next(LongestDelay), request, CarryOut(request)));
            else
                base.Handle(request);
        }

        protected override IMessage CarryOut(IMessage request)
        {
            if (request is not GetCurrentBattleRequest || Lead == 0)
                return base.CarryOut(request);
            // Forgets the battle once no more than Lead seconds are left, so that the base decides
            // the next one. With a lead of 2 and an end at 100,000 ms, that is from 98,000 ms on.
            if (Voyage.LastBattle is { } last && TimeUtils.FromUtcTimeMs(Clock.UtcNow) >= last.EndTime - Lead * 1000)
                Voyage.LastBattle = null;
            // Changed on a copy, so that the message the base returned stays as it was.
            var reply = ((GetCurrentBattleReply)base.CarryOut(request)).Clone();
            // Has the client ask shortly after that point: a lead of 2 gives 1.5 seconds before
            // the end. For a lead of 0.5 the difference would be 0, so the floor of 0.1 keeps the
            // request just before the end.
            reply.NextBattleRequestTime = reply.EndTime - (long)(Math.Max(0.1, Lead - 0.5) * 1000);
            return reply;
        }
    }
}
