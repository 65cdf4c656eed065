/*
 * Plays through the three tabs of the team page: the player's own crew, the search for crews and
 * the search for players. The constructor gives both searches standing replies, and single tests
 * replace them with refusals, empty replies or held ones. OpenTeamPage fills the crew and opens
 * the page, then the tests read the rows and tap their buttons. Where the server would change the
 * crew, the test edits Team itself before it confirms the action, so that the page finds the new
 * state when it draws its rows again.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;
using static Tidecall.Game.Screens.TeamManagementPage;
using CrewRow = Tidecall.Game.Screens.TeamManagementPageFindTeamSheetItem;
using MemberRow = Tidecall.Game.Screens.TeamManagementPageMyTeamSheetItem;
using PlayerRow = Tidecall.Game.Screens.TeamManagementPageFindPlayerSheetItem;

namespace Tidecall.Game.Tests.Screens;

public sealed class TeamPageTests : TeamScreenRig
{
    public TeamPageTests()
    {
        Server.Answer<FindCharactersRequest>(_ => new FindCharactersReply { CharacterSummaries = { Mate("Eve"), Mate("Bob") } });
        // One crew with room, one with four members and t1, which is the player's own, so only the
        // first can be joined.
        Server.Answer<FindSuitableTeamsRequest>(_ => new FindSuitableTeamsReply
        {
            TeamSummaries = { Crew("open", "Eve", "Flo"), Crew("full", "Gus", "Hal", "Ivy", "Jo"), Crew("t1", "Ann") },
        });
    }

    [Fact]
    public void AKickIsAnInvitationThatOffersThatMemberFirst()
    {
        // Ann is the player and has no button on her own row. Bob was here lately, Cy has been
        // away for 4 days and Di for 9, so the limit of 3 days locks only Bob's button.
        OpenTeamPage(stage: 12, Mate("Bob"), Mate("Cy", daysAway: 4), Mate("Di", daysAway: 9));
        var members = Rows<MemberRow>();
        Assert.Equal([false, true, true, true], members.Select(row => row.Button.Object.Active));
        Assert.Equal("Away for over 7d", members[3].LastOnlineView.LastOnlineText.Text);
        AssertExplains(members[1].Button, "Only after 3d away");

        Game.Tap(members[2].Button);
        Answer("Say goodbye");
        // Saying goodbye removes nobody yet. It leads to the players, because a replacement has to
        // be chosen first.
        Assert.Equal(TabType.FindPlayer, Tab);
        // Bob is found by the search but already sails in this crew, so he cannot be invited.
        Assert.Equal([true, false], Rows<PlayerRow>().Select(row => row.Button.Object.Active));

        Game.TapElement(UiElementId.FindPlayerFirstMemberInviteButton);
        AwaitFront(SMItem.SMPopup.DynamicContentChoicePopup);
        var swap = Scenes.Find<DynamicContentChoicePopup>()!.Object.GetAllBelow<ReplacePlayerConfirmationContent>().Single();
        // Cy, whose button was tapped, is offered first and not Bob, who comes before him. The
        // steps back and forth below end on Cy again, so the request must name him.
        Assert.Equal("cy", swap.SelectedCharacter!.Id);
        Game.Tap(swap.PrevCharacterButton);
        Assert.Equal("bob", swap.SelectedCharacter.Id);
        Game.Tap(swap.NextCharacterButton);

        // Index 2 is Cy, after Ann and Bob. Eve takes his place before the swap is confirmed,
        // which is why she appears third.
        Team.Characters[2] = Mate("Eve");
        Server.Answer<ReplaceTeammateRequest>(new ReplaceTeammateReply());
        Answer("Swap");
        Confirm("Cy has sailed on.<br>Eve joins your crew!");
        var request = Assert.Single(Server.Received<ReplaceTeammateRequest>());
        Assert.Equal(("cy", "eve"), (request.TeammateId, request.NewTeammateId));
        Assert.Equal(["Ann", "Bob", "Eve", "Di"], Rows<MemberRow>().Select(row => row.TeamMember.Name));

        // These rows are made after the sea that was there at the page's first visit is gone.
        AwaitFront(TeamPage);
        OpenTab("Find crew");
        Assert.Equal(3, Rows<CrewRow>().Count);
    }

    [Fact]
    public void LeavingLeadsToTheSearchOrToATeamOfOnesOwnAndAFullTeamSaysSo()
    {
        OpenTeamPage(stage: 12, Mate("Bob"));
        Game.Tap("Leave");
        Answer("Join another crew");
        Assert.Equal([true, false, false], Rows<CrewRow>().Select(row => row.Button.Object.Active));

        Server.Refuse<JoinTeamRequest>(ServerError.Types.Code.TeamNoLongerAvailable);
        Game.Tap("Join");
        Answer("Join");
        Game.RunWithServerUntil(() => Game.Shows("This crew is full"));
        Answer("All right");
        Assert.Equal(("open", TabType.FindTeam), (Assert.Single(Server.Received<JoinTeamRequest>()).Id, Tab));
        // The refused join must not have cost the player the old crew, so no request to leave may
        // have been sent.
        Assert.Empty(Server.Received<LeaveTeamRequest>());

        OpenTab("My crew");
        // Leaves Ann alone, as she is after founding her own crew. That is also why inviting is
        // locked below: there is nobody to swap out.
        Team.Characters.RemoveAt(1);
        Server.Answer<LeaveTeamRequest>(new LeaveTeamReply());
        Game.Tap("Leave");
        Answer("Found my own crew");
        Confirm("You founded Ann's Crew.");
        AwaitFront(TeamPage);
        OpenTab("Find players");
        AssertExplains(Rows<PlayerRow>()[0].Button, "A crewmate must make room, and you sail alone");
    }

    [Fact]
    public void WhatIsLockedOrTheLeadersToDoSaysWhy()
    {
        Team.LeaderId = "cy";
        // Stage 9 lies below the 11 that leaving, joining and inviting need. Cy's -0.01 days puts
        // the last visit about 14 minutes ahead of the clock, which must still read as just now.
        OpenTeamPage(stage: 9, Mate("Bob", daysAway: 9), Mate("Cy", daysAway: -0.01));
        var sheet = Scenes.Find<TeamManagementPageMyTeamSheet>()!;
        // The leader comes first, then the player, then the rest.
        Assert.Equal(["Cy", "Ann", "Bob"], Rows<MemberRow>().Select(row => row.TeamMember.Name));
        Assert.Equal("Seen just now", Rows<MemberRow>()[0].LastOnlineView.LastOnlineText.Text);
        // Bob has been away for 9 days, so the time limit is met and the missing leadership is the
        // reason left.
        AssertExplains(Rows<MemberRow>()[2].Button, "Only the leader can do that");
        AssertExplains(sheet.LeaveButton, "Opens at stage 11");
        Game.Tap(sheet.TeamIdButton);
        Game.Run(0.4f);
        Assert.Equal(("t1", true), (Game.Clipboard, Game.Shows("Crew ID copied")));

        OpenTab("Find crew");
        AssertExplains(Rows<CrewRow>()[0].Button, "Opens at stage 11");
        OpenTab("Find players");
        AssertExplains(Rows<PlayerRow>()[0].Button, "Opens at stage 11");
        // Opens inviting in spite of the stage, so the next reason comes to light.
        Game.Service<Meta.MechanicsAvailabilityService>().InviteToTeam.SetValue(true, int.MaxValue);
        AssertExplains(Rows<PlayerRow>()[0].Button, "Only the leader can invite");
    }

    [Fact]
    public void SearchesCoolDownAndOutlastRefusedEmptyAndLateReplies()
    {
        OpenTeamPage(stage: 12);
        OpenTab("Find crew");
        var sheet = Scenes.Find<TeamManagementPageFindTeamSheet>()!;
        AssertExplains(sheet.SearchButton, "Enter a crew ID first");

        // A refused refresh must leave the three crews from before in place.
        Server.Refuse<FindSuitableTeamsRequest>(ServerError.Types.Code.TeamNoLongerAvailable);
        Fetch(() => Game.Tap(sheet.RefreshButton), sheet.RefreshButton);
        Assert.Equal(3, Rows<CrewRow>().Count);

        Server.Answer<GetTeamByIdRequest>(new GetTeamByIdReply());
        Game.Tap(sheet.SearchField);
        // The trailing blank must not reach the server, which is asked for far.
        Game.Type("far ");
        Fetch(() => Game.PressKeys(Key.Enter), sheet.SearchButton);
        Assert.Equal("far", Assert.Single(Server.Received<GetTeamByIdRequest>()).Id);
        Assert.Empty(Rows<CrewRow>());
        Assert.True(Game.Shows("No crew answers to that."));

        Server.Hold<FindCharactersRequest>();
        OpenTab("Find players");
        Back(to: SMItem.SMScreen.BoatingScreen);
        // Arrives after the page was left. The standing reply would bring Eve and Bob, so Eve
        // alone shows that the late reply was used.
        Server.Reply<FindCharactersRequest>(new FindCharactersReply { CharacterSummaries = { Mate("Eve") } });
        Open(SMItem.SMScreen.TeamManagementPage);
        Assert.Equal(TabType.Team, Tab);
        OpenTab("Find players");
        Assert.Equal("Eve", Assert.Single(Rows<PlayerRow>()).TeamMember.Name);
        OpenTab("Find crew");
        Assert.Equal("", sheet.SearchField.Text);

        // Starts a search and checks it twice. While it is under way the input is locked and the
        // old results are dimmed, and once it is over the button shows its activity and the
        // results are clear again, even after a refusal.
        void Fetch(Action start, UberUiComponent button)
        {
            start();
            Settle();
            Assert.True(Game.Service<ThrobberService>().Locked && !button.Activity.Active && sheet.Results.Alpha < 1);
            AwaitFront(TeamPage);
            Assert.True(button.Activity.Active && sheet.Results.Alpha == 1);
        }
    }

    [Fact]
    public void VisitsLeaveNothingBehind()
    {
        OpenTeamPage(stage: 12, Mate("Bob"));
        // Both tabs are opened once before counting, so that whatever they build on a first visit
        // is not taken for a leak.
        OpenTab("Find crew");
        OpenTab("Find players");
        var counts = Enumerable.Range(0, 100).Select(_ =>
        {
            Game.Tap("Find crew");
            Game.Tap("Find players");
            Game.PressBack();
            Game.RunUntil(() => Game.IsInFront(SMItem.SMScreen.BoatingScreen), step: 0.1f);
            Game.Tap(Game.Hud.TeamButton);
            Game.RunUntil(() => Game.IsInFront(TeamPage), step: 0.1f);
            return Scenes.Find<TeamManagementPage>()!.Object.Tree().Count();
        }).ToList();

        // One distinct count over a hundred visits means that no visit added or lost an object.
        Assert.Single(counts.Distinct());
        // The hundred visits reuse the players found the first time.
        Assert.Single(Server.Received<FindCharactersRequest>());
    }
}
