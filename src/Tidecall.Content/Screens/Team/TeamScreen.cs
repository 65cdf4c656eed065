/*
 * Builds the team page: a tab bar over three hidden sheets, for the player's own team, for finding
 * a team and for finding a player. The menu bar component receives the tabs and the sheets keyed
 * by tab type. Each sheet gives a pool based container one row template, built apart from the page
 * by a row method, so row coordinates start at zero while sheet coordinates are those of the
 * screen. The two search sheets get their field, buttons, remark and list from one nested class,
 * and so share a layout.
 */
using Tidecall.Content.UI;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using static Tidecall.Content.UI.Kit;
using static Tidecall.Game.Screens.TeamManagementPage;

namespace Tidecall.Content.Screens;

/// <summary>The team page: its three sheets and their rows.</summary>
public sealed class TeamScreen : IContentModule
{
    /// <summary>
    /// MemberWidth is also the width of the search lists, which leaves result rows 28 narrower than
    /// their list. SeatStep spaces the painted seats and is the width of the member template too,
    /// which keeps the two in line.
    /// </summary>
    private const float SheetTop = 264, MemberWidth = 944, ResultWidth = 916, SeatStep = 148;

    public void Build(ContentWriter content)
    {
        var page = new PageFrame("Team", "Crew");
        page.Root.Backdrop("open-sea-background");
        var sheet = page.Sheet(SheetTop);
        var tabs = page.Body.Tabs(
            72, 936, SheetTop, (TabType.Team, "My crew"), (TabType.FindTeam, "Find crew"), (TabType.FindPlayer, "Find players"));
        // The id is found by adding the tab's enum value to the first id, so the ids must stand in
        // the same order as the values of TabType. Reordering either enum alone would give tabs
        // the wrong ids.
        foreach (var tab in tabs)
            tab.Button.WithId(UiElementId.TeamManagementMenuButtonTeam + (int)tab.ScreenType);

        // A new tab needs an entry in the tab list and one here under the same type, as well as an
        // id that fits the sum above. The sheets start hidden, and showing one is left to the menu
        // bar.
        var bar = page.Body.Add(new MenuBar<TabType>
        {
            Buttons = tabs,
            SheetByType = new()
            {
                [TabType.Team] = MyTeam(sheet.Area("My team").Hidden()),
                [TabType.FindTeam] = FindTeam(sheet.Area("Find team").Hidden()),
                [TabType.FindPlayer] = FindPlayer(sheet.Area("Find players").Hidden()),
            },
        });
        content.Page(
            SMItem.SMScreen.TeamManagementPage,
            page.Root.Add(new TeamManagementPage { BackButton = page.BackButton, InfoButton = page.InfoButton(), MenuBar = bar }));
    }

    private static TeamManagementPageMyTeamSheet MyTeam(UiRect sheet)
    {
        // The gap between the two chips takes up the spare width, so the team's id stays at the
        // left end and the player's own at the right. Their tooltips lean to opposite sides to
        // match.
        var ids = sheet.Row(At(80, 394, 920, 58), spacing: 8);
        var teamId = IdButton(ids, "TeamManagementPage_Tooltip_TeamIdCopiedToClipboard", TooltipOrientation.UpRight);
        ids.Gap();
        var ownId = IdButton(ids, "TeamManagementPage_Tooltip_CharacterIdCopiedToClipboard", TooltipOrientation.UpLeft);
        sheet.Text("The leader can swap a member for another player.", TextRole.Note.Left, At(84, 1500, 420, 88).Bottom);
        // The unlock condition is passed as two names in text. Taking them with nameof lets a
        // rename of the member carry over, where a plain string would silently stop matching.
        return sheet.Add(new TeamManagementPageMyTeamSheet
        {
            TeamName = sheet.Label(TextRole.SailHeading.Left.Sized(46), At(80, 310, 660, 64)),
            TeamPower = sheet.PowerPlaque(At(790, 304, 212, 72)),
            TeamId = teamId.Label,
            TeamIdButton = teamId.Button,
            CharacterId = ownId.Label,
            CharacterIdButton = ownId.Button,
            ItemsContainer = sheet.Column(At(68, 474, MemberWidth, 970), spacing: 14)
                .Add(new PoolBasedItemsContainer<TeamManagementPageMyTeamSheetItem> { ItemTemplate = MemberRow() }),
            LeaveButton = sheet.Button("Leave", Tone.Coral, At(700, 1484, 298, 118).Bottom, "icon-exit").UnlockedBy(
                nameof(MechanicsAvailabilityService.LeaveTeam), nameof(Settings.TeamManagementFullUnlockCondition),
                "TeamManagementPage_Tooltip_LeaveButtonUnavailable", TooltipOrientation.UpLeft),
        });
    }

