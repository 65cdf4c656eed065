/*
 * Lays out the intro comic as a hidden layer over a page and builds the timeline that plays it.
 * Add walks Panels, whose order is the story's: the index picks a panel's name, picture, text and
 * start time. The caller gets the timeline's player and the skip button.
 */
using Tidecall.Content.UI;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>Three pictures that land on a sea chart one after another, each followed by its caption.</summary>
internal static class IntroComic
{
    /// <summary>
    /// Panels start at 0.4, 4.4 and 8.4 seconds, and the whole comic fades from 15.5 to 16, so a
    /// longer beat or a fourth panel may need a greater length.
    /// </summary>
    private const float Beat = 4, Length = 16;

    private static readonly (float X, float Y, float Tilt, float CaptionX)[] Panels =
        [(524, 356, 1.5f, 360), (556, 962, -1.2f, 724), (522, 1574, 0.7f, 698)];

    public static (TimelinePlayer Director, PressReleaseButton Skip) Add(UiRect page)
    {
        var comic = page.Area("Comic").Hidden();
        comic.Add(new UiGroup());
        comic.Backdrop("chart-background");
        var clip = new ClipBuilder("Comic").Value<UiGroup>("", group => group.Alpha, (0, 1), (Length - 0.5f, 1), (Length, 0));
        foreach (var (index, (x, y, tilt, captionX)) in Panels.Index())
        {
            var (name, start) = ($"Panel {index + 1}", 0.4f + index * Beat);
            var panel = comic.Area(name, Around(x, y, 984, 590).Middle);
            panel.Add(new UiGroup());
            panel.LocalEuler = new Vector3(0, 0, tilt);
            var box = panel.Box();
            // Shadow, white paper, ink and picture are stacked in this order. The insets of 19 and
            // 23 leave a line of ink 4 units wide around the picture.
            Sheet(panel, box.Moved(4, 12), Palette.Ink.WithAlpha(0.45f));
            Sheet(panel, box, Color.White);
            panel.Tint(Palette.Ink, box.Inset(19, 19));
            panel.Picture($"intro-comic-{index + 1}", box.Inset(23, 23)).KeepsAspect = false;

            var caption = panel.Area("Caption", Around(captionX, box.EndY - 68, 560, 124)).Faced("tooltip");
            caption.Label(TextRole.CardTitle.Left.Wrapping.Sized(31), caption.Box().Inset(28, 12)).Translated($"Comic_{index + 1}");

            // Panel and caption are found by the names given above. The second panel slides in
            // from the side opposite to the others, and the caption grows once the slide ends, 0.6
            // seconds after the start.
            clip.Eased(Ease.OutCubic).Value<UiGroup>(name, group => group.Alpha, (start, 0), (start + 0.3f, 1))
                .Slide(name, (start, index == 1 ? 420 : -420, 0), (start + 0.6f, 0, 0))
                .Eased(Ease.OutBack).Roll(name, (start, index == 1 ? -7 : 7), (start + 0.7f, 0))
                .Scale($"{name}/Caption", (start + 0.6f, 0), (start + 0.95f, 1));
        }

        return (comic.AddTimeline(clip), comic.PlainButton("Skip", Tone.Sail, At(874, 28, 170, 80).Right).ByBackKey());
    }

    private static void Sheet(UiRect panel, Place place, Color color) => panel.Picture("tooltip", place).Color = color;
}
