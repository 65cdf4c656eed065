/*
 * Drags skills between the slots of the skills page with a simulated pointer, then checks the
 * order shown, the order sent to the server and the look of the slots. Each test gives the player
 * three skills, which leaves the fourth slot locked. The first test holds back the server's reply
 * to see the swap through both outcomes, while the others follow a skill still in hand.
 */
using Tidecall.Content.Screens;
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests;

public sealed class SkillsPageTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyADropOnAnotherSkillSwapsAndTellsTheServer(bool isRefused)
    {
        using var harbour = new Harbour(overSocket: true);
        var game = harbour.Game;
        harbour.Server.Hold<EquipSkillsRequest>();
        game.GiveSkills(3);
        game.Open(SMItem.SMScreen.CharacterSkillsPage);
        var views = Harbour.Find<CharacterSkillsPage>().SkillsViews;
        // Taken before any drag, so the later checks compare against the slots' resting places.
        var places = views.ConvertAll(view => view.UiRect.WorldRect.Center);

        game.Tap(places[3]);
        game.Run(0.4f);
        Assert.True(game.Shows(SkillScreens.WhyLocked));
        // None of these may swap: onto the locked slot, onto no slot at all, and out of the locked
        // slot.
        Drag(places[0], places[3]);
        Drag(places[0], places[0] + new Vector2(0, 400));
        Drag(places[3], places[0]);
        Assert.Empty(harbour.Server.Received<EquipSkillsRequest>());

        // Goes past the local helper, so that the request can be caught and left unanswered for
        // ten seconds.
        game.Drag(places[0], places[2]);
        game.RunWithServerUntil(() => harbour.Server.Received<EquipSkillsRequest>().Count > 0);
        game.Run(10, step: 0.1f);
        harbour.Server.Reply<EquipSkillsRequest>(
            isRefused ? new ServerError { ErrorCode = ServerError.Types.Code.InvalidArgument } : new EquipSkillsReply());
        harbour.Settle(SMItem.SMScreen.CharacterSkillsPage);
        Assert.Equal(["skill 2", "skill 1", "skill 0"], Assert.Single(harbour.Server.Received<EquipSkillsRequest>()).SkillIds);
        // The numbers belong to the slots and stay put while the skills move.
        Assert.Equal(["1", "2", "3", "4"], views.Select(view => view.OrderText.Text));
        Assert.All(views.Index().Take(3), pair =>
            Assert.InRange(Vector2.Distance(places[pair.Index], pair.Item.UnlockedView.WorldRect.Center), 0, 1));

        // The popup must describe skill 0, which is back in slot 0 after a refusal and in slot 2
        // after a success.
        game.Tap(places[isRefused ? 0 : 2]);
        game.AwaitFront(SMItem.SMPopup.SkillDescriptionPopup);
        Assert.True(game.Shows("One straight throw for 273% damage."));
        Assert.Empty(game.Problems);

        void Drag(Vector2 from, Vector2 to)
        {
            game.Drag(from, to);
            game.Run(0.5f);
            game.AwaitFront(SMItem.SMScreen.CharacterSkillsPage);
        }
    }

    [Fact]
    public void ASkillThatIsDraggedSlowlyHangsWhereItWasSeized()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        game.GiveSkills(3);
        game.Open(SMItem.SMScreen.CharacterSkillsPage);
        var view = Harbour.Find<CharacterSkillsPage>().SkillsViews[0];
        game.Press(view.UiRect.WorldRect.Center);
        // Sixty moves of one unit each. If the distance covered before the drag is recognised were
        // lost, the skill would trail the pointer by more than 3.
        for (var step = 0; step < 60; step++)
            game.MovePointer(Input.PointerPosition + Vector2.UnitX);

        Assert.InRange(Vector2.Distance(Input.PointerPosition, view.UnlockedView.WorldRect.Center), 0, 3);
    }

    [Fact]
    public void WhoeverLeavesWithASkillInHandFindsNoGlowOnIt()
    {
        using var harbour = new Harbour();
        var game = harbour.Game;
        game.GiveSkills(3);
        game.Open(SMItem.SMScreen.CharacterSkillsPage);
        var views = Harbour.Find<CharacterSkillsPage>().SkillsViews;
        game.Press(views[0].UiRect.WorldRect.Center);
        game.MovePointer(views[2].UiRect.WorldRect.Center);
        game.PressBack();
        game.AwaitFront(SMItem.SMScreen.BoatingScreen);
        // The pointer is released only after the page has gone, yet the swap must have been made
        // and no glow may remain.
        game.Release();
        game.Open(SMItem.SMScreen.CharacterSkillsPage);

        Assert.Equal("skill 0", views[2].Skill?.UniqueId);
        Assert.All(views, view => Assert.False(view.Object.Find("Glow")!.Active));
    }
}
