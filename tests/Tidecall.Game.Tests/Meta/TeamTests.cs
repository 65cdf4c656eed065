/*
 * Plays TeamService against a scripted server that refuses, answers or holds back a request type
 * as a test tells it to. Changes to the shared Team reach a client already in play through a
 * pushed notification, which makes it fetch the team again. What must hold from the start is
 * therefore set before Play.
 */
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class TeamTests : ScriptedRig
{
    private TeamService Teams => Get<TeamService>();

    /// <summary>
    /// The update request stays refused in the second try, so a missing update leaves
    /// OfflineTeamChanges null without failing the selection.
    /// </summary>
    [Fact]
    public void ASelectionWithoutATeamFailsAndTheNextAsksAnew()
    {
        Refuse<GetTeamRequest>();
        Refuse<GetTeamUpdateRequest>();
        Assert.Null(Await(BeginSelection()));

        Server.Answer<GetTeamRequest>(Team);
        Assert.NotNull(Await(Get<CharacterService>().SelectCharacter("ann")));
        Assert.Null(Teams.OfflineTeamChanges);
    }

    [Fact]
    public void NoSilentServiceHoldsAHeroInHarbour()
    {
        Server.Hold<GetTeamUpdateRequest>();
        Server.Hold<GetCurrentBattleRequest>();
        Server.Hold<GetEncounteredEnemiesRequest>();
        var selection = BeginSelection();
        Until(() => Server.Received<GetTeamUpdateRequest>().Count > 0);
        // Three held requests that time out one after the other need up to 3 * 3 seconds.
        for (var service = 0; service < 3; service++)
            Skip(3);
        Assert.NotNull(Await(selection));
    }

    [Fact]
    public void RefreshesKeepTheClientsStageAndALongAbsenceCostsOne()
    {
        Play();
        Team.StageId = StageId(2);
        // The server now lists bob first, yet the client must keep its own hero in front.
        Team.Characters.Insert(0, Mate("bob"));
        Push(new ChangedGearNotification());
        Assert.Equal(["ann", "bob"], Teams.TeamCharacters.Select(member => member.Id));
        Assert.Equal(StageId(1), Teams.TeamState.StageId);

        Skip(3600);
        Host.Frames(100);
        Settle();
        // One request from Play, one from the notification, one for the hour away; the 100 frames
        // would expose a request repeated per frame.
        Assert.Equal(3, Server.Received<GetTeamRequest>().Count);
    }

    [Fact]
    public void OnlyTheLeaderReplacesAndOnlyThoseLongAway()
    {
        foreach (var (id, days) in new[] { ("bob", 2), ("cy", 4), ("di", 1) })
        {
            Team.Characters.Add(Mate(id));
            Team.Characters[^1].LastOnlineTime = In(-86_400 * days);
        }

        Play();
        // The chosen member leads, then the longest absent: cy with 4 days before bob with 2.
        Assert.Equal(["di", "cy", "bob"], Teams.GetCharactersToReplace(Teams.MemberById["di"]).Select(member => member.Id));
        Assert.Equal(["cy"], Teams.GetCharactersToReplace(null).Where(Teams.PlayerCanBeKicked).Select(member => member.Id));

        Team.LeaderId = "bob";
        Push(new ChangedOnlineStatusNotification());
        Assert.False(Teams.PlayerCanBeKicked(Teams.MemberById["cy"]));
        Assert.Equal(["bob", "ann", "cy", "di"], Teams.GetTeamMembers(Hero, leaderFirst: true).Select(member => member.Id));
        Refuse<FindSuitableTeamsRequest>();
        Await(Teams.RequestSuitableTeams(default));
        Assert.Empty(Teams.SuitableTeams!);
        Assert.Empty(Await(Teams.RequestSuitableTeams(default, "refused")));
    }

    [Fact]
    public void LateSuggestionsDoNotReplaceWhatWasSearchedForSince()
    {
        Play();
        Server.Hold<FindCharactersRequest>();
        Server.Answer<GetCharacterByIdRequest>(new GetCharacterByIdReply { CharacterSummary = Mate("bob") });
        Teams.RequestSuitableCharacters(default).Forget();
        Await(Teams.RequestSuitableCharacters(default, "bob"));
        // The answer to the first search arrives only now, after the search for bob has finished.
        Server.Reply<FindCharactersRequest>(new FindCharactersReply { CharacterSummaries = { Mate("cy"), Mate("di") } });
        Settle();
        Assert.Equal("bob", Assert.Single(Teams.SuitableCharacters!).Id);
    }
}
