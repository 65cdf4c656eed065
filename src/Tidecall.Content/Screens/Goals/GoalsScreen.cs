/*
 * Builds the daily goals page: a countdown plaque, a main goal in the header, a scrolling list of
 * goals and an effect for claiming. Row makes the template from which the list's items come, and
 * Chest makes the single main goal. Both return a GoalView, so the page can treat them alike
 * although they look different. Both also get their own tick from Stamp, while the page has one
 * Burst for any goal.
 */
using Tidecall.Content.Models;
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Audio;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

/// <summary>The page of the daily goals.</summary>
public sealed class GoalsScreen : IContentModule
{
    /// <summary>
    /// Shared by the tick and the burst, so both effects last equally long; their inner key times,
    /// up to 0.35, must stay below it.
    /// </summary>
    private const float ClaimSeconds = 0.7f;
    private const int Sparks = 8;

    public void Build(ContentWriter content)
    {
        var page = new PageFrame("Daily goals", "Daily Goals");
        page.Root.Backdrop("open-sea-background");
        var timer = page.Header.Plaque(Centered(160, 420, 72)).FitWidth(min: 420);
        timer.Picture("icon-clock", Size(44));
        var list = page.Sheet(top: 400).ScrollList(At(68, 604, 956, 1004).Tall, spacing: 12);
        var header = page.Body.Panel(At(32, 260, 1016, 312), Surface.Navy);
        content.Page(SMItem.SMScreen.DailyGoalsPage, page.Root.Add(new DailyGoalsPage
        {
            BackButton = page.BackButton,
            TimerText = timer.Label(TextRole.CardTitle.OnNavy),
            Goals = list.Content.Add(new PoolBasedItemsContainer<GoalView> { ItemTemplate = Row() }),
            MainGoalView = Chest(header),
            ClaimEffect = Burst(page.Body),
        }));
    }

    private static GoalView Row()
    {
        var row = Piece("Goal", 928, 180);
        row.Add(new LayoutElement { MinHeight = 180, PreferredHeight = 180 });
        // The three backs fill the same row, and each goes into the list of one status below. What
        // is shared by the states, such as the description and the teal bar, is in none of those
        // lists.
        var (plain, gold, sunk) = (row.Card(), row.Card(surface: Surface.Gold), row.Well());
        var slot = row.Slot(At(20, 14, 144, 144));
        var description = row.Label(TextRole.CardTitle.Left.Sized(32), At(186, 32, 484, 50));
        // Both bars lie on the same spot and both go into ProgressBars, so they carry the same
        // progress. The gold one is listed under the claim status by its parent object, so that
        // what Bar puts around it is switched along with it.
        var (teal, full) = (row.Bar(At(186, 88, 480, 44)), row.Bar(At(186, 88, 480, 44), "gold"));
        var progress = row.Label(TextRole.Caption.Sized(26), At(186, 88, 480, 44));
        // A second well, at half opacity and listed under the claimed status, dims the row of a
        // goal that is done.
        var veil = row.Well().Require<Image>();
        veil.Alpha = 0.5f;
        var button = row.Area("Button", At(692, 28, 208, 118));
        // The "Go" face is listed apart from the plain card, so the button can be switched without
        // the card. The faces share one tappable area, whose middle is 692 + 104 = 796, where the
        // claimed tick stands too.
        return row.Add(new GoalView
        {
            RewardItem = slot.Root.Add(
                new GoalRewardItemView { Icon = slot.Picture.Hidden(), Background = slot.Frame, QuantityText = slot.Amount }),
            DescriptionText = description,
            ProgressText = progress,
            ProgressBars = [teal, full],
            ObjectsStatusNormal = [plain],
            ObjectsButtonNormal = [button.ButtonFace("Go", Tone.Blue)],
            ObjectsStatusClaim = [gold, full.Object.Parent!, button.ButtonFace("Claim", Tone.Gold)],
            ObjectsStatusClaimed = [sunk, veil.Object, row.Picture("goal-claimed", Around(796, 86, 96)).Object],
            Button = button.Tappable(pressedScale: 0.93f),
            VfxTransform = slot.Root,
            ClaimingEffect = Stamp(row, button.Box()),
        });
    }

