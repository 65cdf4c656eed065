using Tidecall.Game.App;
using Tidecall.Game.Session;
using Tidecall.Scripted;

namespace Tidecall.Game.Tests.Session;

public sealed class WholeSessionTests
{
    [Theory]
    [InlineData("MockServer")]
    [InlineData("dev", "-connection", "dev")]
    [InlineData("MockServer", "-connection", "staging")]
    [InlineData("MockServer", "-connection", "../Dev")]
    public void TheCommandLineChoosesTheConnection(string name, params string[] arguments)
    {
        using var host = new TestHost(arguments: arguments);
        Assert.Equal(name, BuildConfigurations.ConnectionBuildConfig.GetConfig()?.Name);
    }

    [Fact]
    public void TheGameStartsAgainstARealConnection()
    {
        using var server = new ScriptedServer();
        using var game = new TestGame().StartAgainst(server);

        Assert.Equal("guest token", game.Service<IAuthTokenProvider>().GuestAuthToken);
        Assert.Equal(DateTime.UtcNow, game.Service<ITimeProvider>().GetTime(), TimeSpan.FromSeconds(10));
        Assert.Empty(game.Problems);
    }
}
