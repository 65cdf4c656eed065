/*
 * Plays a running game through its HUD: the tests tap buttons, open pages and popups, let game
 * time pass and then read what the widgets show. xUnit makes a new instance of the class for each
 * test case, so each case has a SeaRig and a game to itself, which Dispose ends. The private
 * properties ask that game for its services at each use. Features that start out locked are opened
 * with Unlock and money comes from Give; both run two frames, so that the HUD has caught up before
 * the test goes on.
 */
using Tidecall.Content.Screens;
using Tidecall.Game.Battles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Battles;

public sealed class HudTests : IDisposable, IMessageReceiver<Message.Ui.BossButtonStateChange>
{
    private readonly SeaRig sea = new();
    private readonly List<bool> bossButtonStates = [];

    /// <summary>
    /// Popups that stand open after the start would lie over the HUD and take the taps meant for
    /// its buttons.
    /// </summary>
    public HudTests() => Game.ClosePopups();

    private TestGame Game => sea.Game;

    private Model Model => Game.Service<Model>();

    private InventoryService Inventory => Game.Service<InventoryService>();

    private MechanicsAvailabilityService Mechanics => Game.Service<MechanicsAvailabilityService>();

    public void Dispose() => sea.Dispose();

    /// <summary>
    /// Keeps the states in their order of arrival, so bossButtonStates[^1] is the latest one. The
    /// list stays empty unless a test subscribes this instance to the hub.
    /// </summary>
    public MessageAction OnMessageReceived(Message.Ui.BossButtonStateChange message, bool consumed)
    {
        bossButtonStates.Add(message.Interactable);
        return MessageAction.Ignored;
    }

    [Fact]
    public void LockedButtonsSayWhenTheyOpenAndLeadNowhere()
    {
        // Each case pairs something to tap with the text it must show while locked. The order
        // doesn't matter, because no tap may leave the boating screen.
        var menu = Scenes.Find<MainMenuOverlay>()!;
        (Component Button, string Tooltip)[] cases =
        [
            (Game.Hud.InventoryButton, "Opens at stage 3"),
            (Game.Hud.GoalsButton, "Opens at stage 5"),
            (Game.Hud.QuickBattleButton, "Opens at stage 7"),
            (Game.Hud.MapButton, "Opens at stage 8"),
            (Game.Hud.TeamButton, "Opens at stage 9"),
            (Game.Hud.BossButton, "Find 2 things to wear first"),
            (Scenes.Find<PlayerSkillsViewPanel>()!.SkillsViews[0], SkillScreens.WhyLocked),
            (menu.GetFooterElement(MainMenuOverlay.EScreen.SHOP)!, "Captain Ottavio opens at stage 6"),
        ];
        foreach (var (button, tooltip) in cases)
        {
            Game.Tap(button);
            // The tooltip gets a moment to appear. The expected text is also the message of both
            // asserts, so a failure names its case.
            Game.Run(0.4f);
            Assert.True(Game.Shows(tooltip), tooltip);
            Assert.True(Game.IsInFront(SMItem.SMScreen.BoatingScreen), tooltip);
        }

        // The footer's tab must not have moved either, even though the shop's own footer button
        // was among those tapped.
        Assert.Equal(MainMenuOverlay.EScreen.EXPLORE, menu.CurrentScreen);
    }

