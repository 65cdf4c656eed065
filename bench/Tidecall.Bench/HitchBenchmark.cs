/*
 * Looks for stalls in a returning player's session by comparing the dearest frame of each stretch
 * with an ordinary one. The benchmark starts itself again: the parent prepares a saved game in a
 * temporary folder and launches a child process, which finds that folder in an environment
 * variable, plays the session and leaves its results there as JSON. The parent reads them back and
 * groups the stretches of all sessions by name. Within a session, Play sets the game and meter
 * fields that Fight, Watch and Visit use, so it must run first.
 */
using System.Diagnostics;
using System.Text.Json;
using Tidecall.Desktop;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.MockServer;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;
using Tidecall.Testing;
using Page = Tidecall.Game.Navigation.SMItem.SMScreen;
using Popup = Tidecall.Game.Navigation.SMItem.SMPopup;

namespace Tidecall.Bench;

/// <summary>
/// The dearest frames of a returning player's first battles and first visit to everything. Each session is a process of its own,
/// which meets all code for the first time. A stall of the game's comes back in each; a pause of the machine's does not.
/// </summary>
public sealed class HitchBenchmark : IBenchmark
{
    private const string FolderVariable = "TIDECALL_HITCHES_FOLDER";
    private const int Limit = 3;

    private static readonly int Sessions = Workload.Of(3);

    private static readonly DateTime Yesterday = new(2030, 1, 1, 12, 0, 0, DateTimeKind.Utc);

    private TestGame game = null!;
    private FrameMeter meter = null!;

    public string Name => "hitches";

    public void Run()
    {
        // The variable is set for children alone, so its presence tells a child from the parent
        // and keeps a child from starting sessions of its own.
        if (Environment.GetEnvironmentVariable(FolderVariable) is { } folder)
        {
            Play(folder);
            File.WriteAllText(ResultsIn(folder), JsonSerializer.Serialize(meter.Results));
            return;
        }

        // Grouping relies on names that are the same in each session and occur once within it.
        // Each group then holds one frame per session, sorted from best to worst.
        var stretches = Enumerable.Range(0, Sessions).SelectMany(_ => RunSession()).GroupBy(frame => frame.What)
            .Select(stretch => stretch.OrderBy(frame => frame.Ratio).ToArray()).ToList();
        foreach (var frames in stretches)
        {
            var ratios = string.Join(", ", frames.Select(frame => $"{frame.Ratio:0.0}"));
            Console.WriteLine($"{frames[0].What}: {ratios} ordinary frames (the worst {frames[^1].Details})");
        }

        // With 3 sessions, index 1 is the middle one: for ratios 1.2, 3.4 and 5.0 it is 3.4, and
        // being above the limit there means at least two sessions were. The last index, used
        // below, gives the worst session.
        Summarise("In most sessions", [.. stretches.Select(frames => frames[Sessions / 2])]);
        Summarise("In any session", [.. stretches.Select(frames => frames[^1])]);
    }

    private static string ResultsIn(string folder) => Path.Combine(folder, "hitches.json");

    private static void Summarise(string when, DearestFrame[] frames)
    {
        var worst = frames.MaxBy(frame => frame.Ratio)!;
        Console.WriteLine($"{when}: {frames.Count(frame => frame.Ratio > Limit)} of {frames.Length} have a frame above {Limit} "
            + $"ordinary ones; the worst is {worst.Ratio:0.0} ({worst.What})");
    }

    private DearestFrame[] RunSession()
    {
        var folder = Directory.CreateTempSubdirectory("tidecall-").FullName;
        // The block ends before the child starts, so two games do not have the folder open at
        // once. The gear given here is what Visit later takes from the backpack.
        using (var firstDay = new TestGame(folder, Yesterday))
        {
            firstDay.Start().ToSea().InHarbour().GiveGear(60);
            firstDay.Run(5);
        }

        string[] arguments = [typeof(HitchBenchmark).Assembly.Location, Name];
        using (var session = Process.Start(
            new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true, Environment = { [FolderVariable] = folder } })!)
        {
            // The child's output is dropped, but it must be read before waiting, or the child
            // could block on a full pipe and never exit.
            session.StandardOutput.ReadToEnd();
            session.WaitForExit();
            // Throws before the folder is deleted, which keeps the saved game for a look at the
            // failure.
            if (session.ExitCode != 0)
                throw new InvalidOperationException($"A session ended with code {session.ExitCode}. Its saved game is in {folder}.");
        }

