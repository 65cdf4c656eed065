/*
 * Builds the overlay with two banners, a small one for a single finished goal and a large one for
 * the whole set, and registers it on the top layer without taking taps. Both banners get their
 * entrance from Enter, which joins a clip and a sound in a timeline.
 */
using Tidecall.Content.Models;
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Audio;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The banners for one goal done, and for all of them.</summary>
public sealed class GoalBanners : IContentModule
{
    public void Build(ContentWriter content)
    {
        var screen = Screen("Goal banner");
        var normal = screen.Panel(At(170, 152, 734, 188), Surface.Navy);
        normal.Picture("icon-goals", Around(262, 244, 136));
        normal.Picture("goal-claimed", Around(312, 290, 68));
        normal.Label(TextRole.SailHeading.Left.Sized(40).In(Palette.Gold), At(364, 186, 500, 56)).Translated("DailyGoal_Completed");
        var description = normal.Label(TextRole.CardTitle.OnNavy.Left.Sized(32), At(364, 246, 500, 48));
        Enter(normal, "goal-done", new ClipBuilder("Drop").Eased(Ease.OutBack).Slide("", (0, 0, 200), (0.35f, 0, 0)));

        var main = screen.Area("All done", Centered(120, 780, 420));
        main.Rays(Around(540, 260, 620));
        main.Picture(null, Around(540, 244, 220)).Sprite = Treasure.ClosedChest;
        main.Ribbon("", Centered(328, 780, 136), "ribbon-gold").Translated("DailyGoals_Completed");
        var mainDescription = main.Plaque(Centered(454, 560, 76)).Label(TextRole.CardTitle.OnNavy);
        Enter(main, "reward-open", new ClipBuilder("Pop").Eased(Ease.OutBack).Scale("", (0, 0.6f), (0.35f, 1)));

        // The banners are handed over hidden, and their timelines play on enable, so activating
        // one is enough to start its motion and sound. The description labels stand in the same
        // order as the banners, normal first.
        var overlay = screen.Add(new GoalNotificationOverlay
        {
            NormalGoalBanner = normal.Hidden(), MainGoalBanner = main.Hidden(), GoalDescriptionTexts = [description, mainDescription],
            AutoCloseTime = 4, AutoCloseTimeMain = 5,
        });
        content.Overlay(SMItem.SMOverlay.GoalNotificationOverlay, overlay, OverlayLayer.Top, takesTaps: false);
    }

    /// <summary>
    /// The sound is cued 0.05 seconds into the entrance. The clips use an empty path, which means
    /// the banner itself, so they work whatever the banner is called.
    /// </summary>
    private static void Enter(UiRect banner, string sound, ClipBuilder clip) => banner.AddTimeline(
        new TimelineBuilder(clip).Cue(0.05f, new PlayAudioInTimelineBehaviour { AudioTrack = Tracks.Get(sound) }), playOnEnable: true);
}
