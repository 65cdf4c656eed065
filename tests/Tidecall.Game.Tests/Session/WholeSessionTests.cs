/*
 * Covers the choice of connection from the command line and the behaviour of a whole game on a
 * real connection. The first test needs only a TestHost that carries the arguments. The others
 * start a TestGame against a ScriptedServer, bring it to the title screen and then look at its
 * services.
 */
using Tidecall.Game.Session;
using Tidecall.Game.Shell;
using Tidecall.Proto;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Session;

public sealed class WholeSessionTests
{
    /// <summary>
    /// The name given is matched without regard to case, and without arguments the choice is
    /// MockServer. A null marks the cases that must fail: an unknown name, or the option with no
    /// name after it.
    /// </summary>
    [Theory]
    [InlineData("MockServer")]
    [InlineData("dev", "-connection", "dev")]
    [InlineData("dev", "-connection", "Dev")]
    [InlineData("MockServer", "-connection", "live")]
    [InlineData(null, "-connection", "staging")]
    [InlineData(null, "-connection")]
    public void TheCommandLineChoosesTheConnection(string? name, params string[] arguments)
    {
        using var host = new TestHost(arguments: arguments);
        var choice = BuildConfigurations.ConnectionBuildConfig;
        if (name is null)
            Assert.Equal("-connection needs one of these names: dev, live.", Assert.Throws<StartFailure>(choice.GetConfig).Message);
        else
            Assert.Equal(name, choice.GetConfig()?.Name);
    }

    [Fact]
    public void TheGameStartsAgainstARealConnection()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server).ToTitle();

        Assert.True(game.Shows("The sea is calling.") && !game.Shows("Sign in"));
        Assert.Equal("guest token", game.Service<IAuthTokenProvider>().GuestAuthToken);
        Assert.Equal(DateTime.UtcNow, game.Service<ITimeProvider>().GetTime(), TimeSpan.FromSeconds(10));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void AConnectionCountsAsSlowWhenAReplyIsHeldAndNotWhenTheMachineIsBusy()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server).ToTitle();
        var session = game.Service<SessionHandler>();
        var slowSpells = 0;
        session.OnConnectionSlowResponse += () => slowSpells++;
        // The reply is 200 ms late, but arrives well within the second allowed, so it must not
        // count as slow.
        server.Answer<Ping>(_ =>
        {
            Thread.Sleep(200);
            return new Pong();
        });
        Assert.True(game.Finish(session.Ping(), seconds: 1));
        Assert.Equal(0, slowSpells);

        server.Hold<Ping>();
        var held = session.Ping();
        game.Run(4);
        // Four seconds without a reply raise the event once, not again and again, and the ping
        // goes on waiting.
        Assert.Equal((1, false), (slowSpells, held.IsCompleted));
    }
}
