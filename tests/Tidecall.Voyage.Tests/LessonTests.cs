/*
 * Plays the lessons through a Newcomer, whose PlayUntil carries the game on until a condition
 * holds and who keeps account of what was tapped and learned. The first test plays undisturbed.
 * The others break in at a chosen moment, with a restart, another page, a popup, a boss fight or a
 * change of team, and then let the player go on. Each test ends by asking that the game has logged
 * no problem.
 */
using Tidecall.Content.Tutorial;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Game.Tutorial;
using Tidecall.Game.UI;
using Tidecall.Proto;
using Tidecall.Scripted;
using static Tidecall.Game.UI.UiElementId;

namespace Tidecall.Voyage.Tests;

/// <summary>The game's own tutorials, played by somebody who knows nothing else.</summary>
public sealed class LessonTests
{
    /// <summary>Every tap that the lessons ask for.</summary>
    internal static IEnumerable<string> Highlights => new[]
    {
        CharacterButton, CharacterPageQuickActionButton, ExploreButton, ChallengeBossButton, InventoryButton, AutoSmeltGearButton,
        CharacterButton, EnhanceGearButton, EnhanceGearSlotUpgradable, EnhanceGearBuyButton, ShopButton,
        UiElementId.QuickBattleButton, UiElementId.MapButton,
    }.Select(id => id.ToString()).Order();

    // The fifth class makes the whole play-through.
    [Theory]
    [InlineData(ClassType.Tank1)]
    [InlineData(ClassType.Dps2)]
    [InlineData(ClassType.Support1)]
    [InlineData(ClassType.Support2, true)]
    public void A_newcomer_who_taps_what_is_shown_learns_everything_once(ClassType heroClass, bool trembles = false)
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToTitle().CreateHero(classType: heroClass);
        if (trembles)
            Device.Current.ScreenSize = new Vector2(372, 660);
        // Only the trembling player gets a Random, and its fixed seed makes that run repeatable.
        var (player, lost, fights) =
            (new Newcomer(game, trembles ? new Random(1) : null), 0, new MessageReceiver<Message.Battle.BattleEnded>());
        // Each fight that ends without a win adds one to lost.
        fights.OnMessage += message => lost += message.BattleInfo.MetaData.IsWon ? 0 : 1;
        game.Service<IMessageHub>().Subscribe(fights);

        // The words follow a defeat. If the first fight is won, the next defeat brings them and
        // lost is 1; if the first is lost too, they come with a second defeat and lost is 2.
        player.PlayUntil(() => player.IsSpokenTo && game.Shows("Washed away!"));

        // After the very first fight something else is told, however it went.
        Assert.InRange(lost, 1, 2);
        player.PlayUntil(() => player.Learned.Count == Lessons.All.Count() && !player.IsBeingTaught);