    /// <summary>
    /// The label comes back empty for the page to fill with the id, and the button covers the whole
    /// chip, not just the copy icon. The key names the text of the tooltip that belongs to the
    /// button.
    /// </summary>
    private static (UberUiComponent Button, Label Label) IdButton(UiRect row, string copiedKey, TooltipOrientation side)
    {
        // Width zero is a start, not a limit: as a row, the chip grows with its label and icon.
        var chip = row.Well(Size(0, 58)).AsRow(spacing: 10, new Padding(18, 0, 20, 0));
        var label = chip.Label(TextRole.Note with { Fit = TextFit.Shrink });
        chip.Picture("icon-copy", Size(40));
        var button = chip.Tappable();
        button.Tooltip.Data = AvailabilityConditionTooltipData.ByLocalizationKey(copiedKey, side);
        return (button, label);
    }

    private static TeamManagementPageMyTeamSheetItem MemberRow()
    {
        var row = Piece("Member", MemberWidth, 232);
        // Two backgrounds of the same size, made first so that they lie behind the rest of the
        // row. Both are handed to the item, which can show the gold one for the player and the
        // plain one for others.
        var (own, other) = (row.Card(surface: Surface.Gold), row.Card());
        var name = row.Label(TextRole.CardTitle.Left.Sized(40), At(222, 44, 380, 56));
        var experience = row.Bar(At(222, 150, 330, 32), "exp");
        // Takes the name and the bar made above, so both must exist by now. The porthole is in
        // turn needed below, where LastOnline moves its presence dots into the group of the
        // last-seen line.
        var hero = row.HeroPorthole(Around(112, 104, 160), name, experience, showsPresence: true);
        var status = row.Row(At(222, 98, 380, 40), spacing: 6, align: 0);
        // Aligned to its end at 600 + 310 = 910, so a longer power number grows to the left and
        // the button keeps its place.
        var end = row.Row(At(600, 60, 310, 104), spacing: 30, align: 1);
        return row.Add(new TeamManagementPageMyTeamSheetItem
        {
            Outline = row.Outline(),
            ContainerSelf = own,
            ContainerOther = other,
            CharacterSummaryView = hero,
            LeaderMark = status.Picture("team-leader", Size(38)).Object,
            TeamMemberStatus = status.Label(TextRole.CardTitle.Left.Sized(26).In(Palette.SecondText)),
            LastOnlineView = hero.LastOnline(At(222, 140, 420, 38)),
            Power = end.Power(Size(0, 52), TextRole.SailHeading.Right.Sized(36)),
            Button = end.Button(null, Tone.Coral, Size(102, 104), "team-replace"),
        });
    }

    private static TeamManagementPageFindTeamSheet FindTeam(UiRect sheet)
    {
        var search = new SearchParts(sheet, "Enter a crew ID");
        // The results group sits on the rows and not on the list, so the remark, a sibling of the
        // rows, is not affected by what is done to the group.
        return sheet.Add(new TeamManagementPageFindTeamSheet
        {
            SearchField = search.Field,
            SearchButton = search.Search,
            RefreshButton = search.Refresh.WithId(UiElementId.TeamManagementPageRefreshTeamsList),
            SearchError = search.Remark,
            ScrollView = search.List,
            Results = search.Rows.Add(new UiGroup()),
            ItemsContainer = search.Rows.Add(new PoolBasedItemsContainer<TeamManagementPageFindTeamSheetItem> { ItemTemplate = CrewRow() }),
        });
    }

