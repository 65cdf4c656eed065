/*
 * Checks the map of a sea region: its dots, the pin of the fleet, the line of the course and the
 * text on experience. MetaScreenRig supplies the game and the scripted server, and Sail puts the
 * team at a stage before the page is opened. The tests then move the fleet, gain levels, hold back
 * the map's bundle or visit regions in turn, and read the page through Page and Marks. A logged
 * problem that a test does not take up with ExpectProblem fails it when the rig is disposed.
 */
using Tidecall.Game.Bundles;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;

namespace Tidecall.Game.Tests.Screens;

public sealed class MapPageTests : MetaScreenRig
{
    /// <summary>
    /// Looked up afresh on each use, so it follows the page when that is closed and opened again.
    /// </summary>
    private static MapProgressionPage Page => Scenes.Find<MapProgressionPage>()!;

    /// <summary>
    /// Writes the dots as one character each, in order. The mark for the last dot wins over the one
    /// for a finished dot, so at stage 14 the four dots of the second sea read xoo!.
    /// </summary>
    private static string Marks =>
        string.Concat(Page.Dots.Select(dot => dot.StateLast.Active ? '!' : dot.StateFinished.Active ? 'x' : 'o'));

    [Fact]
    public void ThePinFollowsTheFleetUntilItLeavesTheRegion()
    {
        Sail(stage: 14);
        Game.TapElement(UiElementId.MapButton);
        AwaitFront(SMItem.SMScreen.MapProgressionPage);
        Assert.Equal(("Sea 2, stage 14", "xoo!"), (Page.PlayerRegion.Text, Marks));
        AssertPinStandsOn(Page.Dots[1]);

        Game.Service<MainStageService>().MoveToStage(Stage(17));
        Game.Frames(3);
        Assert.Equal("xxo!", Marks);
        AssertPinStandsOn(Page.Dots[2]);

        Game.Tap(Page.Dots[0]);
        AwaitFront(SMItem.SMPopup.StageInfoPopup);
        // Leaves out the first letter so that the stage is found with a capital or without.
        Assert.Contains(Scenes.Find<StageInfoPopup>()!.Object.GetAllBelow<Label>(), label => label.Text.EndsWith("tage 11"));
        Back(to: SMItem.SMScreen.MapProgressionPage);

        // Stage 21 lies in the next region, so the page has to close by itself, and its pin must
        // be gone from the registry as well.
        Game.Service<MainStageService>().MoveToStage(Stage(21));
        Game.Run(1);
        Assert.False(Game.Service<ScreenManager>().IsVisible(SMItem.SMScreen.MapProgressionPage));
        Assert.Null(Game.Service<UiElementsRegistry>().GetComponent(UiElementId.MapPlayerPin));

        static void AssertPinStandsOn(MapProgressionDot dot)
        {
            Assert.True(Vector3.Distance(dot.Object.Position, Page.PlayerPin.Object.Position) < 0.5f);
            // The end of the last drawn segment must lie within 12 units of the dot, so the course
            // stops where the pin stands.
            Assert.InRange(Vector2.Distance(dot.UiRect.AnchoredPosition, Page.Layout!.ForegroundLine!.DrawnSegments[^1].End), 0, 12);
        }
    }

    [Fact]
    public void ALevelIsShownAsSoonAsItIsReachedOnTheMapAndInTheWorkshop()
    {
        Sail(stage: 14);
        // Holds back the notification cards until the test ends, as a level gained would otherwise
        // bring one up over the page.
        using var noCards = Game.Service<NotificationsBlocker>().DoLock(this);
        Open(SMItem.SMScreen.EquipSlotsUpgradePage);
        GainLevel();
        Assert.Equal("Level 2", Scenes.Find<EquipSlotsUpgradePage>()!.CharacterInfoPanel.LevelText!.Text);

        Game.Open(SMItem.SMScreen.MapProgressionPage, new MapProgressionPage.Argument(Stage(14).Region));
        GainLevel();
        // The second gain lifts the hero from level 2 to 3, so the text must name the experience
        // for level 4.
        Assert.EndsWith($"next level at {Game.Service<CharacterService>().GetExpNeededForLevel(4)}", Page.ExperienceText.Text);

        void GainLevel()
        {
            // Adds exactly what is missing, which makes one level and no more. The amount is asked
            // for anew on each call, because it differs from level to level.
            var missing = Game.Service<CharacterService>().GetRemainingExpNeededForLevelUp();
            Game.Service<InventoryService>().AddItem(Model.Settings.ExperienceItem.ToInventoryItem(missing));
            Game.Frames(2);
        }
    }

    [Fact]
    public void ThePageComesWithoutAMapThatIsStillMissingAndShowsItWhenItArrives()
    {
        Sail(stage: 1);
        var maps = AssetBundlesControl.GetManager(BundleGroups.Regions)!;
        // While the bundles are paused the page must open with no layout, and its dots must follow
        // by themselves once the pause ends.
        maps.IsPaused = true;
        Game.Open(SMItem.SMScreen.MapProgressionPage, new MapProgressionPage.Argument(Stage(21).Region));
        Assert.Null(Page.Layout);

        maps.IsPaused = false;
        Game.RunWithServerUntil(() => Page.Dots.Count > 0);
    }

    [Fact]
    public void OtherRegionsAreTravelledWhollyOrNotAtAllAndVisitsLeaveNothingBehind()
    {
        (int Stage, string Marks, float Travelled, bool HasPin)[] regions =
            [(1, "xxx!", 1, false), (11, "xoo!", 1 / 3f, true), (21, "ooo!", 0, false)];
        Sail(stage: 14);
        var screens = Game.Service<ScreenManager>();
        var counts = Enumerable.Range(0, 99).Select(visit =>
        {
            var (stage, marks, travelled, hasPin) = regions[visit % regions.Length];
            var argument = new MapProgressionPage.Argument(Stage(stage).Region);
            screens.EnqueueGoToState(SMItem.SMScreen.MapProgressionPage, argument, TransitionType.None);
            // Regions repeat after three visits and this detour after two, so each region is
            // visited both ways.
            if (visit % 2 == 1)
            {
                // Left before the course was ever drawn.
                screens.EnqueueGoBack(TransitionType.None)
                    .EnqueueGoToState(SMItem.SMScreen.MapProgressionPage, argument, TransitionType.None);
            }

            var hasArrived = false;
            // Queued behind the transitions, so it runs only when they are done.
            screens.EnqueueAction(() => hasArrived = true);
            Game.RunWithServerUntil(() => hasArrived);
            Game.Frames(3);
            Assert.Equal((marks, travelled, hasPin), (Marks, Page.Layout!.Progress, Page.PlayerPin.Object.Active));
            var count = Page.Object.Tree().Count();
            screens.EnqueueGoBack(TransitionType.None);
            Game.Frames(2);
            Game.AwaitFront(SMItem.SMScreen.BoatingScreen);
            return count;
        }).ToList();
        // The page must have the same number of objects on each of the 99 visits. One left behind
        // per visit would give a different count.
        Assert.Single(counts.Distinct());

        Open(SMItem.SMScreen.MapProgressionPage);
        Assert.Equal("Parasol Atolls", Page.RegionTitle.Text);
        ExpectProblem("without an argument");
    }

    private StageEntry Stage(int number) => Game.Service<Model>().GetStage(number);
}
