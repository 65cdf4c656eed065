using Google.Protobuf;
using Tidecall.Content.Tables;
using Tidecall.Game.App;
using Tidecall.Game.Session;
using Tidecall.Proto;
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
        using var game = new TestGame();
        server.Answer<LoginRequest>(new LoginReply { AuthToken = "token" });
        server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply());
        server.Answer<GetPlayerRequest>(new GetPlayerReply { PlayerId = "player", CharacterSlots = new() });
        server.Answer<GetDataRequest>(request => new GetDataReply
        {
            Id = "v1",
            Data = new() { Data_ = ByteString.CopyFromUtf8(request.Type == DataType.Model ? ConfigurationDocument.Json : """{"Key":"Text"}""") },
        });
        server.PointGameHere();

        game.Start();
        game.RunUntil(() => Env.Di.TryResolve<SessionHandler>() is not null);
        var established = false;
        game.Service<SessionHandler>().OnConnectionEstablished += () => established = true;
        game.RunInRealTimeUntil(() => established);

        Assert.Equal("token", game.Service<IAuthTokenProvider>().GuestAuthToken);
        Assert.Equal(DateTime.UtcNow, game.Service<ITimeProvider>().GetTime(), TimeSpan.FromSeconds(5));
        Assert.Empty(game.Problems);
    }
}
