/*
 * Builds two popups and registers them: one shows a member's hero, gear and stats above a row of
 * members to pick from, the other tells the player that the team has changed. The change popup
 * holds three panels made hidden by one helper and laid over the same area, with a shared confirm
 * button on their lower edge. The builders place the parts and pass references to the game's popup
 * components, which get empty labels to fill. Places on a panel are given in screen units, not
 * relative to that panel, while a cell sized by its row measures from its own box.
 */
using Tidecall.Content.Sound;
using Tidecall.Content.UI;
using Tidecall.Game.Audio;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;

namespace Tidecall.Content.Screens;

public sealed class TeamPopups : IContentModule
{
    /// <summary>
    /// Both the lower edge of the news panels and the middle of the confirm button, which is 128
    /// high and so reaches 64 above and 64 below the edge.
    /// </summary>
    private const float NewsBottom = 1346;

    public void Build(ContentWriter content)
    {
        content.Popup(SMItem.SMPopup.TeamDetailsPopup, Details());
        // A tap outside must not dismiss the news, so this popup is left through its own controls.
        content.Popup(SMItem.SMPopup.TeamChangePopup, Change(), closesOnTapOutside: false);
    }

    private static TeamDetailsPopup Details()
    {
        var popup = new PopupFrame("Team details", top: 268, height: 1404);
        var panel = popup.Panel;
        var name = popup.Ribbon("", width: 700);
        popup.CloseButton();

        var window = At(104, 444, 872, 656);
        var view = panel.Area("Window", window.Inset(8));
        // The sea picture is as large as the screen and starts at 308, above the window's top at
        // 444. Without the mask it would spill over the heading and the stats.
        view.Add(new RectMask { CornerRadius = 40 });
        view.Picture("open-sea-background", At(0, 308, ScreenWidth, ScreenHeight));
        view.Rays(Around(540, 760, 1100)).Color = Color.White.WithAlpha(0.5f);
        view.Picture("team-raft", Around(540, 1000, 440, 205));
        // Turned so far that even a lantern on its crook hangs beside the gear, not behind it.
        var figure = view.HeroStage(
            window.Inset(8), new Shot(PixelsPerMetre: 185, GroundY: 990), turnsByDrag: true, slots: [(Vector3.Zero, -40)]);
        // Added after the view, so that the frame covers the 8 units by which the view is set in
        // from the window.
        panel.Picture("card-frame", window);

        var heading = panel.Row(At(120, 350, 620, 86), spacing: 14, align: 0);
        // The gear slots stand 32 inside the window on both sides: 104 + 32 = 136 on the left, and
        // 976 - 32 - 176 = 768 on the right. Move the window and these numbers must follow, as
        // they are not derived from it.
        var character = panel.Add(new CharacterView
        {
            CharacterInfoPanel = heading.Add(new CharacterInfoPanel
            {
                PlayerNameText = name,
                ClassIcon = heading.Picture(null, Size(82)),
                ClassText = heading.Label(TextRole.CardTitle.Sized(36)),
                LevelText = heading.Label(TextRole.Note.Sized(30) with { Fit = TextFit.Shrink }),
            }),
            PowerScoreText = panel.PowerPlaque(At(764, 356, 200, 72)),
            CharacterStatsView = panel.StatLines(At(108, 1116, 864, 330)),
            AllSlots = new[]
            {
                (Type: EquipmentSlotType.Weapon, X: 136, Y: 610), (Type: EquipmentSlotType.Armor, X: 136, Y: 820),
                (Type: EquipmentSlotType.Accessory, X: 768, Y: 610), (Type: EquipmentSlotType.Ride, X: 768, Y: 820),
            }.ToDictionary(slot => slot.Type, slot => panel.GearSlot(slot.Type, At(slot.X, slot.Y, 176, 176))),
        });

        // The collection expression runs the Select at once, so the cells join the row in index
        // order and the views keep that same order.
        var members = panel.Row(At(108, 1470, 864, 170), spacing: 8);
        var picker = members.Add(new TeamCharactersPanel
        {
            ShowPlayerCharacter = true,
            MembersViews = [.. Enumerable.Range(0, TeamService.TeamSize).Select(index => Member(members.Area("Member", Size(170)), index))],
        });
        return popup.Root.Add(new TeamDetailsPopup { CharacterView = character, Character3Dui = figure, TeamCharactersPanel = picker });
    }

