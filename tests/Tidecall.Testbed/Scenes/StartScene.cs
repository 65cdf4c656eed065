/*
 * Starts without a signed-in player and goes by way of the guest button and the consent popup to
 * the title, waiting for each screen before tapping on it.
 */
using Tidecall.Game.Navigation;
using Tidecall.Game.Session;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>The first start on an empty machine: sign in as a guest, consent, the title.</summary>
public sealed class StartScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame()).Start(signedIn: false);
        Step("sign in");
        game.RunUntil(() => Scenes.Find<LoginPanel>() is not null);
        game.Run(0.5f);
        Picture("sign-in");
        game.Tap("Play as guest");
        // A short run catches the moment of connecting, before the load below carries on to
        // consent.
        game.Run(0.3f);
        Picture("connecting");

        Step("consent");
        game.LoadUntil(() => game.IsInFront(SMItem.SMPopup.GdprPopup));
        game.Run(0.5f);
        Picture("consent");
        game.Tap("Terms of service");
        Picture("no-browser");
        // Back is pressed after the look at the terms, before the consent is given.
        game.PressBack();
        game.Tap("Agree and continue");

        Step("title");
        game.AwaitFront(SMItem.SMScreen.InitialPage);
        game.Run(1);
        Check("the title invites", game.Shows("Set sail"));
        Picture("title");
    }
}
