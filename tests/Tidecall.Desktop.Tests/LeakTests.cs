/*
 * Repeats long tours through the game and fails if resources keep piling up. Each test hands one
 * round of play to StaysFlat, which runs it many times and takes counts of textures, meshes, scene
 * objects and heap bytes. Rounds move between screens through GoTo, which asks for a screen and
 * steps the game until it is in front. Painting is done by hand, because only what is drawn
 * reaches the graphics card.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.World;
using Tidecall.Scripted;
using Xunit.Abstractions;

namespace Tidecall.Desktop.Tests;

/// <summary>Plays and draws the whole game, and watches what stays behind on the graphics card, in the scenes and on the heap.</summary>
[Collection(nameof(OnScreen))]
public sealed class LeakTests : IDisposable
{
    /// <summary>
    /// Seconds of game time per step; long steps keep hundreds of transitions affordable.
    /// </summary>
    private const float LongFrame = 0.1f;
    /// <summary>
    /// Number of rounds in each group that is compared. StaysFlat needs at least three times as
    /// many rounds, here 12, to fill a warm-up, an early and a late group without overlap.
    /// </summary>
    private const int Window = 4;

    private static readonly RenderQuality Plain = new(1, HasBloom: false);

    private readonly GameWindow window = new("Test");
    private readonly TestGame game = new();
    private readonly Painter painter;
    private readonly ITestOutputHelper output;

    public LeakTests(ITestOutputHelper output)
    {
        this.output = output;
        // The painter needs the window, which the field initialisers have already made. Dispose
        // goes the other way and closes the window last.
        painter = new Painter();
        game.Start().ToSea().ClosePopups();
        Device.Current.ScreenSize = new Vector2(108, 192);
    }

    public void Dispose()
    {
        game.Dispose();
        painter.Dispose();
        window.Dispose();
    }

    [Fact]
    public void A_hundred_visits_to_each_page_leave_nothing_behind()
    {
        game.InHarbour().GiveGear(20);
        game.GiveSkills(6);
        var mechanics = game.Service<MechanicsAvailabilityService>();
        // Fixed at priority 100, so that entries of lower priority can't change these two settings
        // during the rounds.
        mechanics.DailyGoals.SetValue(true, priority: 100);
        mechanics.Notifications.SetValue(false, priority: 100);

        StaysFlat(rounds: 100, () =>
        {
            foreach (var page in TestGame.MetaPages)
                Visit(page);
            painter.Paint(Plain);
        });
    }

    [Fact]
    public void A_hundred_region_changes_leave_nothing_behind()
    {
        var (stages, world) = (game.Service<MainStageService>(), Scenes.Find<WorldManager>()!);

        // Backwards, so that the first step already leaves the region where the game begins.
        var regions = game.Service<Model>().Cache.RegionsSorted.Reverse<RegionEntry>().ToArray();
        // The added round makes up for the integer division: 7 regions, for example, give 14 + 1
        // rounds and 105 changes, never fewer than 100.
        var (rounds, announcements, wasAnnounced) = (100 / regions.Length + 1, 0, false);
        // The card comes and goes while RunUntil is stepping, so it can only be caught and painted
        // from within the steps.
        game.Stepped += DrawAnnouncement;

        StaysFlat(rounds, () =>
        {
            foreach (var region in regions)
            {
                game.JumpToStage(stages.GetRegionStages(region)[0].StageNumber);
                game.RunUntil(() => !world.IsInRegionTransition, seconds: 60, LongFrame);
                game.ClosePopups();
                painter.Paint(Plain);
                Visit(SMItem.SMScreen.MapProgressionPage);
            }
        });
        // Expects one card for each jump, which also proves that the cards were painted and not
        // passed over.
        Assert.Equal(rounds * regions.Length, announcements);

        void DrawAnnouncement()
        {
            var screens = game.Service<ScreenManager>();

            // An offer that nobody closes would keep the next region's card waiting.
            if (screens.IsVisible(SMItem.SMPopup.PromoTriggerPopup))
                screens.HidePopup(SMItem.SMPopup.PromoTriggerPopup);
            var isAnnounced = screens.IsVisible(SMItem.SMPopup.RegionUnlockedPopup);
            // Counts only the step on which the card appears; it stays visible over many steps.
            if (isAnnounced && !wasAnnounced)
            {
                announcements++;
                painter.Paint(Plain);
            }

            wasAnnounced = isAnnounced;
        }
    }

    /// <summary>
    /// Opens a page, gives it three long frames, paints it and returns to the boating screen, so
    /// that the page is both built up and left again within the round.
    /// </summary>
    private void Visit(SMScreenItemName page)
    {
        GoTo(page, game.ArgumentFor(page));
        game.Run(3 * LongFrame, LongFrame);
        painter.Paint(Plain);
        GoTo(SMItem.SMScreen.BoatingScreen);
    }

    private void GoTo(SMScreenItemName page, object? argument = null)
    {
        game.Service<ScreenManager>().EnqueueGoToState(page.Name, argument, TransitionType.Default);
        game.RunUntil(() => game.IsInFront(page), seconds: 120, LongFrame);
    }

    /// <summary>
    /// Holds the lowest of the last rounds against the highest of the early ones, because creatures and scenery come and go. The
    /// margins are for those that are met late, and lie well below what one thing lost in every round would add.
    /// </summary>
    private void StaysFlat(int rounds, Action play)
    {
        var counts = new List<Counts>(rounds);
        for (var round = 0; round < rounds; round++)
        {
            play();
            Assert.Empty(game.Problems);
            // The captured log would otherwise grow with the rounds and show up as a leak on the
            // heap.
            game.Log.Clear();
            // Keeps the first eight and the last four rounds. Only these pay for the full
            // collection that GetTotalMemory(true) forces.
            if (round < 2 * Window || round >= rounds - Window)
                counts.Add(new(painter.Textures.Count, painter.World.ResourceCount, Scenes.Objects().Count(), GC.GetTotalMemory(true)));
        }

        // Written before the comparison, so that the figures are there when it fails.
        output.WriteLine(string.Join('\n', counts));
        // Drops the first four rounds as warm-up. Of 100 rounds, counted from 0, 4 to 7 are held
        // against 96 to 99, so one texture lost per round would add at least 89, against a margin
        // of 2.
        var (early, late) = (counts[Window..^Window], counts[^Window..]);
        // Runs all four comparisons even if one fails, so that a leak shows in everything it
        // touches.
        Assert.Multiple(
            () => Compare("Textures", count => count.Textures, margin: 2),
            () => Compare("Meshes and targets", count => count.Meshes, margin: 8),
            () => Compare("Scene objects", count => count.Objects, margin: 15),
            () => Compare("Bytes on the heap", count => count.Bytes, margin: 1_500_000));

        void Compare(string what, Func<Counts, long> of, long margin) =>
            Assert.True(late.Min(of) <= early.Max(of) + margin, $"{what} grew from {early.Max(of)} to {late.Min(of)}.");
    }

    private sealed record Counts(int Textures, int Meshes, int Objects, long Bytes);
}
