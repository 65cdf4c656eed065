/*
 * Checks the page where a player picks one of several heroes: its portal with the 3D figure, its
 * panel for new heroes, and what happens when the server refuses or garbles the choice. Tests of
 * the page alone start from WithThreeHeroes, which leaves Odelia, Finn and Marigold at indices 0,
 * 1 and 2 with a figure in the portal. Tests of refusals start against a ScriptedServer, where
 * Player and Summary build the list of heroes it hands out. Waits that depend on loading or on the
 * server use RunInRealTimeUntil, and Run gives time in which nothing further may go wrong.
 */
using Tidecall.Content.Screens;
using Tidecall.Content.UI;
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Screens;

public sealed class HeroSelectionTests
{
    [Fact]
    public void AfterQuickChangesThePortalShowsTheLastChoiceAndThatHeroSails()
    {
        using var game = WithThreeHeroes();
        var portal = game.Selection.CharacterPortalSelection;
        // Odelia's model is kept so that its disappearance can be followed after the page has
        // moved on to others.
        var first = Assert.Single(portal.Character3DUI.LoadedCharacters).CharacterModel;

        game.Tap("Finn");
        game.Run(0.2f);
        // Shortly after the tap the text already tells Finn's class while Odelia's model is still
        // there. The next tap therefore falls into the middle of a change.
        Assert.True(first.Exists() && game.Shows("Harpooner"));
        game.Tap("Marigold");
        game.RunInRealTimeUntil(() => !first.Exists() && portal.PortalScript.T < 0, seconds: 5);

        // Only one figure may remain, and index 2 is Marigold. Finn, who was chosen in between,
        // must not be left in the portal or arrive late.
        var shown = Assert.Single(portal.Character3DUI.LoadedCharacters);
        Assert.False(portal.Character3DUI.NeedUpdate(game.Service<PlayerState>().CharacterSummaries[2]));
        Assert.Equal(2, portal.Character3DUI.CharacterContainer[0].Children.Count);
        Assert.True(shown.RideModel!.GetBelow<Renderer>()!.Materials[0].HasKeyword(Shaders.Absorption));
        Assert.Empty(game.Problems);

        // Entering must take the hero shown last, not the one whose change was interrupted.
        game.SelectHero();
        Assert.Equal("Marigold", game.Service<PlayerState>().Character!.Name);
    }

    [Fact]
    public void AHeroWhomThePortalWasSwallowingAsThePageWasLeftIsReplacedOnTheWayBack()
    {
        using var game = WithThreeHeroes();
        var figures = game.Selection.CharacterPortalSelection.Character3DUI;
        game.Tap("Finn");
        // So short a run leaves Finn's change under way when the page is left.
        game.Run(0.05f);
        game.Service<StartupFlow>().ShowCharacterCreationScreen(canGoBack: true);
        game.RunInRealTimeUntil(() => game.IsInFront(SMItem.SMScreen.CharacterCreationPage), seconds: 10);
        game.PressBack();
        // NeedUpdate turns false once the figure matches the given hero, here Finn at index 1, so
        // the interrupted change has to be made good after the return.
        game.RunInRealTimeUntil(() => !figures.NeedUpdate(game.Service<PlayerState>().CharacterSummaries[1]), seconds: 10);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void TheMenuTakesItsPlaceBehindTheLoadingPicture()
    {
        using var game = WithThreeHeroes();
        game.Tap(game.Selection.EnterButton);
        // The wait ends as soon as the menu exists, which is the moment when it could flash up in
        // front of the loading picture. The picture must still be live then, and its outermost
        // canvas must have the higher order.
        game.RunInRealTimeUntil(() => Scenes.Find<MainMenuOverlay>() is not null, seconds: 30);

        var (picture, menu) = (Scenes.Find<LoadingPage>()!, Scenes.Find<MainMenuOverlay>()!);
        Assert.True(picture.Object.IsLive);
        Assert.True(Canvas.Outermost(picture.Object)!.Order > Canvas.Outermost(menu.Object)!.Order);
    }

    [Fact]
    public void ThePanelOpensThenTakesTheSelectionAndBackRestoresTheFirstHero()
    {
        using var game = WithThreeHeroes();
        var page = game.Selection;
        game.Tap("Finn");
        // The first tap only opens the panel: Finn stays selected, but the button to enter is
        // hidden. The selection passes to the panel with the tap on New hero.
        game.Tap(page.AddSlotsPanel);
        Assert.Equal((true, false), (page.Items[1].SelectedPanel.Active, page.EnterButton.Object.Active));

        // The open panel's right edge must stay inside the window, first in a very wide one and
        // then in a narrow one.
        foreach (var width in new[] { 3000, 1080 })
        {
            Device.Current.ScreenSize = new Vector2(width, 1920);
            game.Run(1);
            Assert.InRange(page.AddSlotsPanel.UiRect.WorldRect.Max.X, 0, width);
        }

        game.Tap("New hero");
        Assert.Equal((false, true), (page.Items[1].SelectedPanel.Active, page.AddSlotsPanel.SelectedPanel.Active));
        game.Tap("Back");
        // Going back selects Odelia at index 0, although Finn was selected before the panel was
        // opened.
        Assert.Equal((true, true), (page.Items[0].SelectedPanel.Active, page.EnterButton.Object.Active));
    }

    [Fact]
    public void AHeroThatTheServerRefusesIsNotReplacedByAnother()
    {
        using var server = new ScriptedServer();
        // The second name begins with a formatting tag, and the tap below looks it up by that same
        // text, tag included.
        using var game = new TestGame().StartAgainst(server, Player(Summary("1", "Odelia"), Summary("2", "<b>Finn"))).ToTitle();
        server.Refuse<SetActiveCharacterRequest>(ServerError.Types.Code.CharacterNameIsTooLong);

        game.ToSelection().Tap("<b>Finn");
        game.Tap("Set sail");
        game.RunInRealTimeUntil(() => game.IsInFront(SMItem.SMScreen.CharacterSelectionPage), seconds: 5);
        // Leaves time for a second request to be sent, so that the check for a single one means
        // something.
        game.Run(1);
        Assert.Equal("2", Assert.Single(server.Received<SetActiveCharacterRequest>()).CharacterId);
        Assert.True(game.IsInFront(SMItem.SMScreen.CharacterSelectionPage));
    }

    [Fact]
    public void HeroesAreAskedForAgainWhenTheServerDoesNotKnowOne()
    {
        using var server = new ScriptedServer();
        // The reply is kept because it is altered later: the game first reads the hero as x1, and
        // after the change the server hands out the same hero as 1.
        var reply = Player(Summary("x1", "Odelia"), Summary("2", "Finn"));
        using var game = new TestGame().StartAgainst(server, reply).ToTitle().ToSelection();
        server.Refuse<SetActiveCharacterRequest>(ServerError.Types.Code.CharacterNameIsTooLong);
        // Must come after the page has been reached, or the game would never have known the
        // outdated id.
        reply.CharacterSummaries[0].Id = "1";

        game.Tap("Set sail");
        game.RunInRealTimeUntil(() => game.Service<PlayerState>().CharacterSummaries[0].Id == "1", seconds: 5);
        game.Run(1);
        game.Tap("All right");
        game.Run(1);
        game.Tap("Set sail");
        game.RunInRealTimeUntil(() => server.Received<SetActiveCharacterRequest>().Count == 2, seconds: 5);
        // The order matters: the outdated id is refused, the list is fetched anew, and the next
        // attempt uses the new id.
        Assert.Equal(["x1", "1"], server.Received<SetActiveCharacterRequest>().Select(request => request.CharacterId));
    }

    [Fact]
    public void AHeroWhoCannotBeReadIsNotLeftWithoutAWord()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server).ToTitle();
        var type = ClassType.Dps1.GetClass(BuiltInModel.Instance).Id;
        // The hero is put straight into the player's list, as the server was started without one.
        game.Service<PlayerState>().CharacterSummaries.Add(new("1", "Odelia", Gender.Female, type, 3));
        server.Answer<SetActiveCharacterRequest>(new SetActiveCharacterReply());
        // A lone opening brace is not complete JSON, so the request succeeds and only the reading
        // of the hero fails. The player must see a message, and the log must hold just that one
        // problem.
        server.Answer<GetCharacterRequest>(new GetCharacterReply { Data = "{" });

