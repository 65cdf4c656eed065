/*
 * Takes a new player through creation in one unbroken run, where each step starts on the screen
 * that the one before has left. Fixed times choose the moment of a picture, while RunUntil waits
 * for states such as the end of the comic or the created character.
 */
using Tidecall.Game.Meta;
using Tidecall.Game.Navigation;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>A new player's road: the comic, every class's card, a name, and the sea.</summary>
public sealed class CreationScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start().ToCreation();
        Step("the comic");
        game.Run(8.5f);
        Picture("comic");
        // Waiting for the director to stop makes the 0.55 seconds count from the end of the comic,
        // however long it is.
        game.RunUntil(() => !game.Creation.FtueDirector.IsPlaying);
        game.Run(0.55f);
        Picture("entrance");

        foreach (var type in new[] { ClassType.Dps2, ClassType.Support1, ClassType.Support2, ClassType.Tank1, ClassType.Dps1 })
        {
            Step($"the card of {type}");
            game.SwipeToClass(type).Run(0.6f);
            Picture($"card-{type}");
            game.OpenClassCard(type).Run(1);
            Picture($"open-{type}");
            game.Tap(game.Creation.CloseFullScreenButton);
        }

        // The loop has just tapped the close button of the last card, so 0.2 seconds later the
        // picture has it on its way out.
        game.Run(0.2f);
        Picture("closing");

        Step("the other gender");
        game.OpenClassCard(ClassType.Dps1).Run(0.3f);
        game.Tap(game.Creation.GenderButtons[0]);
        game.Run(0.25f);
        Picture("swap");

        Step("the class's description");
        game.Tap(game.Creation.FullScreenInfoButton);
        game.Run(0.8f);
        Picture("info");

        Step("a name");
        game.SubmitName("Marlow").AwaitFront(SMItem.SMPopup.ConfirmationPopup);
        Picture("confirm");
        game.Tap("Set sail");
        game.RunUntil(() => game.Service<PlayerState>().Character != null);
        game.RunUntil(() => game.Service<ScreenManager>().IsForegroundItem(SMItem.SMScreen.LoadingPage));
        Picture("loading");
        Check("the hero is the one that was shown", game.Service<PlayerState>().Character is { Name: "Marlow", Gender: Gender.Male });
    }
}
