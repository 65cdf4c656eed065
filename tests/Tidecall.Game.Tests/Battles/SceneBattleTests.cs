/*
 * Lets planned battles run in the game's scene against the mock server and checks that schedule,
 * display, simulation and payment agree. A test builds a SeaRig, plans a battle with PlanFirst or
 * Script.Plan, moves time to a second relative to the battle's start (negative means before it)
 * and finally waits with UntilEnd for the ending. The rig gathers started battles, endings and
 * trouble, which the tests read afterwards. Where the connection itself matters the rig is built
 * over a socket, whose server can be cut, held back or made to refuse.
 */
using Tidecall.Battle;
using Tidecall.Game.Audio;
using Tidecall.Game.BattleActions;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Game.World;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Game.Battles.DamageTextPoolSettings;
using State = Tidecall.Game.Battles.NormalBattleController.State;

namespace Tidecall.Game.Tests.Battles;

public sealed class SceneBattleTests
{
    /// <summary>
    /// Starting points for most plans. The tests vary them using a with expression, which makes a
    /// copy, so the shared instances keep their values.
    /// </summary>
    private static readonly PlannedBattle Mobs = new() { Stage = 4 }, Boss = new(BattleType.Boss) { Stage = 4 };

    [Fact]
    public void OverARealConnectionEveryKindOfFightAgreesWithTheServerAndAWrongHashIsReported()
    {
        using var sea = new SeaRig(overSocket: true);
        var battle = sea.PlanFirst(Mobs);
        var coins = sea.Coins;

        sea.UntilSecond(battle, 3);
        sea.Game.Log.Clear(); // The mock server's own first battle has no hash.
        // The connection is cut in the third second of the fight. The ping has to survive this,
        // and the second handshake shows that the client has connected again.
        sea.Socket!.Server.Cut();
        var ping = sea.Game.Service<SessionHandler>().Ping();
        // A socket answers in real time, so stepping the game's clock alone could run past the
        // reply.
        sea.Game.RunInRealTimeUntil(() => sea.Socket.Server.Handshakes.Count == 2 && ping.IsCompleted);
        List<SeaRig.Ending> endings = [sea.UntilEnd(battle)];
        PlannedBattle[] others =
            [new(BattleType.BossAuto), new(BattleType.Boss) { HasIntro = true, Lead = 12 }, new() { CrewHealth = 30, CrewAttack = 2 }];
        // Each plan is made and fought to its end before the next one is made, so the endings
        // stand in the order of the plans.
        endings.AddRange(others.Select(plan => sea.UntilEnd(sea.Script.Plan(plan))));

        // The last crew has 30 health and 2 attack and is meant to lose.
        Assert.Equal([true, true, true, false], endings.Select(ending => ending.Battle.IsWon));
        Assert.All(endings, ending => Assert.Equal((true, ending.Battle.TelemetryHash), (ending.Agrees, ending.Hash)));
        // Three victories are paid. Two of them were against bosses, which takes the player from
        // stage 4 to 6.
        Assert.Equal((coins + 3 * BattleScript.Coins, 6), (sea.Coins, sea.Stage));
        Assert.Empty(sea.Trouble);

        // The reporter is reached through a static property and may already hold reports, so only
        // the increase is checked.
        var reports = Mismatches().Count();
        // The reply's hash is raised by one, so the client's correct result no longer matches it.
        // The battle must still come to an end.
        sea.UntilEnd(sea.Script.Plan(new() { CrewAttack = 200, Tamper = reply => reply.TelemetryHash++ }));
        Assert.Single(sea.Game.Problems, line => $"{line}".Contains("Telemetry hash mismatch."));
        Assert.Equal(("Telemetry hash mismatch.", reports + 1), (Mismatches().Last().Text, Mismatches().Count()));

        // With the full telemetry at hand the report can name the first entry that differs, which
        // is entry 0 here since the server's data is just "a".
        sea.UntilEnd(sea.Script.Plan(new() { Tamper = reply => (reply.TelemetryHash, reply.TelemetryFullData) = (1, "a") }));
        Assert.StartsWith("Telemetry first mismatch at 0 entry in the telemetry.\n Server telemetry: a\n", Mismatches().Last().Text);

        static IEnumerable<CrashReport> Mismatches() => CrashReporter.Current.Reports.Where(report => report.Text.StartsWith("Telemetry"));
    }

