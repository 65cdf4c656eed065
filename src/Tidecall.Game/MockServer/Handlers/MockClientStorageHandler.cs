using System.Text.Json;
using Google.Protobuf;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>Keeps the client's values in the preferences: those of the player, and each character's own.</summary>
public sealed class MockClientStorageHandler : MockRequestHandler,
    IMockRequestHandler<GetAllClientValuesRequest>, IMockRequestHandler<PutClientValueRequest>,
    IMockRequestHandler<RemoveClientValueRequest>
{
    public const string PlayerKey = "MockClientStorageHandlerPlayer", CharacterKey = "MockClientStorageHandlerCharacter";

    private readonly LazyCache<string, Dictionary<string, string>> values = new(key => StoredState.Read(key, Parse) ?? []);

    /// <summary>All heroes used to share one set. Each goes on with a copy of it.</summary>
    public static void ShareOut(IReadOnlyCollection<CharacterState> heroes)
    {
        if (StoredState.Read(CharacterKey, Parse) is not { } shared)
            return;

        // Only one of them has said so, and what is smelted is lost.
        if (heroes.Count > 1)
            shared.Remove(EquipmentService.PropertyAutoSmelt);
        heroes.ForEach(hero => Preferences.SetString(KeyOf(hero), JsonSerializer.Serialize(shared)));
        Preferences.DeleteKey(CharacterKey);
    }

    /// <exception cref="System.Text.Json.JsonException">They can't be read.</exception>
    public static void CheckValues(IEnumerable<CharacterState> heroes) =>
        heroes.Select(KeyOf).Append(CharacterKey).Append(PlayerKey).ForEach(key => StoredState.Parse(key, Parse));

    public IMessage Handle(GetAllClientValuesRequest request) => new GetAllClientValuesReply
    {
        Values =
        {
            values[KeyOf(request.Scope)].Select(pair => new GetAllClientValuesReply.Types.ClientValue { Key = pair.Key, Value = pair.Value }),
        },
    };

    public IMessage Handle(PutClientValueRequest request)
    {
        values[KeyOf(request.Scope)][request.Key] = request.Value;
        Store(KeyOf(request.Scope));
        return new PutClientValueReply();
    }

    public IMessage Handle(RemoveClientValueRequest request)
    {
        values[KeyOf(request.Scope)].Remove(request.Key);
        Store(KeyOf(request.Scope));
        return new RemoveClientValueReply();
    }

    private static Dictionary<string, string>? Parse(string text) =>
        JsonSerializer.Deserialize<Dictionary<string, string?>>(text)?
            .Where(pair => pair.Value is not null)
            .ToDictionary(pair => pair.Key, pair => pair.Value!);

    private static string KeyOf(CharacterState hero) => $"{CharacterKey}_{hero.Id}";

    private string KeyOf(ClientValueScope scope) => scope == ClientValueScope.Player ? PlayerKey : KeyOf(Character);

    // Saved to disk with the mock state, when the request has been handled.
    private void Store(string key) => Preferences.SetString(key, JsonSerializer.Serialize(values[key]));
}
