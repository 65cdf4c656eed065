using Google.Protobuf;
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Game.Shell;
using Tidecall.Proto;

namespace Tidecall.Scripted;

public partial class TestGame
{
    /// <summary>Starts the program against a scripted server and waits for the main scene.</summary>
    public TestGame StartAgainst(ScriptedServer server, GetPlayerReply? player = null)
    {
        PointAt(server, player).Start();
        RunInRealTimeUntil(() => Env.Di.TryResolve<PlayerState>() is not null, seconds: 20);
        return this;
    }

    /// <summary>
    /// Before the start: makes this the game's server and gives it what a start needs: a login, this player, no client values,
    /// and the game's own configuration and texts as documents.
    /// </summary>
    public TestGame PointAt(ScriptedServer server, GetPlayerReply? player = null)
    {
        var builtIn = BuildConfigurations.ConnectionBuildConfig.GetConfig()!;
        server.Answer<LoginRequest>(new LoginReply { AuthToken = "guest token" });
        server.Answer<GetAllClientValuesRequest>(new GetAllClientValuesReply());
        server.Answer<PutClientValueRequest>(new PutClientValueReply());
        server.Answer<GetPlayerRequest>(player ?? new GetPlayerReply { PlayerId = "player", CharacterSlots = new() });
        server.Answer<SendTrackingEventRequest>(new SendTrackingEventReply());
        server.Answer<SetIAPStoreRequest>(new SetIAPStoreReply());
        server.Answer<GetDataRequest>(request => BuiltInDocument(builtIn, request.Type));
        server.PointGameHere();
        Stepped += () => AwaitReplies(server);
        return this;
    }

    /// <summary>The game's own configuration or English texts, as a server sends them.</summary>
    internal static GetDataReply BuiltInDocument(ConnectionConfig builtIn, DataType type)
    {
        var texts = builtIn.OverrideLocalizationJson.GetValueOrDefault("en")?.Text ?? "{}";
        var document = type == DataType.Model ? builtIn.OverrideModelJson!.Text : texts;
        return new GetDataReply { Id = "first", Data = new() { Data_ = ByteString.CopyFromUtf8(document) } };
    }

    /// <summary>
    /// Between two frames: waits until every request is either answered or held on purpose. The fake clock runs hundreds of times
    /// faster than the real one, so without this a reply that is milliseconds late would be seconds late for the game.
    /// </summary>
    internal static void AwaitReplies(ScriptedServer server)
    {
        if (Env.Di.TryResolve<IConnectionManager>() is ConnectionManager<ServerError> { RequestsUnderWay: > 0 } connection)
            Eventually.True(() => connection.RequestsUnderWay <= server.HeldRequests);
    }
}
