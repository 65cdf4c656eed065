using Tidecall.Game.Screens;
using Tidecall.Game.UI;
using Tidecall.Proto;

namespace Tidecall.Game.Tests;

public sealed class SkillsPageTests
{
    [Fact]
    public void OnlyADropOnAnotherSkillSwapsAndTellsTheServer()
    {
        using var harbour = new Harbour(overSocket: true);
        var game = harbour.Game;
        harbour.Server.Answer<EquipSkillsRequest>(new EquipSkillsReply());
        game.GiveSkills(3);
        game.Open(SMItem.SMScreen.CharacterSkillsPage);
        var views = Harbour.Find<CharacterSkillsPage>().SkillsViews;
        var places = views.ConvertAll(view => view.UiRect.WorldRect.Center);

        game.Tap(places[3]);
        Drag(places[0], places[3]);
        Drag(places[0], places[0] + new Vector2(0, 400));
        Drag(places[3], places[0]);
        Assert.Empty(harbour.Server.Received<EquipSkillsRequest>());

        Drag(places[0], places[2]);
        Assert.Equal(["skill 2", "skill 1", "skill 0"], Assert.Single(harbour.Server.Received<EquipSkillsRequest>()).SkillIds);
        Assert.Equal(["1", "2", "3", "4"], views.Select(view => view.OrderText.Text));
        Assert.All(views.Index().Take(3), pair =>
            Assert.InRange(Vector2.Distance(places[pair.Index], pair.Item.UnlockedView.WorldRect.Center), 0, 1));

        game.Tap(places[2]);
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
}
