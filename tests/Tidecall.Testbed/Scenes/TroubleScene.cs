/*
 * Takes one running game through four refusals in a row, each answered by a different message.
 * Every refusal is set up on the device or the scripted server before the start or the tap that
 * makes the game try again. Await, shared by all four, waits for the message and takes its
 * picture.
 */
using Tidecall.Game.Net;
using Tidecall.Proto;
using Tidecall.Scripted;
using Code = Tidecall.Proto.ServerError.Types.Code;

namespace Tidecall.Testbed;

/// <summary>What a player sees whom a real server doesn't let in: no network, maintenance, a ban, and too old a version.</summary>
public sealed class TroubleScene : TestScene
{
    protected override void Play()
    {
        using var server = new ScriptedServer();
        var game = Use(new TestGame()).PointAt(server);
        // The first configuration aims at port 1 and gives up reconnecting after one second. The
        // results of With are dropped, so these lines count on it changing the object in place.
        var wrong = server.PointGameHere().With(nameof(ConnectionConfig.Port), (ushort)1);
        wrong.With(nameof(wrong.UseOndrel), false).With(nameof(wrong.Host), ScriptedServer.Host);
        wrong.With(nameof(wrong.ReconnectAttemptsMaxTime), 1f);
        Device.Current.HasNetwork = () => false;
        game.Start();
        Await("No connection", "no-connection");

        Device.Current.HasNetwork = () => true;
        server.Http.Answer(ScriptedServer.MaintenancePath, """{"en":"We are patching the hull until 14:30."}""");
        game.Tap("Try again");
        Await("Back in a moment", "maintenance");

        // Aims the game at the scripted server again, so that the login arrives and can be
        // refused.
        server.PointGameHere();
        server.Refuse<LoginRequest>(Code.PlayerIsBanned);
        game.Tap("Try again");
        Await("All right", "ban");

        // The button that closes the ban message also leads to the next login, so this refusal
        // must be ready before the tap.
        server.Refuse<LoginRequest>(Code.UnsupportedClientVersion);
        game.Tap("All right");
        Await("New sails are here", "upgrade");

        void Await(string words, string picture)
        {
            Step(picture);
            game.RunWithServerUntil(() => game.Shows(words));
            game.Run(0.5f);
            Picture(picture);
            // The refusals are expected, so the lines they log are taken out before the next step.
            game.Log.RemoveAll(line => line.Text.Contains("ProcessErrorMessage"));
        }
    }
}