    private static TeamCharactersPanelItem Member(UiRect cell, int index)
    {
        var box = cell.Box();
        // The first cell gets no id; the others count up from OtherCharacter1Avatar, so index 2
        // gets the value one above it. This needs the ids of the other avatars to follow one
        // another without a gap in the enum.
        var id = index == 0 ? UiElementId.None : UiElementId.OtherCharacter1Avatar + (index - 1);
        // The chosen mark fills the cell and is made before the porthole, which is set in by 20.
        // The mark therefore shows as a rim around a 130 wide porthole in a 170 wide cell.
        return cell.Add(new TeamCharactersPanelItem
        {
            Selected = cell.Picture("team-chosen").Object,
            CharacterView = cell.HeroPorthole(box.Inset(20), showsEmblem: false),
            Button = cell.Tappable(pressedScale: 0.94f).WithId(id),
        });
    }

    private static TeamChangePopup Change()
    {
        var screen = Screen("Team change");

        // Larger than the window, which it must cover while the popup grows into place.
        var cover = screen.Area("Cover").Inset(-240);
        cover.Backdrop("chart-background");
        var body = screen.Area("Body", At(0, 0, ScreenWidth, ScreenHeight).Middle);
        var rays = body.Rays(Around(540, 700, 1300));

        // This heading starts empty and is handed to the popup along with its message. The other
        // two panels have fixed headings, so their title labels are discarded.
        var (update, updateTitle, updateMessage) = News(body, "", "ribbon-teal", top: 566);
        var swap = update.Area("Swap", Centered(684, TeamParts.SwapWidth, TeamParts.SwapHeight)).AsSwap(hasLeft: true);

        var (joined, _, joinedMessage) = News(body, "A new crew!", "ribbon-gold", top: 712);
        var crew = joined.Card(Centered(830, 808, 262), Surface.Gold);
        var leader = crew.Area("Leader");
        leader.Picture("team-leader", Around(416, 942, 40));
        // Made ahead of the porthole, because HeroPorthole takes the label that is to show the
        // hero's name.
        var leaderName = leader.Label(TextRole.CardTitle.Left.Sized(28).In(Palette.SecondText), At(444, 922, 460, 40));

        var (arrivals, _, arrivalsMessage) = News(body, "New crewmates!", "ribbon-teal", top: 706);
        var cards = arrivals.Row(Centered(812, 860, 300), spacing: 8);
        // Initializers run in written order, so the button joins the body after the three panels
        // and lies over their lower edge.
        return screen.Add(new TeamChangePopup
        {
            OpaqueView = cover,
            TransparentView = rays.Object,
            TeamUpdateContent = update,
            TeamUpdateView = swap,
            TeamUpdateTitle = updateTitle,
            TeamUpdateMessage = updateMessage,
            JoinedTeamContent = joined,
            NewTeamLeaderView = leader.Add(new TeamMemberSummaryView { Summary = leader.HeroPorthole(Around(266, 946, 188), leaderName) }),
            NewTeamName = crew.Label(TextRole.SailHeading.Left.Sized(44), At(398, 858, 520, 60)),
            NewTeamPower = crew.PowerPlaque(At(398, 974, 236, 70)),
            JoinedTeamMessage = joinedMessage,
            NewPlayersContent = arrivals,
            NewPlayersViews = [.. Enumerable.Range(0, TeamService.TeamSize - 1)
                .Select(_ => cards.Area("Newcomer", Size(262, 300)).AsMemberCard(top: 6, size: 178, textSize: 30))],
            NewPlayersMessage = arrivalsMessage,
            ConfirmButton = body.Button("Ahoy!", Tone.Gold, Around(540, NewsBottom, 420, 128)).WithId(UiElementId.TeamChangeConfirmButton),
        });
    }

    /// <summary>All panels end on one line, where the button stands.</summary>
    private static (UiRect Panel, Label Title, Label Message) News(UiRect body, string title, string ribbon, float top)
    {
        // The height follows from the top: 566 gives 1346 - 566 = 780, and 712 gives 634. A new
        // panel needs only its top to end level with the others.
        var panel = body.Panel(Centered(top, 952, NewsBottom - top)).Hidden();
        panel.Add(new PlayAudioComponent { Track = Tracks.Get("sailor-up") });
        var heading = panel.Ribbon(title, Centered(top - 60, 820, 136), ribbon);
        // The message keeps one place for all panels, from 1116 to 1246, which leaves 36 above the
        // button's top at 1282. What a panel shows above it has to end by 1116; the newcomers' row
        // comes closest, at 812 + 300 = 1112.
        return (panel, heading, panel.Label(TextRole.Body.Sized(34), Centered(1116, 780, 130)));
    }
}