        // Both lists are sorted, so the order of taps is free but their number is not:
        // CharacterButton stands twice among the highlights and must have been tapped exactly
        // twice.
        Assert.Equal(Highlights, player.Tapped.Order());
        Assert.DoesNotContain(game.Log, line => line.Text.Contains("still waiting"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_restart_at_any_step_takes_the_lesson_up_again_or_passes_it()
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var player = new Newcomer(game);
        // Holds the moments that have had their restart. Add refuses a moment it knows, so the
        // step is played through the second time; without this the loop would restart at the same
        // step for ever.
        var interrupted = new HashSet<string>();

        while (player.Learned.Count < Lessons.All.Count())
        {
            player.PlayUntil(() => player.Learned.Count == Lessons.All.Count() || (Moment() is { } moment && interrupted.Add(moment)));
            // ToList takes the snapshot before the restart. A lazy query would be read only in the
            // assertion below, and would then compare the new state with itself.
            var learned = player.Learned.Order().ToList();
            game.Service<IApplicationConnectedLifecycleManager>().DestroyAndRestartLifeCycleTask();
            game.Frames(3);
            game.ToSea();
            // A restart may neither lose a lesson nor count a half-told one as learned. The last
            // round comes here with everything learned, so finished lessons are put to the same
            // test.
            Assert.Equal(learned, player.Learned.Order());
        }

        Assert.InRange(interrupted.Count, 20, 30);
        // The purchase may be asked for once in the whole play, whatever restarts came before and
        // after it.
        Assert.Single(player.Tapped, nameof(EnhanceGearBuyButton));
        Assert.Empty(game.Problems);

        // The number of lessons learned is part of the key, so one button that two lessons point
        // at makes two moments. With nothing highlighted the front screen stands in for the path,
        // and null means that there is nothing to interrupt.
        string? Moment() => player.Shown is { } shown ? $"{player.Learned.Count} {shown.Object.Path}"
            : player.IsSpokenTo ? $"{player.Learned.Count} {game.Service<ScreenManager>().GetTopmostItemName()}"
            : null;
    }

    [Fact]
    public void A_boss_that_falls_behind_another_page_brings_its_lesson_on_the_way_back()
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var (player, hero) = (new Newcomer(game), game.Service<CharacterStateStatsTracker>());
        player.PlayUntil(() => hero.MainPlotStage == 4);

        // Between ordinary fights the lessons of the earlier bosses catch up.
        var (battles, bossCalls) = (game.Service<BattleService>(), game.Service<MechanicsAvailabilityService>().ChallengeBoss);
        // Boss calls are off only inside this using; disposing the scoped value gives them back
        // for the loop below.
        using (bossCalls.ScopedSetValue(false, priority: 50))
            player.PlayUntil(() => player.Learned.Contains("workshop") && !player.IsBeingTaught);
        // Each round lets a boss fight begin and then covers it with the settings page until it is
        // over. A fight that doesn't move MainPlotStage on is simply followed by another round.
        while (hero.MainPlotStage <= 5)
        {
            player.PlayUntil(() => battles.CurrentBattle is { IsBossBattle: true });
            game.Open(SMItem.SMScreen.SettingsPage);
            game.RunUntil(() => battles.CurrentBattle is null, seconds: 60, step: 0.1f);
        }

        // Nobody answers anything during this minute, so the lesson must still be there to be told
        // when the player takes over again.
        game.Run(60, step: 0.1f);

        // The fight that is on has its end first, and a new level may have the first turn after it.
        player.PlayUntil(() => player.IsSpokenTo && game.Shows("Open for business"), seconds: 80);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_queued_popup_waits_for_the_lesson_and_one_that_comes_anyway_can_be_closed()
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var (player, screens) = (new Newcomer(game), game.Service<ScreenManager>());
        player.PlayUntil(() => player.IsShown(CharacterButton));

        // This popup is asked for by message and has to wait while the lesson is on, which the
        // check two seconds later confirms.
        game.Service<IMessageHub>().PublishMessage(new Message.Ui.RequestShowPopup(
            ShowPopupRequest.For(SMItem.SMPopup.ConfirmationPopup, new ConfirmationPopup.Argument("Queued", "", "Aye", null))));
        game.Run(2);
        Assert.False(screens.IsAnyPopupVisible());

        // Going straight to the ScreenManager gets round that wait. While popups are in front no
        // highlight may be shown, and both are then answered, the queued one first.
        screens.EnqueueShowPopup(
            SMItem.SMPopup.ChoicePopup, new ChoicePopup.Argument("Sudden", "", [new("Stay")], (_, _) => { }), TransitionType.Default);
        game.Run(1.5f);
        Assert.Null(player.Shown);
        game.Tap("Aye");
        game.Tap("Stay");

        player.PlayUntil(() => player.Learned.Contains("new_gear") && !player.IsBeingTaught, seconds: 60);
        // The whole list is compared in order, so a step that the popups caused to be asked for
        // twice would fail here.
        Assert.Equal([nameof(CharacterButton), nameof(CharacterPageQuickActionButton), nameof(ExploreButton)], player.Tapped);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_highlight_that_is_left_standing_through_a_boss_fight_and_a_portal_can_still_be_answered()
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var (player, hero) = (new Newcomer(game), game.Service<CharacterStateStatsTracker>());
        player.PlayUntil(() => hero.MainPlotStage == 10 && !player.IsBeingTaught && game.IsInFront(SMItem.SMScreen.BoatingScreen));
        game.Service<MechanicsAvailabilityService>().BlockingTutorial.SetValue(true, priority: 10);
        // The highlight is put up by hand once no lesson is running, with the executor injected
        // from the current container.
        var highlight = new ShowHighlightActionExecutor(nameof(InventoryButton), default, default, 0, true);
        game.Finish(highlight.Inject(Env.Di!).Execute(CancellationToken.None));

        // Asks for the boss again every five seconds until the stage is passed, so a lost fight
        // only costs another round.
        while (hero.MainPlotStage == 10)
        {
            game.Service<BattleService>().RequestFightBoss();
            game.Run(5, step: 0.1f);
        }

        // The highlight has to go before its return is awaited; otherwise the one still standing
        // would satisfy the second wait at once.
        game.RunUntil(() => player.Shown is null, seconds: 90, step: 0.1f);
        player.PlayUntil(() => player.IsShown(InventoryButton), seconds: 30);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_player_who_is_carried_off_in_mid_lesson_gets_the_game_back_and_later_the_lesson()
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var player = new Newcomer(game);
        player.PlayUntil(() => player.IsSpokenTo && game.Shows("Too much stuff"));

        game.Service<ScreenManager>().EnqueueGoToState(SMItem.SMScreen.SettingsPage, TransitionType.Default);
        player.PlayUntil(() => player.Learned.Contains("smelting"), seconds: 60);

        // Exactly one such line is expected: the lesson misses its button once, when the settings
        // page takes it away, and must not miss it again when it is retold.
        Assert.Single(game.Log, line => line.Text.Contains("still waiting for the element 'InventoryButton'"));
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_change_of_team_in_mid_lesson_is_told_and_the_lesson_goes_on(bool underHighlight)
    {
        using var game = new TestGame { WithTutorials = true }.Start().ToSea();
        var player = new Newcomer(game);
        // The change of team strikes either while a button is highlighted or while the guide is
        // speaking.
        player.PlayUntil(() => underHighlight ? player.IsShown(CharacterButton) : player.IsSpokenTo && game.Shows("Finders, wearers"));

        // Nothing awaits the departure, so it runs its course while the player plays on.
        game.Service<TeamChangeService>().LeaveTeam(CancellationToken.None).Forget();
        player.PlayUntil(() => game.IsInFront(SMItem.SMPopup.TeamChangePopup), seconds: 30);
        game.Tap("Ahoy!");
        player.PlayUntil(() => player.Learned.Contains("new_gear") && !player.IsBeingTaught, seconds: 60);

        // Only the first three taps are compared, since the player may have gone on to later ones
        // by then.
        Assert.Equal([nameof(CharacterButton), nameof(CharacterPageQuickActionButton), nameof(ExploreButton)], player.Tapped[..3]);
        Assert.Empty(game.Problems);
    }
}