        var results = JsonSerializer.Deserialize<DearestFrame[]>(File.ReadAllText(ResultsIn(folder)))!;
        Directory.Delete(folder, recursive: true);
        return results;
    }

    private void Play(string folder)
    {
        using var window = new BenchWindow();
        // The local disposes the game at the end, the field hands it to the other methods. The
        // clock starts a day after the first session, so the player comes back after an absence.
        using var host = game = new TestGame(folder, Yesterday.AddDays(1));
        using var painter = window.Serve();
        using var warmUp = new WarmUp(painter);
        game.On(Phase.Drawing, warmUp.Step);
        meter = new FrameMeter(game, () => window.Present(painter.Paint(new RenderQuality(1, HasBloom: false))));

        game.Start().ToTitle().Run(4);
        game.ToSea().ClosePopups();
        // One quiet second at sea sets the measure for all that follows, so it stands before the
        // first fight.
        meter.MeasureOrdinary(() => game.Run(1));
        Fight();
        // Visit opens the description of the skill in the first slot, so the hero needs skills by
        // then.
        game.InHarbour().GiveSkills(6);
        game.Run(2);
        game.ClosePopups();
        Visit("first visit");
        // The same round once more: what was dear just for being new should be cheap now, and what
        // stays dear costs that much at every visit.
        Visit("again");
    }

    private void Fight()
    {
        // Whoever was away is shown first what the fleet has won meanwhile.
        game.RunUntil(() => game.Service<BattleService>().LastBattle is not null);
        // This battle was arranged by the server, not by the script, so its times come from the
        // mock server's state.
        Watch("The first battle", Env.MockServerDi!.Resolve<MockPlayerStateStorage>().ServerState.Voyage.LastBattle!);

        var script = new BattleScript(game);
        Watch("Skilled heroes", script.Plan(new PlannedBattle { Stage = 8 }));
        Watch("The first boss", script.Plan(new PlannedBattle(BattleType.Boss) { Stage = 8, Lead = 12, HasIntro = true }));
    }

    private void Watch(string name, GetCurrentBattleReply battle)
    {
        var clock = game.Service<ITimeProvider>();
        // Measures from the present moment until 1.5 s into the battle. The middle of the fight
        // then passes unmeasured, up to half a second before its end.
        meter.Measure($"{name}, the start", () => Until(battle.StartTime + 1500));
        Until(battle.EndTime - 500);
        meter.Measure($"{name}, the end", () => Until(battle.NextBattleRequestTime - 100));

        // Battle times are Unix milliseconds, so the game's clock is converted before comparing.
        // Steps are a twentieth of a second, and the wait is limited to 120 seconds.
        void Until(long unixMilliseconds) =>
            game.RunUntil(() => TimeUtils.FromUtcTimeMs(clock.GetTime()) >= unixMilliseconds, seconds: 120, step: 1 / 20f);
    }

    private void Visit(string visit)
    {
        var (screens, stages, settings) = (game.Service<ScreenManager>(), game.Service<MainStageService>(), game.Service<Model>().Settings);
        // Looked up anew on each visit. The backpack must hold at least one piece of equipment, or
        // First throws.
        var gear = game.Hero.Backpack.Items.OfType<EquipmentInventoryItem>().First();
        Open(Page.CharacterDetailsPage, null,
            (Popup.EquipmentComparisonPopup, new EquipmentComparisonPopup.Argument(EquipmentSlotType.Weapon)));
        Open(Page.InventoryPage, null, (Popup.EquipmentPopup, new EquipmentPopup.Argument(gear)), (Popup.AutoSmeltConfirmationPopup, null));
        Open(Page.CharacterSkillsPage, null,
            (Popup.SkillDescriptionPopup, new SkillDescriptionPopup.Argument(game.Hero.SkillSlots[0].Skill!)));
        Open(Page.EquipSlotsUpgradePage, null);
        Open(Page.MapProgressionPage, new MapProgressionPage.Argument(stages.CurrentRegion),
            (Popup.StageInfoPopup, new StageInfoPopup.Argument(stages.CurrentStage)));
        Open(Page.DailyGoalsPage, null);
        Open(Page.ShopPage, null);
        Open(Page.TeamManagementPage, null, (Popup.TeamDetailsPopup, new TeamDetailsPopup.Argument(game.Hero.Id)));
        Open(Page.EnemyDisplayPage, null);
        Open(Page.SettingsPage, null);
        Show(Popup.QuickBattleInitialization, () => screens.EnqueueShowPopup(Popup.QuickBattleInitialization));

        // The visit's name serves as the id, so the two visits add rewards with different ids.
        var reward = new RewardData
        {
            Id = visit,
            RewardContext = new(RewardSource.Cheat),
            RewardActions = [new AddItemsAction([settings.HardCurrencyItem.ToInventoryItem(40), settings.DustItem.ToInventoryItem(85)])],
        };
        // This popup is not asked for by name; it comes up as a consequence of the reward.
        Show(Popup.ObtainItemsPopup, () => game.Service<RewardsService>().AddReward(reward, usingRewardBuffer: false));

        // Measures the page, then each popup on top of it, and goes back to the boating screen
        // unmeasured, so that the next page is entered from the same place.
        void Open(SMScreenItemName page, object? argument, params (SMPopupItemName Name, object? Argument)[] popups)
        {
            Arrive(page, () => screens.EnqueueGoToState(page.Name, argument, transition: default));
            foreach (var popup in popups)
                Show(popup.Name, () => screens.EnqueueShowPopup(popup.Name.Name, popup.Argument, transition: default));
            game.Open(Page.BoatingScreen);
        }

        void Show(string popup, Action ask)
        {
            Arrive(popup, ask);
            // Closing the popup and the pause after it lie outside the measurement, so they do not
            // count towards the next arrival.
            game.PressBack();
            game.Run(0.6f);
        }

        // The stretch lasts from the request until the page or popup is in front and 0.15 s
        // beyond, which catches work put off to the first frames after it appears. The visit is
        // part of the name, so that the two rounds are not grouped together.
        void Arrive(string name, Action ask) => meter.Measure($"{name}, {visit}", () =>
        {
            // Within a frame, as a tap is.
            game.Post(ask);
            game.AwaitFront(name);
            game.Run(0.15f);
        });
    }
}