        game.ToSelection().Tap("Set sail");
        game.RunInRealTimeUntil(() => game.Shows("That went overboard. Please try again."), seconds: 5);
        Assert.Contains("Could not parse", Assert.Single(game.Problems).ToString());
    }

    [Fact]
    public void AReusedCardShowsExperienceAndAbsenceOfItsPresentHero()
    {
        using var game = new TestGame().Start().ToTitle();
        var player = game.Service<PlayerState>();
        // The hero has to be selected first, because the card is later filled from the player's
        // current character.
        game.Finish(game.Service<CharacterService>().SelectCharacter(game.GiveHero("Finn", ClassType.Dps1, Gender.Male).Id));
        var piece = Kit.Piece("Card", 200, 200);
        piece.HeroPorthole(default, experience: piece.Bar(default), showsPresence: true);
        piece.Copy(null, Env.Di);
        var card = Scenes.Find<CharacterSummaryView>()!;

        // A teammate who is offline comes first: no experience bar, a greyed portrait and the sign
        // of absence. Filling the same card with the player's own hero must then reverse all
        // three, so nothing may linger from the earlier use.
        card.Initialize(new TeamMemberSummary { Id = "mate", ClassTypeId = player.Character!.ClassTypeId, IsOnline = false }, false);
        Assert.Equal((false, 0.9f, true), (card.ExpBar!.Object.IsLive, card.PortraitImage.Grey, card.OfflineViews[0].Active));
        card.Initialize(player.Character, true);
        Assert.Equal((true, 0f, false), (card.ExpBar.Object.IsLive, card.PortraitImage.Grey, card.OfflineViews[0].Active));
        game.RunInRealTimeUntil(() => card.PortraitImage is { Enabled: true, Sprite: not null }, seconds: 5);
    }

    private static GetPlayerReply Player(params GetPlayerReply.Types.CharacterSummary[] heroes) =>
        new() { PlayerId = "player", CharacterSlots = new(), CharacterSummaries = { heroes } };

    private static GetPlayerReply.Types.CharacterSummary Summary(string id, string name) =>
        new() { Id = id, Name = name, ClassType = ClassType.Dps1, Level = 1 };

    /// <summary>
    /// The order of the heroes fixes the indices that the tests use. The wait ends when the portal
    /// has its first figure, and the extra run lets it settle. The caller has to dispose the game.
    /// </summary>
    private static TestGame WithThreeHeroes()
    {
        var game = new TestGame().Start().ToTitle();
        game.GiveHero("Odelia", ClassType.Dps2, Gender.Female);
        game.GiveHero("Finn", ClassType.Dps1, Gender.Male);
        game.GiveHero("Marigold", ClassType.Support2, Gender.Female);
        var portal = game.ToSelection().Selection.CharacterPortalSelection;
        game.RunInRealTimeUntil(() => portal.Character3DUI.LoadedCharacters.Count > 0, seconds: 5);
        game.Run(1);
        return game;
    }
}