    private static TeamManagementPageFindTeamSheetItem CrewRow()
    {
        var row = Piece("Crew", ResultWidth, 300).Faced("card-sail");
        var heading = row.Row(At(30, 20, 690, 52), spacing: 18, align: 0);
        // The painted seats must lie exactly under the pooled members. Those start at 18 and are
        // 148 wide with no spacing, so seat 1 has its middle at 18 + 148 + 74 = 240, which is also
        // 92 + 148. Vertically, 84 + 65 gives the same 149. A member's porthole, 130 wide, covers
        // the 124 wide seat, and a seat without a member stays in sight.
        for (var seat = 0; seat < TeamService.TeamSize; seat++)
            row.Picture("team-seat", Around(92 + seat * SeatStep, 149, 124));

        var card = Piece("Member", SeatStep, 196);
        var member = card.Add(new TeamMemberSummaryView
        {
            Summary = card.HeroPorthole(Around(SeatStep / 2, 65, 130), showsEmblem: false),
            Power = card.Power(Around(SeatStep / 2, 164, SeatStep, 34), TextRole.SailHeading.Sized(24)),
        });
        // Shared by the join button and the mark of a full team, which stand in the same spot, so
        // the two are meant to be shown in turn.
        var action = At(674, 114, 216, 118);
        // The order of these initializers matters: the name joins the heading before the stage
        // tag, so the tag follows the name. Swapping the lines would swap them on the screen.
        return row.Add(new TeamManagementPageFindTeamSheetItem
        {
            Outline = row.Outline(),
            TeamName = heading.Label(TextRole.CardTitle.Left.Sized(36)),
            StageNamePanel = heading.StageTag(),
            TeamPower = row.Power(At(720, 20, 170, 52), TextRole.SailHeading.Right.Sized(33)),
            CharactersContainer = row.Row(At(18, 84, SeatStep * TeamService.TeamSize, 196), spacing: 0, align: 0)
                .Add(new PoolBasedItemsContainer<TeamMemberSummaryView> { ItemTemplate = member }),
            FullMark = row.Label(TextRole.CardTitle.In(Palette.SecondText), action)
                .Translated("TeamManagementPageFindTeamSheet_Text_TeamFull").Object,
            Button = row.Button("Join", Tone.Gold, action),
        });
    }

    private static TeamManagementPageFindPlayerSheet FindPlayer(UiRect sheet)
    {
        var search = new SearchParts(sheet, "Enter a player's ID");
        // A piece of its own, not a child of the sheet. The swap takes the upper 400 of its 560,
        // and the explanation stands below it from 440 to 548.
        var swap = Piece("Swap", TeamParts.SwapWidth, 560);
        var explanation = swap.Label(TextRole.Body.Sized(34), At(140, 440, 560, 108));
        return sheet.Add(new TeamManagementPageFindPlayerSheet
        {
            SearchField = search.Field,
            SearchButton = search.Search,
            RefreshButton = search.Refresh,
            SearchError = search.Remark,
            ScrollView = search.List,
            Results = search.Rows.Add(new UiGroup()),
            ItemsContainer =
                search.Rows.Add(new PoolBasedItemsContainer<TeamManagementPageFindPlayerSheetItem> { ItemTemplate = PlayerRow() }),
            ReplacePlayerConfirmationContent = swap.AsSwap(hasLeft: false, explanation),
        });
    }

    /// <summary>
    /// The three lines of text are stacked by hand: the heading ends at 86, the last-seen line runs
    /// from 90 to 128, and the power begins at 128. The heading ends at 684, just short of the
    /// button at 694.
    /// </summary>
    private static TeamManagementPageFindPlayerSheetItem PlayerRow()
    {
        var row = Piece("Player", ResultWidth, 222).Faced("card-sail");
        var heading = row.Row(At(208, 34, 476, 52), spacing: 12, align: 0);
        var hero = row.HeroPorthole(Around(108, 98, 158), heading.Label(TextRole.CardTitle.Left.Sized(36)), showsPresence: true);
        var power = row.Power(At(208, 128, 300, 48), TextRole.SailHeading.Left.Sized(32));
        return row.Add(new TeamManagementPageFindPlayerSheetItem
        {
            Outline = row.Outline(),
            SummaryView = row.Add(new TeamMemberSummaryView { Summary = hero, Power = power }),
            StageNamePanel = heading.StageTag(),
            LastOnlineView = hero.LastOnline(At(208, 90, 440, 38)),
            Button = row.Button("Invite", Tone.Gold, At(694, 46, 198, 118)),
        });
    }

    /// <summary>
    /// Puts the shared search parts on a sheet as soon as it is constructed and keeps references to
    /// them, so that each search sheet can pass them to its own component.
    /// </summary>
    private sealed class SearchParts
    {
        private const int LongestId = 64;

        public SearchParts(UiRect sheet, string placeholder)
        {
            Field = sheet.Field(At(76, 312, 642, 108), placeholder, LongestId);
            Search = sheet.Button(null, Tone.Teal, At(732, 308, 128, 116), "icon-search");
            Refresh = sheet.Button(null, Tone.Teal, At(876, 308, 128, 116), "icon-refresh");
            List = sheet.ScrollList(At(68, 440, MemberWidth, 1168).Tall, spacing: 0);
            // Made before the rows in the same scrolling content, so the remark stands above the
            // results and scrolls with them.
            Remark = List.Content.Label(TextRole.Note.Sized(32), Size(0, 120));
            Rows = List.Content.Column(spacing: 14);
        }

        public TextField Field { get; }

        public UberUiComponent Search { get; }

        public UberUiComponent Refresh { get; }

        public ScrollView List { get; }

        public Label Remark { get; }

        public UiRect Rows { get; }
    }
}
