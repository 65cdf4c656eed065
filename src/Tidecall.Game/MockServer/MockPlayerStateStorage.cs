using System.Text.Json;
using System.Text.Json.Serialization;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;

namespace Tidecall.Game.MockServer;

/// <summary>Keeps the mock server's player in the device's preferences.</summary>
public sealed class MockPlayerStateStorage(JsonParserService json, MockModelFactory modelFactory) : IInitializable
{
    private const string ProfileKey = "_sv_pr_ProfileState", ServerKey = "_sv_pr_ServerState";

    private static readonly JsonSerializerOptions KnownNamesOnly =
        new(JsonParserService.Settings) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    private readonly BagConverter bags = new();

    public PlayerState State { get; private set; } = null!;
    public MockServerState ServerState { get; private set; } = null!;
    public CharacterState ActiveCharacter => State.Character ?? throw new InvalidOperationException("No character is active.");

    /// <summary>Whether the preferences hold a game that can be read, with every hero that the player knows of.</summary>
    /// <param name="isAltered">Since it was written. Then a name that nobody knows counts as damage, which would cost what it names.</param>
    public static bool IsSaveReadable(bool isAltered)
    {
        var json = new JsonParserService();
        try
        {
            var heroes = StoredState.Parse(ServerKey, text => MockServerState.Parse(text, json))?.Characters ?? [];
            var known = StoredState.Parse(ProfileKey, text => ParseProfile(text, json))?.CharacterSummaries ?? [];
            return known.All(summary => heroes.Exists(hero => hero.Id == summary.Id)) && !(isAltered && HasUnknownNames(heroes));
        }
        catch (JsonException)
        {
            return false;
        }
    }

    public void Initialize()
    {
        var model = modelFactory.GetModel();
        var profile = StoredState.Read(ProfileKey, text => ParseProfile(text, json));
        var server = StoredState.Read(ServerKey, text => MockServerState.Parse(text, json));
        server?.OnParsed(model);

        State = profile ?? new PlayerState { Id = MockIds.New("LocalPlayer_"), FreeUnlockedCharacterSlotsCount = 777 };
        ServerState = server ?? new MockServerState();
        if (profile is null || server is null)
            Save();
    }

    /// <summary>Both states reach the disk in one write, so that they always belong together.</summary>
    public void Save()
    {
        Preferences.SetString(ProfileKey, json.SerializeObject(State));
        Preferences.SetString(ServerKey, bags.Serialize(ServerState));
        Preferences.Save();
    }

    /// <exception cref="JsonException">It has, in the text itself.</exception>
    private static bool HasUnknownNames(List<CharacterState> heroes)
    {
        StoredState.Parse(ProfileKey, text => JsonSerializer.Deserialize<PlayerState>(text, KnownNamesOnly));
        StoredState.Parse(ServerKey, text => JsonSerializer.Deserialize<MockServerState>(text, KnownNamesOnly));
        if (Preferences.HasKey(ProfileKey) != Preferences.HasKey(ServerKey))
            return true;
        if (BuildConfigurations.ConnectionBuildConfig.GetConfig() is not { UseMockServer: true } config)
            return false;

        var unknown = new UnknownItems(new MockModelFactory(config, new EngineLogger()).GetModel());
        heroes.ForEach(unknown.DropFrom);
        return unknown.Any;
    }

    private static PlayerState ParseProfile(string text, JsonParserService json) =>
        json.DeserializeObject<PlayerState>(text) is { Id.Length: > 0 } player ? player : throw new JsonException("The player has no id.");
}