    private static GoalView Chest(UiRect header)
    {
        var view = header.Area("Main goal");
        // The mask cuts the rays to the inside of the header: they are 520 high around 410, from
        // 150 to 670, while the window runs from 276 to 556. The chest and the reward are added to
        // the view instead and are not clipped.
        var window = view.Area("Light", header.Box().Inset(16));
        window.Add(new RectMask { CornerRadius = 32 });
        window.Rays(Around(216, 410, 520));
        var chest = view.Picture(null, Around(216, 404, 244));
        chest.Sprite = Treasure.ClosedChest;
        var reward = view.Amount("icon-pearl", TextRole.Heading.Sized(42), Around(216, 520, 240, 68), iconSize: 66);
        view.Text("Captain's chest", TextRole.SailHeading.OnNavy.Sized(44).Left, At(390, 302, 600, 62));
        var bar = view.Bar(At(390, 440, 440, 50), "gold");
        var button = view.Area("Button", At(850, 424, 152, 84));
        return view.Add(new GoalView
        {
            RewardItem = reward.Root.Add(new GoalRewardItemView { Icon = reward.Icon, QuantityText = reward.Label }),
            DescriptionText = view.Label(TextRole.Note.OnNavy.Left.Sized(30), At(390, 362, 600, 46)),
            ProgressText = bar.BarLabel(),
            ProgressBars = [bar],
            ObjectsStatusNormal = [button.ButtonFace("Claim", Tone.Inactive)],
            ObjectsStatusClaim = [button.ButtonFace("Claim", Tone.Gold)],
            ObjectsStatusClaimed = [button.Picture("goal-claimed").Object],
            Button = button.Tappable(pressedScale: 0.93f),
            VfxTransform = chest.Object,
            ClaimingEffect = Stamp(view, button.Box()),
        });
    }

    /// <summary>A tick that slams down on the button.</summary>
    private static TimelinePlayer Stamp(UiRect view, Place button)
    {
        var effect = view.Area("Claiming").Hidden();
        effect.Picture("goal-claimed", Around(button.MiddleX, button.MiddleY, 112)).Named("Tick");
        // The tick starts at 2.4 times its size, undershoots to 0.9 at 0.18 seconds and settles at
        // 1 by 0.3. It does not play on enable, so it has to be started through ClaimingEffect.
        return effect.AddTimeline(new ClipBuilder("Stamp", ClaimSeconds).Smooth()
            .Scale("Tick", (0, 2.4f), (0.18f, 0.9f), (0.3f, 1))
            .Alpha<Image>("Tick", tick => tick.Color, (0, 0), (0.12f, 1)));
    }

    /// <summary>Light and sparks around the reward.</summary>
    private static TimelinePlayer Burst(UiRect body)
    {
        // Centred on 0, 0 because the effect belongs to no particular goal; it has to be moved to
        // the claimed reward before it is activated.
        var effect = body.Area("Claim effect", Around(0, 0, 520)).Hidden();
        effect.Picture("rays").Named("Light");
        var clip = new ClipBuilder("Claim").Eased(Ease.OutCubic)
            .Scale("Light", (0, 0.2f), (ClaimSeconds, 1.1f))
            .Roll("Light", (0, 0), (ClaimSeconds, -40))
            .Alpha<Image>("Light", light => light.Color, (0.35f, 1), (ClaimSeconds, 0));
        for (var i = 0; i < Sparks; i++)
        {
            // SinCos returns the sine first. The sparks are 45 degrees apart: number 0 flies to
            // (190, 0), number 1 to about (134, 134) and number 2 to (0, 190).
            var (name, (sin, cos)) = ($"Spark {i}", MathF.SinCos(i * MathF.Tau / Sparks));
            effect.Picture("glow", Around(0, 0, 96)).Named(name).Color = Palette.Gold;
            // The clip finds a spark by its name, so this must be the name given to the picture. A
            // spark keeps its size until 0.3 seconds and then shrinks to nothing as it arrives.
            clip.Slide(name, (0, 0, 0), (ClaimSeconds, cos * 190, sin * 190)).Scale(name, (0.3f, 1), (ClaimSeconds, 0));
        }

        var timeline = new TimelineBuilder(clip)
            .Control("", 0, ClaimSeconds)
            .Cue(0.1f, new PlayAudioInTimelineBehaviour { AudioTrack = Tracks.Get("goal-done") });
        // Activating the effect plays it, and it deactivates itself at the end, so it can be
        // activated again for the next claim.
        return effect.AddTimeline(timeline, playOnEnable: true, deactivateAtEnd: true);
    }
}