    [Fact]
    public void TheMenuFollowsThePageThatIsShownWhoeverAskedForIt()
    {
        // The missing link has to be checked before the pages are unlocked in the next step, as it
        // belongs to the locked state.
        var (menu, links) = (Scenes.Find<MainMenuOverlay>()!, Game.Service<ScreenManagerLinkingService>());
        Assert.Null(links.GetLinkFromGoalType(GoalType.EquipGear));
        // The steps form one chain, each starting on the page where the one before ended. Going
        // back from the shop leads to the inventory because the shop was opened from there, while
        // going back from the hero's page leads to the boat. Inserting or moving a step changes
        // what the later ones should expect.
        Array.ForEach([Mechanics.CharacterPage, Mechanics.Skills, Mechanics.Inventory, Mechanics.ShopPage], Unlock);
        (Action Go, string Page, MainMenuOverlay.EScreen Tab, int Currencies)[] steps =
        [
            (links.ShowSkillsPage, SMItem.SMScreen.CharacterSkillsPage, MainMenuOverlay.EScreen.CHARACTER, 2),
            (links.ShowInventoryScreen, SMItem.SMScreen.InventoryPage, MainMenuOverlay.EScreen.CHARACTER, 3),
            (() => links.ShowShopPage(goBackAfterPurchase: true), SMItem.SMScreen.ShopPage, MainMenuOverlay.EScreen.SHOP, 2),
            (Game.PressBack, SMItem.SMScreen.InventoryPage, MainMenuOverlay.EScreen.CHARACTER, 3),
            (() => Game.Tap("SHOP"), SMItem.SMScreen.ShopPage, MainMenuOverlay.EScreen.SHOP, 2),
            (() => Game.Tap("HERO"), SMItem.SMScreen.CharacterDetailsPage, MainMenuOverlay.EScreen.CHARACTER, 2),
            (Game.PressBack, SMItem.SMScreen.BoatingScreen, MainMenuOverlay.EScreen.EXPLORE, 2),
            (() => Game.Tap("SHOP"), SMItem.SMScreen.ShopPage, MainMenuOverlay.EScreen.SHOP, 2),
            (() => Game.Tap("EXPLORE"), SMItem.SMScreen.BoatingScreen, MainMenuOverlay.EScreen.EXPLORE, 2),
            (() => Game.Tap(Game.Hud.SettingsButton), SMItem.SMScreen.SettingsPage, MainMenuOverlay.EScreen.EXPLORE, 0),
            (() => Game.Tap("EXPLORE"), SMItem.SMScreen.BoatingScreen, MainMenuOverlay.EScreen.EXPLORE, 2),
        ];
        foreach (var (go, page, tab, currencies) in steps)
        {
            go();
            Game.Run(1);
            // The topmost page, the menu's tab and the number of visible currencies are checked
            // together. The settings page, for example, leaves the tab at EXPLORE but hides the
            // currencies.
            Assert.Equal(page, Game.Service<ScreenManager>().GetTopmostItemName());
            Assert.Equal((tab, currencies), (menu.CurrentScreen, Scenes.FindAll<CurrencyWidget>().Count(widget => widget.Object.Active)));
        }

        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void TheHudLeavesNoGarbageInAQuietFrame()
    {
        // The smallest of 60 frames counts, so a frame with occasional work may allocate without
        // failing the test. Something that allocates in each frame keeps the minimum above zero.
        var least = long.MaxValue;
        for (var frame = 0; frame < 60; frame++)
        {
            // This counter covers the current thread only, so work on other threads doesn't
            // disturb the measurement.
            var before = GC.GetAllocatedBytesForCurrentThread();
            Game.Frames();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }

        Assert.Equal(0, least);
    }

    [Fact]
    public void TheBossButtonFollowsItsChallengeAndAloneSpeaksForItself()
    {
        var boss = Game.Hud.BossButton;
        Unlock(Mechanics.ChallengeBoss);
        // Subscribing has to come before the tap, or the list would still be empty when its last
        // entry is read.
        Game.Service<IMessageHub>().Subscribe(this);

        Game.Tap(boss);
        Assert.Equal(("Searching", false), (boss.BossButtonText.Text, bossButtonStates[^1]));
        // Opening another mechanic makes the HUD take in a change, which must not hand the boss
        // button back while the challenge is still searching.
        Unlock(Mechanics.QuickBattle);
        Assert.False(bossButtonStates[^1]);

        sea.Until(() => boss.StateFighting.Active);
        Assert.Equal(("Fighting", true), (boss.BossButtonText.Text, bossButtonStates[^1]));

        // No frame runs between this call and the assert, so the button has to follow the change
        // at once.
        Game.Service<BattleService>().SetAutoBossChallenge(3);
        Assert.Equal(("3 left", false), (boss.BossButtonText.Text, bossButtonStates[^1]));
    }

    [Fact]
    public void ThePurseShowsTheFirstOfACurrencyAndEveryChangeAtOnce()
    {
        Game.Open(SMItem.SMScreen.InventoryPage);
        var purse = Scenes.FindAll<CurrencyWidget>().Single(widget => widget.Type == CurrencyWidgetType.Dust);
        // The changes add up from an empty purse: 4, then 4 - 1 = 3, then 3 + 1000 = 1003, which
        // is written out in full without a separator.
        foreach (var (change, shown) in new[] { (4, "4"), (-1, "3"), (1_000, "1003") })
        {
            Give(Model.Settings.DustItem, change);
            Assert.Equal(shown, purse.Text.Text);
        }
    }

    [Fact]
    public void TheSkillsRowChargesTheBattlesSkillsAndShowsTheSlotsAfterwards()
    {
        var views = Scenes.Find<PlayerSkillsViewPanel>()!.SkillsViews;
        Assert.All(views, view => Assert.True(view.LockedView.Active));

        // Much health and little attack keep the fight going long enough for skills to charge and
        // for one to be learnt halfway.
        var battle = sea.PlanFirst(new PlannedBattle(BattleType.Boss) { CrewHealth = 9000, CrewAttack = 10 });
        var own = battle.TeamEntities.Single(hero => hero.Id == Game.Service<CharacterService>().ActiveCharacter.Id);
        // The row has four views and the fighter brings three skills, so the last view is expected
        // to be empty.
        string?[] fought = [.. own.EquippedSkills.Select(skill => skill.ModelId), null];
        // A view that charges is also enlarged, which is why both values are awaited together.
        sea.Until(() => views[0].Charge > 0.5f && views[0].Object.LocalScale.X > 1.2f);
        Assert.Equal(fought, views.Select(view => view.SkillItemEntry?.Id));

        // The new skill goes to the player's inventory, but the row must go on showing what the
        // running battle was started with.
        Inventory.AddItem(new SkillInventoryItem(fought[2]!, "learnt in mid-fight", level: 1));
        sea.Until(() => views[0].HighlightFrame.Object.Active);
        // The second view has grown while the first is back at scale 1, so the emphasis has moved
        // on from one skill to the next.
        sea.Until(() => views[1].Charge > 0 && views[1].Object.LocalScale.X > 1.2f && views[0].Object.LocalScale.X == 1);
        Assert.Equal(fought, views.Select(view => view.SkillItemEntry?.Id));

        sea.UntilEnd(battle);
        // After the battle the row shows the player's own slots again: the skill learnt meanwhile
        // fills the first and the others are empty.
        Assert.Equal([fought[2], null, null, null], views.Select(view => view.SkillItemEntry?.Id));
        Assert.All(views, view => Assert.Equal(0, view.Charge));
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)] // The last stage's boss.
    [InlineData(false, false)]
    public void TheBossResultClosesByItselfAndPaysWhatItShowed(bool isWon, bool leadsOn)
    {
        // Health and attack decide the outcome. When the battle doesn't lead on, the reply names
        // its own stage as the next one, as it is where no further stage exists.
        sea.PlanFirst(new PlannedBattle(BattleType.Boss)
        {
            CrewHealth = isWon ? 9000 : 10,
            CrewAttack = isWon ? 90 : 1,
            Tamper = reply => reply.NextStageId = leadsOn ? reply.NextStageId : reply.StageId,
        });
        Game.ClosePopups().AwaitFront(SMItem.SMPopup.BossFightResultPopup, seconds: 90);
        // The coins are read while the popup is still open, so the later comparison shows that the
        // reward arrives with its closing.
        var (popup, coins) = (Scenes.Find<BossFightResultPopup>()!, sea.Coins);
        Game.RunUntil(() => popup.CharacterView.LoadedCharacters.Count == TeamService.TeamSize);
        Assert.Equal((isWon, !isWon), (Game.Shows("Victory!"), Game.Shows("Washed away")));
        Assert.Equal((leadsOn, isWon, false), (popup.SoftCurrencyBoostText.Object.Active, Game.Shows("Treasure"), Game.Shows("Skills")));

        // Nothing is tapped here; the popup has to go away by itself within 30 seconds.
        Game.RunUntil(() => !Game.Service<ScreenManager>().IsVisible(SMItem.SMPopup.BossFightResultPopup), seconds: 30);
        Game.Run(0.5f);
        Assert.Equal(coins + (isWon ? BattleScript.Coins : 0), sea.Coins);
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void AQuickBattleIsFreeOnceThenCostsPearlsAndItsOptionsAreKept()
    {
        var (button, pearls) = (Game.Hud.QuickBattleButton, Model.Settings.HardCurrencyItem);
        Assert.Equal(0, button.ProgressBar.FillAmount);
        Game.Service<MainStageService>().MoveToStage(7, NumberingType.Positive);
        Unlock(Mechanics.QuickBattle);
        var popup = OpenQuickBattle();
        Assert.Equal((false, true, false), (popup.AutoSmeltToggle.IsOn, popup.AutoChallengeToggle.IsOn, popup.SkipAnimationsToggle.IsOn));
        // This turns off the only option that was on. The second opening below must find it still
        // off.
        Game.Tap(popup.AutoChallengeToggle);
        Game.Tap(popup.FreeButton);
        // The bar is caught in mid-fight, between 0.4 and 0.9, so a bar that jumps from empty to
        // full would not pass.
        sea.Until(() => button.Text.Text == "Fighting" && button.ProgressBar.FillAmount is > 0.4f and < 0.9f);

        sea.Until(() => button.Text.Text == "Ready");
        var before = Inventory.GetQuantity(pearls.Id);
        // The result isn't needed: the asserts go on reading the popup found at the first opening,
        // so they rely on the same object being shown again.
        OpenQuickBattle();
        Assert.Equal((false, false, "10"), (popup.AutoChallengeToggle.IsOn, popup.FreeButton.Object.Active, popup.PricePanel.Count.Text));
        Game.Tap(popup.StartButton);
        // Both conditions must hold in the same frame: the battle is being prepared and exactly
        // the 10 pearls shown as the price are gone.
        sea.Until(() => button.Text.Text == "Getting ready" && Inventory.GetQuantity(pearls.Id) == before - 10);
    }

    [Fact]
    public void TheStagePopupStepsOverTheMarkedStagesAndOpensTheCodexForEnemiesThatWereMet()
    {
        // The player stands at stage 2 and has met only the boss of stage 1, while the popup opens
        // at stage 10. Its enemy is therefore unknown and has a question mark for a level.
        Game.Service<MainStageService>().MoveToStage(2, NumberingType.Positive);
        Game.Service<EnemyService>().UpdateEncounteredEnemies([Model.StagesSorted[0].BossTemplate.Boss!.Id]);
        Game.Service<ScreenManager>().EnqueueShowPopup(
            SMItem.SMPopup.StageInfoPopup, new StageInfoPopup.Argument(Model.StagesSorted[9]), TransitionType.Default);
        Game.AwaitFront(SMItem.SMPopup.StageInfoPopup);
        var popup = Scenes.Find<StageInfoPopup>()!;
        var stranger = popup.Enemies.Items[0];
        Assert.Equal((false, true, "?"), (popup.NextButton.Object.Active, stranger.IsBoss, stranger.LevelIndicatorText.Text));

        var steps = new List<(string Title, bool More, bool Less)>();
        // The limit of nine steps ends the loop even if the button for the previous stage never
        // disappears.
        while (popup.PreviousButton.Object.Active && steps.Count < 9)
        {
            Game.Tap(popup.PreviousButton);
            Game.Run(0.2f);
            steps.Add((popup.Title.Text, popup.ProductivityPanel.SoftCurrency.Up.Active, popup.ProductivityPanel.SoftCurrency.Down.Active));
        }

        // From stage 10 the popup steps to 7, 4, 2 and 1 and skips the stages between. The arrows
        // compare the income with that of stage 2: higher for 7 and 4, equal at 2, lower for 1.
        Assert.Equal([("Stage 7", true, false), ("Stage 4", true, false), ("Stage 2", false, false), ("Stage 1", false, true)], steps);

        // The popup has arrived at stage 1, whose boss was marked as met above, so the tap may
        // open his page.
        Game.Tap(popup.Enemies.Items[0].Button);
        Game.AwaitFront(SMItem.SMScreen.EnemyDisplayPage);
        var (page, corner) = (Scenes.Find<EnemyDisplayPage>()!, Scenes.Find<EnemyDisplayWorldElement>()!);
        Game.RunUntil(() => corner.Enemy is not null);
        Assert.Equal(Model.StagesSorted[0].BossTemplate.Boss!.Name, page.EnemyNameText.Text);
        Assert.DoesNotContain(Scenes.FindAll<CurrencyWidget>(), widget => widget.Object.Active);

        Game.PressBack();
        Game.AwaitFront(SMItem.SMPopup.StageInfoPopup);
        // Going back restores the stage last shown, not the one the popup was opened with, and
        // takes the enemy out of the corner.
        Assert.Equal(("Stage 1", null), (popup.Title.Text, corner.Enemy));
        Assert.Contains(Scenes.FindAll<CurrencyWidget>(), widget => widget.Object.Active);
        Assert.Empty(sea.Trouble);
    }

    [Fact]
    public void TheCodexGivesWayToANewSeaAndOpensAgainOnceThatIsThere()
    {
        var (stages, stage) = (Game.Service<MainStageService>(), Model.GetStage(10));
        var argument = new EnemyDisplayPage.Argument(stage, stage.BossTemplate.Boss, [], stage.BossTemplate.Boss!);
        OpenCodex();

        stages.MoveToStage(Model.GetStage(12));
        Game.AwaitFront(SMItem.SMScreen.BoatingScreen);
        // The codex is asked for again only once the old sea is gone, so the request falls in the
        // middle of the change.
        sea.Until(() => !sea.World.IsCurrentRegionEnvironmentLoaded);

        OpenCodex();
        // The enemy may appear only when the new environment is there, so by the time OpenCodex
        // returns it must be loaded.
        Assert.True(sea.World.IsCurrentRegionEnvironmentLoaded);
        sea.Until(() => !sea.World.IsInRegionTransition && Scenes.Find<EnemyDisplayWorldElement>()!.Enemy is not null);
        Assert.False(Game.Service<ScreenClickBlocker>().Locked);
        Assert.Empty(Game.Problems);

        void OpenCodex()
        {
            Game.Service<ScreenManager>().EnqueueGoToState(SMItem.SMScreen.EnemyDisplayPage, argument, TransitionType.Default);
            // The element may not exist yet when the wait begins, hence the null check on the
            // search itself.
            Game.RunUntil(() => Scenes.Find<EnemyDisplayWorldElement>()?.Enemy is not null, seconds: 60);
            Game.Run(0.5f);
        }
    }

    private QuickBattleInitializationPopup OpenQuickBattle()
    {
        Game.ClosePopups().Tap(Game.Hud.QuickBattleButton);
        Game.AwaitFront(SMItem.SMPopup.QuickBattleInitialization);
        return Scenes.Find<QuickBattleInitializationPopup>()!;
    }

    /// <summary>
    /// Sets the mechanic under a priority of its own and leaves the stack's other entries in place.
    /// </summary>
    private void Unlock(ValueStack<bool> mechanic)
    {
        mechanic.SetValue(true, priority: 1000);
        Game.Frames(2);
    }

    /// <summary>
    /// A negative amount takes currency away, as the purse test does with -1.
    /// </summary>
    private void Give(SimpleItemEntry currency, long amount)
    {
        Inventory.AddItem(new StackableInventoryItem(currency.Id, amount));
        Game.Frames(2);
    }
}
