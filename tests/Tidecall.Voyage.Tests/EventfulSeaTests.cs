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
    private const float Dt = 1 / 30f;

    // How long the player of each seed reads a card.
    private static readonly float[] SecondsForCard = [2, 6, 12, 20];

    private static MockVoyage Voyage => Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.Voyage;

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void While_the_server_changes_the_crew_and_sends_gifts(int seed)
    {
        var (random, reading) = (new Random(seed), SecondsForCard[seed % 4]);
        using var game = new TestGame();
        using var server = new CrewServer(game);
        game.ToSea().ClosePopups().JumpToStage(8 + seed % 3 * 6);
        var watch = new SeaWatch(game);
        for (var end = Clock.Time + 15 * 60; Clock.Time < end; Sail(game, watch, random.Next(20, 80), reading, random.Next(3) > 0))
            Happen(random, game, server, watch, reading);
        Sail(game, watch, 120, reading, callsBosses: false);
        Assert.True(watch.Fights > 5);
        watch.AssertNoFaults();
    }

    [Fact]
    public void After_each_absence()
    {
        var (random, reading) = (new Random(1), SecondsForCard[1]);
        var folder = Directory.CreateTempSubdirectory();
        var time = new DateTime(2031, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        for (var morning = 0; morning < 6; morning++)
        {
            using var game = new TestGame(folder.FullName, time);
            game.Start().ToTitle();
            var watch = new SeaWatch(game);
            game.ToSea();
            Sail(game, watch, random.Next(60, 150), reading, callsBosses: random.Next(2) == 0);
            if (random.Next(2) == 0)
                game.Service<BattleService>().RequestFightBoss();
            time = Clock.UtcNow.AddSeconds(random.Next(2) == 0 ? random.Next(5, 60) : random.Next(100, 40_000));
            Assert.True(watch.Fights > 0);
            watch.AssertNoFaults();
        }

        folder.Delete(recursive: true);
    }

    private static void Happen(Random random, TestGame game, CrewServer server, SeaWatch watch, float reading)
    {
        var battles = game.Service<BattleService>();
        switch (random.Next(9))
        {
            case 0:
                watch.Note("looks at another page");
                LookAway(random.Next(2, 70), game);
                break;
            case 1 or 2:
                watch.Note("calls a boss and looks away");
                battles.RequestFightBoss();
                game.Run(random.NextSingle() * 15, Dt);
                LookAway(random.NextSingle() * 45, game);
                break;
            case 3:
                watch.Note("looks away from the last boss of a sea");
                MoveTo(random.Next(2) == 0 ? 10 : 20, game, server);
                Sail(game, watch, 60, reading, callsBosses: false);
                BeatLastBossUnseen(game);
                LookAway(random.NextSingle() * 30, game);
                break;
            case 4 or 5:
                var goesOn = random.Next(2) > 0;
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
                game.Service<QuickBattleService>()
                    .RequestQuickBattle(autoChallengeBosses: random.Next(2) == 0, skipAnimation: false, autoCleanInventory: false).Forget();
                if (random.Next(3) == 0)
                    LookAway(random.NextSingle() * 30, game);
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
        server.ChangeCrew(0);
    }

    private static void BeatLastBossUnseen(TestGame game)
    {
        var (stages, battles) = (game.Service<MainStageService>(), game.Service<BattleService>());
        var sea = stages.CurrentRegion;
        battles.RequestFightBoss();
        for (var tries = 0; tries < 10 && stages.CurrentRegion == sea; tries++)
        {
            game.Service<ScreenManager>().EnqueueGoToState(Page.InventoryPage, transition: TransitionType.Default);
            game.Run(30, Dt);
            battles.RequestFightBoss();
        }
    }

    private static void LookAway(float seconds, TestGame game)
    {
        game.Service<ScreenManager>().EnqueueGoToState(Page.InventoryPage, transition: TransitionType.Default);
        game.Run(seconds, Dt);
        game.Service<ScreenManager>().EnqueueGoToState(Page.BoatingScreen, transition: TransitionType.Default);
    }

    private static void Give(TestGame game, CrewServer server)
    {
        var inventory = Env.MockServerDi!.Resolve<MockInventoryHandler>();
        var coins = game.Service<Model>().Settings.SoftCurrencyItem;
        var gift = inventory.GenerateReward(RewardSource.QorvGift, [new StackableInventoryItem(coins.Id, 100)]);
        server.Server.Push(inventory.HandleRewardResponse(gift, usingBuffer: true));
    }

    /// <summary>Reads each card for so long, and comes back to the sea.</summary>
    private static void Sail(TestGame game, SeaWatch watch, float seconds, float reading, bool callsBosses)
    {
        var lastCall = Clock.Time;
        for (var end = Clock.Time + seconds; Clock.Time < end; game.Step(Dt))
        {
            if (Env.Di.TryResolve<MainBattleManager>() is null || Clock.Time < watch.FrontSince + 0.5f)
                continue;

            var battles = game.Service<BattleService>();
            if (game.IsInFront(Page.BoatingScreen))
            {
                var isBossNear = battles.ScheduledBossFight || battles.CurrentBattle is { IsBossBattle: true };
                if (!callsBosses || isBossNear || Clock.Time < lastCall + 10)
                    continue;
                lastCall = Clock.Time;
                battles.RequestFightBoss();
            }
            else if (Clock.Time > watch.FrontSince + reading && game.Service<ScreenManager>().IsAnyPopupVisible())
            {
                if (!game.IsInFront(Popup.TeamChangePopup))
                    game.PressBack();
                else if (Scenes.Find<TeamChangePopup>() is { ConfirmButton.Interactable: true })
                    game.Tap("Ahoy!");
                game.Run(0.3f, Dt);
            }
        }
    }
}
