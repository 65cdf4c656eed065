/*
 * Loads, holds and saves the player and the server state. Initialize has to run before either is
 * read, since both are null until then. The request handlers change these objects in place, and
 * their base class calls Save after each request that was handled.
 */
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

/// <summary>Keeps the mock server's player in the device's preferences.</summary>
public sealed class MockPlayerStateStorage(JsonParserService json, MockModelFactory modelFactory) : IInitializable
{
    private readonly BagConverter bags = new();

    public PlayerState State { get; private set; } = null!;
    public MockServerState ServerState { get; private set; } = null!;
    public CharacterState ActiveCharacter => State.Character ?? throw new InvalidOperationException("No character is active.");

    public void Initialize()
    {
        var model = modelFactory.GetModel();
        var profile = StoredState.Read(SavedGame.ProfileKey, text => SavedGame.ParseProfile(text, json));
        var server = StoredState.Read(SavedGame.ServerKey, text => MockServerState.Parse(text, json));
        // The model is fetched before anything is read because the parsed server state needs it
        // here.
        server?.OnParsed(model);

        State = profile ?? new PlayerState { Id = MockIds.New("LocalPlayer_"), FreeUnlockedCharacterSlotsCount = 777 };
        ServerState = server ?? new MockServerState();
        MockClientStorageHandler.ShareOut(ServerState.Characters);
        // If either state was missing, both are written at once. The random id of a new player
        // thus outlasts a restart even if no request is ever handled.
        if (profile is null || server is null)
            Save();
    }

    /// <summary>Both states reach the disk in one write, so that they always belong together.</summary>
    public void Save()
    {
        Preferences.SetString(SavedGame.ProfileKey, json.SerializeObject(State));
        Preferences.SetString(SavedGame.ServerKey, bags.Serialize(ServerState));
        Preferences.Save();
    }
}