    [Fact]
    public void ARefusedChallengeGivesTheBossButtonBackAtOnce()
    {
        using var sea = new SeaRig(overSocket: true);
        var (battles, button) = (sea.Game.Service<BattleService>(), sea.Game.Hud.BossButton);
        sea.Game.Service<MechanicsAvailabilityService>().ChallengeBoss.SetValue(true, priority: 1000);
        // Without an answer from the server, the button's state between request and reply can be
        // looked at for as long as needed.
        sea.Socket!.Server.Hold<ChallengeBossRequest>();
        sea.Game.Tap(button);
        sea.Game.RunInRealTimeUntil(() => sea.Socket.Server.Received<ChallengeBossRequest>().Count == 1);
        Assert.False(button.Button.Interactable);

        sea.Socket.Server.Reply<ChallengeBossRequest>(new ServerError());
        sea.Game.RunInRealTimeUntil(() => !battles.ScheduledBossFight);
        // The button must be usable in the same frame in which the challenge is dropped.
        Assert.True(button.Button.Interactable && button.StateIdle.Active);
    }

    [Fact]
    public void AMobBattleKeepsItsSchedule()
    {
        using var sea = new SeaRig();
        var battle = sea.PlanFirst(Mobs with { Lead = 10 });
        var spot = sea.Controller.FishingSpot.Object;

        // The battle's data has arrived by now, but its spot must not be visible yet.
        sea.UntilSecond(battle, -5.2);
        Assert.Equal((State.BattleDataAvailable, false), (sea.Controller.CurrentState, spot.Active));

        // As when a quick battle has just ended.
        var speeds = new List<float>();
        sea.World.ChangeSpeedInstantly(sea.World.QuickBattleSpeed);
        // The handler is added after the instant change, so that jump isn't among the recorded
        // speeds and only the slowing down is judged.
        sea.World.OnSpeedChanged += speeds.Add;
        sea.World.ChangeSpeedInTime(sea.World.NormalSpeed, 1.5f);
        sea.UntilSecond(battle, -4);
        // Each speed is paired with the next and the largest drop is taken: 9, 8.4, 8.1 would give
        // 0.6. A drop above 1 would be a visible jerk.
        Assert.InRange(speeds.Zip(speeds.Skip(1), (before, after) => before - after).Max(), 0, 1);
        Assert.Equal(State.BattleSetup, sea.Controller.CurrentState);
        // Four seconds before the start the spot lies four seconds of normal sailing ahead, plus
        // 5. A normal speed of 6 would put it at 29.
        Assert.Equal(5 + 4 * sea.World.NormalSpeed, spot.Position.Z, tolerance: 1);
        sea.UntilSecond(battle, -2.9);
        Assert.Equal(Player.State.Fighting, sea.World.Player.CurrentState);

        sea.UntilSecond(battle, 5);
        Assert.Equal(0, sea.World.CurrentSpeed);
        Assert.Equal(0, spot.Position.Z, tolerance: 0.5);
        Assert.Contains(Scenes.FindAll<HealthBarWidget>(), bar => bar.CanvasGroup.Alpha == 1);

        // An effect must have been seen first, or finding none after the outcome would prove
        // nothing.
        sea.Until(() => Scenes.FindAll<FightLongEffect>().Count > 0);
        sea.Until(() => sea.Simulation.Outcome is not null);
        Assert.Empty(Scenes.FindAll<FightLongEffect>());

        sea.UntilEnd(battle);
        // The boats need about a second after the ending before they sail as usual again.
        sea.Game.Run(1.1f);
        AssertSailing(sea);
        Assert.Contains(sea.Texts, text => text is { Style: CombatTextStyle.Skill, Value: "Sea Needle" });
        Assert.Contains(sea.Texts, text => text is { Style: CombatTextStyle.PlayerDamage, Value: > 0 });
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void ABossIsAnnouncedAndIntroducedOnlyIfThereIsTimeForIt()
    {
        using var sea = new SeaRig();
        var layer = Scenes.Find<BattleLayer>()!;
        // An enemy can be in the scene with its renderer switched off, so being listed in the spot
        // doesn't mean being seen.
        bool IsSeen(EnemyController enemy) => enemy.Object.GetBelow<FigureRenderer>()!.Enabled;

        // Twelve seconds are enough for the announcement and the introduction after it.
        var battle = sea.PlanFirst(Boss with { Stage = 9, HasIntro = true, Lead = 12 });
        sea.UntilSecond(battle, -9);
        Assert.True(layer.BossAppearNotification.Object.Active);
        sea.UntilSecond(battle, -4.5);
        Assert.Equal((false, true), (layer.BossAppearNotification.Object.Active, layer.BossIntroTitle.Object.Active));
        Assert.Equal(("Madam Beacon", 0), (layer.BossIntroTitle.BossNameLabel.Text, layer.BossIntroTitle.Hud.Alpha));
        Assert.Matches(@"^Stage 9, level \d+$", layer.BossIntroTitle.StageLabel.Text);
        // During the introduction the boss is seen alone and the title's HUD is hidden. By 1.5
        // seconds before the start his companions and the HUD are there too.
        Assert.All(sea.Controller.BossFishingSpot.Enemies.Values, enemy => Assert.Equal(enemy.IsBoss, IsSeen(enemy)));
        sea.UntilSecond(battle, -1.5);
        Assert.All(sea.Controller.BossFishingSpot.Enemies.Values, enemy => Assert.True(IsSeen(enemy)));
        Assert.Equal(1, layer.BossIntroTitle.Hud.Alpha);
        sea.UntilEnd(battle);

        // With a lead of 7.5 seconds the notification is still up at the moment when the longer
        // lead already showed the title, and the setup has not begun.
        battle = sea.Script.Plan(Boss with { Stage = 3, HasIntro = true, Lead = 7.5 });
        sea.UntilSecond(battle, -4.5);
        Assert.Equal((true, State.BattleDataAvailable), (layer.BossAppearNotification.Object.Active, sea.Controller.CurrentState));
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void SailorsComeUpAgainOnlyWhenTheVictorsHaveDived()
    {
        using var sea = new SeaRig();
        sea.PlanFirst(Mobs with { CrewHealth = 30, CrewAttack = 2 });
        bool IsOverboard() => sea.World.Player.BoatPlayer.Animator!.GetCurrentState().IsName("Afloat");

        // Both conditions are awaited together, so the next wait can't pass before the sailor has
        // fallen into the water.
        sea.Until(() => sea.Simulation.Outcome == BattleOutcome.PlayerLoss && IsOverboard());
        sea.Until(() => !IsOverboard());
        // This is checked in the first frame in which he is no longer afloat, so the enemies must
        // have vanished by then.
        Assert.All(sea.Controller.FishingSpot.Enemies.Values, enemy => Assert.False(enemy.Object.GetBelow<FigureRenderer>()!.Enabled));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheCountdownToABossFrenzyEndsWithTheBoss(bool onAnotherPage)
    {
        using var sea = new SeaRig();
        var countdown = Scenes.Find<BattleLayer>()!.FrenzyPopupTimerWidget;
        // An attack of 100 brings the boss down while the countdown to his frenzy is still
        // running.
        sea.PlanFirst(Boss with { Stage = 9, CrewAttack = 100 });
        sea.Until(() => countdown.Enabled);

        if (onAnotherPage)
            GoTo(sea, SMItem.SMScreen.SettingsPage);
        sea.Until(() => sea.Simulation.Outcome == BattleOutcome.PlayerWin);
        // Guards the set-up: the victory must come early enough to interrupt the countdown,
        // otherwise the test would say nothing about it.
        Assert.InRange(sea.Simulation.Duration, 3, 6.9);
        // The countdown must be off on the boating screen, whether the player watched the victory
        // or was on the settings page when it happened.
        GoTo(sea, SMItem.SMScreen.BoatingScreen);
        Assert.False(countdown.Enabled);
    }

    [Fact]
    public void TheFrenzyOfAShortBossIsShownBelowHisBarAndItsStatuses()
    {
        using var sea = new SeaRig();
        var countdown = Scenes.Find<BattleLayer>()!.FrenzyPopupTimerWidget;
        sea.PlanFirst(Boss with { Stage = 1 });
        sea.Until(() => countdown.Enabled);
        sea.Game.Frames(2);
        // Only the boss's bar has a caption, which tells it from those of the other fighters.
        var bar = Scenes.FindAll<HealthBarWidget>().Single(bar => bar.Caption is not null);
        // Y grows upwards, so the countdown's top edge has to lie under the bottom edge of the
        // statuses.
        Assert.True(countdown.UiRect.WorldRect.Max.Y < ((UiRect)bar.StatusContainer).WorldRect.Min.Y);
    }

    [Fact]
    public void WhoComesBackFromAnotherPageFindsABossFrenzyAsItIsNow()
    {
        using var sea = new SeaRig();
        var layer = Scenes.Find<BattleLayer>()!;
        var battle = sea.PlanFirst(Boss with { Stage = 9 });
        sea.UntilSecond(battle, 3.5);
        LookAway();
        Assert.Equal((1, 0), (layer.FrenzyPopupTimerWidget.CanvasGroup.Alpha, layer.FrenzyPopupWidget.CanvasGroup.Alpha));
        // LookAway itself takes at least 0.6 seconds because GoTo waits after each page, so the
        // number left is given as a range.
        Assert.InRange(int.Parse(layer.FrenzyPopupTimerWidget.Text.Text), 1, 2);

        // By now the frenzy has begun, so on return the countdown must be hidden and the frenzy's
        // own popup shown.
        sea.UntilSecond(battle, 7.5);
        LookAway();
        Assert.Equal((0, 1), (layer.FrenzyPopupTimerWidget.CanvasGroup.Alpha, layer.FrenzyPopupWidget.CanvasGroup.Alpha));
        Assert.Empty(sea.Trouble);

        // Leaves the boating screen and comes back, so the layer has to rebuild its display from
        // the battle's present state.
        void LookAway()
        {
            GoTo(sea, SMItem.SMScreen.SettingsPage);
            GoTo(sea, SMItem.SMScreen.BoatingScreen);
        }
    }

    [Fact]
    public void ABossBarNamesItsBossAndCountsItsHealthDown()
    {
        using var sea = new SeaRig();
        var battle = sea.PlanFirst(Boss with { Stage = 9 });
        sea.UntilSecond(battle, 0.2);
        var caption = Scenes.Find<HealthBarCaption>()!;
        // Splits a text such as "950 / 1000" into the health left and the full health.
        int[] Figures() => [.. caption.ValueText.Text.Split(" / ").Select(int.Parse)];
        var full = Figures()[1];
        // After 0.2 seconds no blow has landed yet, so both figures are still equal.
        Assert.Equal(("Madam Beacon", full), (caption.NameText.Text, Figures()[0]));
        Assert.NotNull(caption.Portrait.Sprite);
        // The list counts from zero, so stage 9 is at index 8.
        Assert.Equal($"{Content.Combat.Stages.All[8].MonsterLevel}", caption.LevelText.Text);

        sea.Game.RunUntil(() => Figures()[0] < full);
        Assert.Equal(full, Figures()[1]);
        sea.UntilEnd(battle);
        Assert.Empty(sea.Trouble);
    }

    /// <summary>
    /// The numbers are the seconds until the start, the second at which the game is suspended and
    /// the length of the pause. A negative lead means that the battle has already begun. A pause of
    /// 10 from second -6 ends at second 4, in the fight; a pause of 1 from -2.5 ends at -1.5, still
    /// before it.
    /// </summary>
    [Theory]
    [InlineData("joined late", -4, 0, 0)]
    [InlineData("paused before the start, back in the fight", 9, -6, 10)]
    [InlineData("paused in the fight", 7, 2, 3)]
    [InlineData("paused while the boats line up", 7, -2.5, 1)]
    public void AnInterruptedFightCatchesUpAndEndsAsTheServerSays(string story, double lead, double pauseAt, double pause)
    {
        using var sea = new SeaRig();
        var battle = sea.PlanFirst(Mobs with { Lead = lead });
        var coins = sea.Coins;
        if (pause > 0)
        {
            sea.UntilSecond(battle, pauseAt);
            sea.Game.Suspend(pause);
        }

        sea.Until(() => sea.Started.Contains(battle.Id));
        sea.Game.Run(1.5f);
        // The simulation must be as old as the battle is by the server's time, so the missed
        // seconds were made up and not played from the start.
        Assert.Equal((sea.Now - TimeUtils.UtcTimeMs(battle.StartTime)).TotalSeconds, sea.Simulation.Duration, tolerance: 0.15);
        Assert.Equal(0, sea.Controller.DistanceToFishingSpot, tolerance: 0.5);
        // Whoever joins late must not see the lure that belongs to the approach.
        Assert.False(sea.Controller.FishingSpot.Object.Find("Lure")!.Active);

        var ending = sea.UntilEnd(battle);
        Assert.True(ending.Agrees, story);
        // Catching up may not change the result: the telemetry hash equals the server's and the
        // reward comes once.
        Assert.Equal((battle.TelemetryHash, coins + BattleScript.Coins), (ending.Hash, sea.Coins));
        Assert.Empty(sea.Trouble);
    }

    [Theory]
    [InlineData(-6, false)]
    [InlineData(-2, false)]
    [InlineData(3, false)]
    [InlineData(-2, true)]
    [InlineData(3, true)]
    public void ABossFightThatPassesDuringASleepOrAClockJumpIsPaidOnce(double at, bool isJump)
    {
        using var sea = new SeaRig();
        // The next request is put off by two minutes, so no further battle begins or pays before
        // the checks at second 100.
        var battle = sea.PlanFirst(Boss with { Lead = 9, Tamper = reply => reply.NextBattleRequestTime += 120_000 });
        var coins = sea.Coins;

        sea.UntilSecond(battle, at);
        if (isJump)
        {
            // The server's clock leaps 80 seconds ahead and the client asks for the time at once,
            // so the battle is suddenly over although the game never slept.
            Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.TimeShift += TimeSpan.FromSeconds(80);
            sea.Game.Service<TimeSyncService>().ForceRequestTimeSync();
        }
        else
        {
            sea.Game.Suspend(80);
        }

        // Even the latest case, second 3 plus 80, has passed by second 100.
        sea.UntilSecond(battle, 100);
        AssertSailing(sea);
        // One reward and one step from stage 4 to 5; a battle counted twice would show in either
        // number.
        Assert.Equal((coins + BattleScript.Coins, 5), (sea.Coins, sea.Stage));
        Assert.Empty(sea.Game.Service<RewardsService>().Rewards);
        Assert.Empty(sea.Trouble);
    }

    [Theory]
    [InlineData(5)]
    [InlineData(-5)]
    public void AServerWhoseClockIsSetDuringPlayHasTheNextFightWithinAMinute(int minutes)
    {
        using var sea = new SeaRig(overSocket: true);
        sea.Until(() => sea.Started.Count > 0);
        // Unlike in the test above, no time sync is forced, so the client has to notice the new
        // clock by itself.
        Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.TimeShift = TimeSpan.FromMinutes(minutes);

        sea.Until(() => sea.Started.Count > 1, seconds: 60);
    }

    [Fact]
    public void AServerThatRefusesEveryBattleDoesNotKeepACardAwayForEver()
    {
        using var sea = new SeaRig(overSocket: true);
        sea.Until(() => sea.Started.Count > 0);
        sea.Socket!.Server.Refuse<GetCurrentBattleRequest>(ServerError.Types.Code.Internal);
        // The refusal must have been registered before the level is gained, so the card arrives
        // while no battle can be had.
        sea.Until(() => sea.Game.Service<BattleService>().IsRefused);
        sea.GainLevel();
        sea.Game.AwaitFront(SMItem.SMPopup.LevelUpPopup, seconds: 100);
    }

    [Theory]
    [InlineData(4, "BossFightResultPopup LevelUpPopup PromoTriggerPopup ChoicePopup LevelUpPopup")]
    [InlineData(10, "BossFightResultPopup RegionUnlockedPopup LevelUpPopup PromoTriggerPopup ChoicePopup LevelUpPopup")]
    public void AfterAVictoryItsResultTheNewSeaLevelsAndThePelicanComeOneByOne(int stage, string expected)
    {
        using var sea = new SeaRig();
        var battle = sea.PlanFirst(Boss with { Stage = stage, CrewAttack = 400 });
        // The level is gained while the boss battle is the current one, so its card has to wait
        // until the result has been shown.
        sea.Until(() => sea.Game.Service<BattleService>().CurrentBattle is { IsBossBattle: true });
        sea.Game.Frames();
        var (shown, listener) = (new List<string>(), new MessageReceiver<Message.ScreenManager.PopupShown>());
        listener.OnMessage += popup =>
        {
            shown.Add(popup.Element.Name);
            // A second level is gained just as this popup appears, which accounts for the last
            // LevelUpPopup in the expected order.
            if (popup.Element is PromoTriggerPopup)
                sea.GainLevel();
        };
        sea.Game.Service<IMessageHub>().Subscribe(listener, priority: -1);
        sea.GainLevel();

        sea.UntilEnd(battle);
        // ChoicePopup is required as well, because the first LevelUpPopup is also the last entry
        // for a while.
        sea.Until(() => shown.Contains("ChoicePopup") && shown[^1] == "LevelUpPopup");

        Assert.Equal(expected, string.Join(' ', shown));
        // Keeps the listener reachable up to this point, so that it can't be collected while
        // popups are still being recorded.
        GC.KeepAlive(listener);
    }

    [Theory]
    [InlineData(29, "Stage: 30")]
    [InlineData(30, "")]
    public void AVictoryRaisesTheNumberOfTheNextStageIfThereIsOne(int stage, string expected)
    {
        using var sea = new SeaRig();
        // Stage 30 is the last one, so a victory there has no next number to raise.
        sea.Game.JumpToStage(stage);
        var (raised, battle) = ("", sea.Script.Plan(new PlannedBattle(BattleType.Boss) { CrewAttack = 400 }));
        sea.UntilSecond(battle, 0);
        // The text plays only for a short time, so it is read after each step and the last one
        // seen is kept.
        sea.Game.Stepped += () =>
            raised = sea.Game.Service<StageProgressionTextController>() is { IsPlaying: true } text ? text.Text.Text : raised;
        sea.UntilEnd(battle);
        sea.Game.Run(3);
        Assert.Equal(expected, raised);
    }

    [Theory]
    [InlineData(-2)]
    [InlineData(2)]
    public void ABattleThatReplacesAnotherIsFoughtBeforeItIsPaid(double at)
    {
        using var sea = new SeaRig();
        // The time for the next request is set two seconds before or after this battle's start, so
        // it is replaced either before it begins or shortly into it.
        var old = sea.PlanFirst(
            Mobs with { Lead = 12, Tamper = reply => reply.NextBattleRequestTime = reply.StartTime + (long)(at * 1000) });
        var coins = sea.Coins;
        sea.UntilSecond(old, -4);

        var replacing = sea.Script.Plan(Mobs with { Lead = 9 });
        sea.UntilSecond(replacing, 2);
        // At second 2 of the new battle only the old one has been paid; the new reward must wait
        // for its own ending.
        Assert.Equal((coins + BattleScript.Coins, replacing.Id), (sea.Coins, sea.Started[^1]));

        Assert.Equal(replacing.TelemetryHash, sea.UntilEnd(replacing).Hash);
        Assert.Equal(coins + 2 * BattleScript.Coins, sea.Coins);
        Assert.Empty(sea.Game.Problems);
    }

    [Fact]
    public void AfterAnHourOnAnotherPageTheBarsShowNothingOldAndEveryFightIsPaidOnce()
    {
        // Longer steps make an hour of game time affordable.
        using var sea = new SeaRig { Step = 0.25f };
        GoTo(sea, SMItem.SMScreen.SettingsPage);
        sea.Game.Service<BattleService>().RequestFightBoss();

        var back = sea.Now.AddHours(1);
        // Waits for a fight that is two to three seconds old, so that there are fighters whose
        // bars must appear on return. The limit of 4000 seconds leaves room beyond the hour.
        sea.Until(() => sea.Now > back && sea.Simulation is { IsBattleStarted: true, Duration: > 2 and < 3 }, seconds: 4000);
        Assert.True(sea.Ended.Count > 100 && sea.Game.IsInFront(SMItem.SMScreen.SettingsPage));
        GoTo(sea, SMItem.SMScreen.BoatingScreen);

        var layer = Scenes.Find<BattleLayer>()!;
        var fighters = sea.Controller.CurrentFishingSpot.Enemies.Count + sea.World.Player.ListAllBoats.Count;
        // Active bars can't outnumber the fighters of the current battle. The count with inactive
        // ones shows that bars didn't pile up over more than a hundred fights.
        Assert.InRange(Scenes.FindAll<HealthBarWidget>().Count, 2, fighters);
        Assert.InRange(Scenes.FindAll<HealthBarWidget>(includeInactive: true).Count, 2, 20);
        Assert.False(layer.BossAppearNotification.Object.Active || layer.FrenzyPopupWidget.Enabled);

        // Between two fights the server owes nothing.
        var (battles, rewards) = (sea.Game.Service<BattleService>(), sea.Game.Service<RewardsService>());
        // Only now can client and server be compared, since the last battle is over and no reward
        // is waiting to be added.
        sea.Until(() => sea.Now > battles.LastBattle!.MetaData.EndDateTime && rewards.Rewards.Count == 0);
        var experience = sea.Game.Service<Model>().Settings.ExperienceItem!.Id;
        var onServer = Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ActiveCharacter.Backpack.Items.OfType<StackableInventoryItem>();
        Assert.Equal(onServer.Single(item => item.ModelId == experience).Quantity, sea.Game.Service<CharacterService>().Experience);
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void AQuickBattleRushesThroughItsWavesAndFreesItsLocks()
    {
        using var sea = new SeaRig();
        var (quick, mechanics) = (sea.Game.Service<QuickBattleService>(), sea.Game.Service<MechanicsAvailabilityService>());
        var waves = sea.Game.Service<MainBattleManager>().QuickBattleController;

        quick.RequestQuickBattle(autoChallengeBosses: false, skipAnimation: false, autoCleanInventory: false);
        // Each wave has to pass through setup and then the rush. Waiting for both in turn keeps
        // one wave from being counted twice.
        for (var wave = 0; wave < sea.Game.Service<Model>().Settings.QuickBattleWavesCount; wave++)
        {
            sea.Until(() => waves.CurrentState == QuickBattleController.State.BattleSetup);
            sea.Until(() => waves.CurrentState == QuickBattleController.State.QuickBattle);
            sea.Game.Run(0.5f);
            // Half a second into the rush the enemies have been flung high above the water, and
            // the boat hasn't slowed down for them.
            Assert.All(waves.FishingSpot.Enemies.Values, enemy => Assert.True(enemy.Object.Position.Y > 10));
            Assert.Equal(sea.World.QuickBattleSpeed, sea.World.CurrentSpeed);
        }

        var speedLines = Scenes.Find<QuickBattleAnimationManager>()!.EffectsContainer;
        Assert.True(speedLines.Active);
        // Announces that the main game is hidden, as another page would. The lines must stop at
        // once, without a frame in between.
        sea.Game.Service<IMessageHub>().PublishMessage(new Message.Ui.MainGameVisibilityChange(Visible: false));
        Assert.False(speedLines.Active);

        var (fought, speeds) = (sea.Ended.Count, new List<float>());
        sea.World.OnSpeedChanged += speeds.Add;
        sea.Until(() => !quick.ScheduledQuickBattle);
        sea.Until(() => sea.Ended.Count > fought);
        // The return to normal speed must be gradual, as no step may take off more than 1.
        Assert.InRange(speeds.Zip(speeds.Skip(1), (before, after) => before - after).Max(), 0, 1);
        Assert.True(sea.Ended[^1].Agrees);
        // The quick battle's entries at priorities 20 and 30 must be gone from both stacks, or the
        // buttons would stay blocked after it.
        Assert.DoesNotContain(
            mechanics.QuickBattle.Values.Keys.Concat(mechanics.ChallengeBoss.Values.Keys), priority => priority is 20 or 30);
        Assert.True(mechanics.DamageFeedback.Value);
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void ADeveloperBattleIsJoinedLateWithItsOwnCrewAndGivesTheBoatsBack()
    {
        using var sea = new SeaRig();
        // Takes a real battle from the server as a sample and puts off the next request by a
        // minute, which leaves time to start the developer battle.
        var sample = sea.Game.Service<BattleService>().CreateBattleData(
            sea.PlanFirst(Mobs with { Lead = -1, Tamper = reply => reply.NextBattleRequestTime += 60_000 }), sea.Game.Service<Model>());
        var team = sea.Game.Service<TeamService>().TeamCharacters;
        sea.Until(() => sea.Ended.Count == 2);

        // False sorts before true, so the player's own character comes last and another member
        // takes the first boat. That makes the exchanged crew visible.
        sea.Game.Service<MainBattleManager>().StartCheatBattle(
            sample.Data, [.. team.OrderBy(member => member.IsPlayerCharacter)], sample.MetaData.MobsModels, fastForwardTime: 4);
        sea.Until(() => sea.Started[^1] == "MockBattle");
        // The battle is entered four seconds in, so the simulation must have that much behind it
        // as soon as it starts.
        Assert.Equal(4, sea.Simulation.Duration, tolerance: 0.5);
        Assert.False(sea.World.Player.BoatPlayer.TeamMemberSummary!.IsPlayerCharacter);

        sea.Until(() => sea.Ended.Count == 3);
        Assert.Equal(sample.MetaData.TelemetryHash, sea.Ended[^1].Hash);
        // Once the battle has ended, the player's character is back in the boat it was taken from.
        Assert.True(sea.World.Player.BoatPlayer.TeamMemberSummary!.IsPlayerCharacter);
        Assert.Empty(sea.Trouble);
    }

    /// <summary>
    /// Changes the page and waits until it is in front. The extra 0.3 seconds let the page settle
    /// before anything is read from it.
    /// </summary>
    private static void GoTo(SeaRig sea, string page)
    {
        sea.Game.Service<ScreenManager>().EnqueueGoToState(page);
        sea.Game.AwaitFront(page);
        sea.Game.Run(0.3f);
    }

    /// <summary>
    /// Checks that a battle has left nothing behind: state, speed, spot, health bars, camera and
    /// music are all back to sailing.
    /// </summary>
    private static void AssertSailing(SeaRig sea)
    {
        Assert.Equal((State.PostBattle, Player.State.Sailing), (sea.Controller.CurrentState, sea.World.Player.CurrentState));
        Assert.Equal(sea.World.NormalSpeed, sea.World.CurrentSpeed);
        Assert.False(sea.Controller.IsBattleSpotActive);
        Assert.Empty(Scenes.FindAll<HealthBarWidget>());
        Assert.Same(Camera.Main, sea.Game.Service<CameraManager>().MainCamera);
        Assert.Equal((true, false), (IsHeard("navigation-music"), IsHeard("boss-music")));

        bool IsHeard(string name)
        {
            var audio = sea.Game.Service<AudioService>();
            // A track that the bank doesn't have counts as not heard, so the sailing music has to
            // exist and play, while the boss music must only not be playing.
            return audio.Bank.TryGet(name, out var track) && audio.IsPlaying(track);
        }
    }
}
