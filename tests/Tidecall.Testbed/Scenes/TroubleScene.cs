using Tidecall.Game.Session;
using Tidecall.Scripted;

namespace Tidecall.Testbed;

/// <summary>What a player sees who has no network while a real server is set.</summary>
public sealed class TroubleScene : TestScene
{
    protected override void Play()
    {
        var game = Use(new TestGame(arguments: ["-connection", "dev"]));
        Device.Current.HasNetwork = () => false;
        game.Start();

        Step("no connection");
        game.RunUntil(() => Scenes.Find<NoConnectionPanel>()?.Object.Require<UiGroup>().Alpha == 1, seconds: 90);
        Check("it says so", game.Shows("No connection") && game.Shows("Try again"));
        Picture("no-connection");
    }
}
