using System.Text.Json;
using Google.Protobuf;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Keeps the client's values in the preferences. All characters share one set.</summary>
public sealed class MockClientStorageHandler : MockRequestHandler,
    IMockRequestHandler<GetAllClientValuesRequest>, IMockRequestHandler<PutClientValueRequest>,
    IMockRequestHandler<RemoveClientValueRequest>
{
    private static readonly Dictionary<ClientValueScope, string> KeyByScope = new()
    {
        [ClientValueScope.Player] = "MockClientStorageHandlerPlayer",
        [ClientValueScope.Character] = "MockClientStorageHandlerCharacter",
    };

    private readonly LazyCache<ClientValueScope, Dictionary<string, string>> values =
        new(scope => StoredState.Read(KeyByScope[scope], Parse) ?? []);

    /// <exception cref="System.Text.Json.JsonException">They can't be read.</exception>
    public static void CheckValues() => KeyByScope.Values.ForEach(key => StoredState.Parse(key, Parse));

    public IMessage Handle(GetAllClientValuesRequest request) => new GetAllClientValuesReply
    {
        Values =
        {
            values[request.Scope].Select(pair => new GetAllClientValuesReply.Types.ClientValue { Key = pair.Key, Value = pair.Value }),
        },
    };

    public IMessage Handle(PutClientValueRequest request)
    {
        values[request.Scope][request.Key] = request.Value;
        Store(request.Scope);
        return new PutClientValueReply();
    }

    public IMessage Handle(RemoveClientValueRequest request)
    {
        values[request.Scope].Remove(request.Key);
        Store(request.Scope);
        return new RemoveClientValueReply();
    }

    private static Dictionary<string, string>? Parse(string text) =>
        JsonSerializer.Deserialize<Dictionary<string, string?>>(text)?
            .Where(pair => pair.Value is not null)
            .ToDictionary(pair => pair.Key, pair => pair.Value!);

    // Saved to disk with the mock state, when the request has been handled.
    private void Store(ClientValueScope scope) => Preferences.SetString(KeyByScope[scope], JsonSerializer.Serialize(values[scope]));
}
