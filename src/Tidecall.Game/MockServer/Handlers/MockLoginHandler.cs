/*
 * Answers the requests that open a session: login, ping, the player's profile and the data
 * documents. Login changes only the linked auth providers of the stored player, and the profile
 * reply reads them back later. The configuration goes out as the same raw text that the mock
 * server parses for its own model, so both sides work from one document.
 */
using System.Text.RegularExpressions;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Net;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

public sealed partial class MockLoginHandler(ConnectionConfig config, MockModelFactory modelFactory) : MockRequestHandler,
    IMockRequestHandler<LoginRequest>, IMockRequestHandler<Ping>, IMockRequestHandler<GetPlayerRequest>, IMockRequestHandler<GetDataRequest>
{
    /// <summary>
    /// Unanchored, so the first run of letters and hyphens in the query becomes the key:
    /// "en-US.json" gives "en-US", while "pt_BR" gives only "pt".
    /// </summary>
    [GeneratedRegex("[a-zA-Z-]+")]
    private static partial Regex Locale { get; }

    /// <summary>
    /// Maps the summaries as they stand in the player state, so a caller that wants them current
    /// must refresh them first, as the handler of GetPlayerRequest does. The model is needed to
    /// look up the class of each character.
    /// </summary>
    public static GetPlayerReply GetPlayerReply(PlayerState player, Model model) => new()
    {
        PlayerId = player.Id,
        LinkedAuthProviders = { player.LinkedAuthProviders },
        AccountLinkingRewardState = MockAuthLinkingHandler.GetGiftState(player),
        CharacterSlots = new CharacterSlots { FreeSlotsCount = 1, FreeUnlockedSlotsCount = 1 },
        CharacterSummaries =
        {
            player.CharacterSummaries.Select(summary => new Proto.GetPlayerReply.Types.CharacterSummary
            {
                Id = summary.Id, Name = summary.Name, Gender = summary.Gender, Level = summary.Level,
                ClassType = summary.ClassType(model).Type,
            }),
        },
    };

    public IMessage Handle(LoginRequest request)
    {
        var auth = request.AuthInfo ?? throw new ArgumentException("The login has no credentials.", nameof(request));
        // A device that has signed in comes back as a guest with a token. Without one it has signed out, and can sign in again.
        if (auth.Type != AuthProviderType.Guest)
            Player.LinkedAuthProviders.Add(auth.Type);
        else if (auth.Token.Length == 0)
            Player.LinkedAuthProviders.Clear();
        // The token goes back just as it came; none is issued here.
        return new LoginReply { AuthToken = auth.Token };
    }

    public IMessage Handle(Ping request) => new Pong();

    public IMessage Handle(GetPlayerRequest request)
    {
        Server.UpdateCharactersSummary(Player, Model);
        return GetPlayerReply(Player, Model);
    }

    public IMessage Handle(GetDataRequest request)
    {
        var text = request.Type switch
        {
            DataType.Model => modelFactory.GetModelRaw(),
            DataType.Lockit => config.OverrideLocalizationJson[Locale.Match(request.Query).Value].Text,
            _ => throw new ArgumentOutOfRangeException(nameof(request), request.Type, "Unknown type of data."),
        };
        return new GetDataReply { Type = request.Type, Data = new() { Data_ = ByteString.CopyFromUtf8(text) } };
    }
}
