/*
 * Jumps to a stage in each sea, opens its map and checks the sea's name there, then opens the
 * stage's popup from the player's pin.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Screens;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The maps of the three seas, each opened from the boating page.</summary>
public sealed class MapScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToSea().ClosePopups();
        foreach (var (stage, sea) in new[] { (8, "Lullaby Bay"), (14, "Parasol Atolls"), (22, "Lantern Floes") })
        {
            Step(sea);
            game.JumpToStage(stage).Tap(game.Hud.MapButton.Button);
            game.AwaitFront(SMItem.SMScreen.MapProgressionPage);
            game.Run(0.3f);
            Check("the map is the sea's", game.Shows(sea));
            Picture($"stage-{stage}");

            game.Tap(Scenes.Find<MapProgressionPage>()!.PlayerPin);
            game.AwaitFront(SMItem.SMPopup.StageInfoPopup);
            // The first back returns to the map and the second leaves it, so the next turn finds
            // the map button within reach.
            game.PressBack();
            game.AwaitFront(SMItem.SMScreen.MapProgressionPage);
            game.PressBack();
            game.ClosePopups();
        }
    }
}
