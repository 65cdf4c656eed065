/*
 * Builds the templates for the bars that follow fighters across the screen. Small and Boss lay out
 * the frame, the energy bar and the row of statuses, and Boss adds a portrait, level, name and
 * value. Both pass their parts to Bar, which makes the moving fills and joins everything in one
 * HealthBarWidget. Fill and Gauge turn a sprite into a bar that a slider animates.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Battles;
using Tidecall.Game.UI;
using Tidecall.Game.World;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Battles;

/// <summary>The bars over sailors, monsters and bosses.</summary>
internal static class HealthBars
{
    /// <summary>
    /// The argument completes the name of a sprite, so "enemy" needs a picture called
    /// "bar-mini-enemy".
    /// </summary>
    public static HealthBarWidget Small(string fill)
    {
        var root = Piece("Health bar", 124, 24);
        var energy = root.MiniBar(At(14, 19, 96, 18), "energy");
        var frame = root.Area("Health").Faced("bar-mini");
        return Bar(root, frame, $"bar-mini-{fill}", rim: 4, energy, root.Row(At(-38, -42, 200, 40), spacing: 2), iconSize: 40);
    }

    public static HealthBarWidget Boss()
    {
        var root = Piece("Boss bar", 560, 72);
        var energy = root.MiniBar(At(60, 72, 270, 24), "energy");
        var frame = root.Area("Health").Faced("bar-large");
        var statuses = root.Row(At(344, 74, 216, 52), spacing: 4, align: 0);
        var caption = root.Add(new HealthBarCaption
        {
            Portrait = root.Portrait(Around(-12, 30, 144), ring: "porthole-boss"),
            LevelText = root.LevelBadge(Around(-58, 88, 63, 70)),
            NameText = root.Label(TextRole.Heading.Left, At(64, -52, 490, 56)),
            ValueText = root.Label(TextRole.Number, At(60, 10, 470, 50)),
            ValueTextFormat = "{0:0} / {1:0}",
        });
        return Bar(root, frame, "bar-fill-enemy", rim: 11, energy, statuses, iconSize: 52, caption);
    }

    private static HealthBarWidget Bar(
        UiRect root, UiRect frame, string fill, float rim, Image energy, UiRect statuses, float iconSize, HealthBarCaption? caption = null)
    {
        // What was just lost stays white for a moment.
        var lag = Gauge(Fill(frame, "bar-lag", rim), new() { Delay = 0.3f, GaugeDuration = 0.3f });
        // Created after the lag and so placed after it in the frame. It drops within 0.08 s, while
        // the lag waits 0.3 s and then takes 0.3 s, which leaves the lost part visible between
        // them.
        var health = Gauge(Fill(frame, fill, rim), new() { Delay = 0, GaugeDuration = 0.08f });
        var charge = Gauge(energy, new() { Delay = 0, GaugeDuration = 0.15f });

        // A template outside the tree. The layout element tells the row of statuses how much room
        // a copy needs.
        var status = Piece("Status", iconSize, iconSize);
        status.Add(new LayoutElement { PreferredWidth = iconSize, PreferredHeight = iconSize });
        // The caption is an animator too and joins the list, so it is driven along with the
        // gauges. Small bars have none and pass two.
        return root.Add(new HealthBarWidget
        {
            Animators = caption is null ? [health, lag] : [health, lag, caption],
            Caption = caption,
            WorldFollower = root.Add(new WorldToUiFollower { Container = root }),
            CanvasGroup = root.Add(new UiGroup()),
            SkillBar = energy.Object.Parent!.Add(new ValueAnimatorsGroup { Animators = [charge] }),
            StatusContainer = statuses,
            StatusTemplate = status.Add(new StatusWidget { Icon = status.Picture(null) }),
        });
    }

    private static Image Fill(UiRect frame, string sprite, float rim)
    {
        var image = frame.Picture(sprite);
        // The inset keeps the fill within the frame's border, so the rim must suit the frame's
        // sprite.
        image.UiRect.Inset(rim);
        image.Fill = ImageFill.Bar;
        return image;
    }

    /// <summary>
    /// Slider and animator sit on the fill's own object: the animator moves the slider, and the
    /// slider sets how much of the image shows.
    /// </summary>
    private static SliderValueAnimator Gauge(Image fill, ValueGaugeAnimationSettings motion) =>
        fill.Object.Add(new SliderValueAnimator { Slider = fill.Object.Add(new Slider { Fill = fill }), Settings = motion });
}
