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

    /// <summary>
    /// The save that is there serves if it can be read, and the one before only if it has heroes. Whoever edits a save changes values: in
    /// an altered one, a name that nobody knows is damage, and would cost what it names.
    /// </summary>
    public static void ChooseSave() => Preferences.GoBackUnless(
        isReadable: isAltered => AreAllHeroesThere(heroes => !isAltered || !HasUnknownNames(heroes)),
        isWorthIt: () => AreAllHeroesThere(heroes => heroes.Count > 0));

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

    /// <summary>All that the player knows of, and the condition holds.</summary>
    private static bool AreAllHeroesThere(Predicate<List<CharacterState>> condition)
    {
        var json = new JsonParserService();
        try
        {
            var heroes = StoredState.Parse(ServerKey, text => MockServerState.Parse(text, json))?.Characters ?? [];
            var known = StoredState.Parse(ProfileKey, text => ParseProfile(text, json))?.CharacterSummaries ?? [];
            return known.All(summary => heroes.Exists(hero => hero.Id == summary.Id)) && condition(heroes);
        }
        catch (JsonException)
        {
            return false;
        }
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
