using System.Text.Json;
using System.Text.Json.Serialization;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Game.Shell;

namespace Tidecall.Game.MockServer;

/// <summary>The game in the preferences, as it is judged before it is played.</summary>
public sealed class SavedGame
{
    internal const string ProfileKey = "_sv_pr_ProfileState", ServerKey = "_sv_pr_ServerState";

    private static readonly JsonSerializerOptions KnownNamesOnly =
        new(JsonParserService.Settings) { UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow };

    private readonly MockServerState server;
    private readonly List<CharacterSummary> listed;

    /// <exception cref="JsonException">It can't be read, or lacks a hero of whom the player knows.</exception>
    private SavedGame()
    {
        var json = new JsonParserService();
        server = StoredState.Parse(ServerKey, text => MockServerState.Parse(text, json)) ?? new();
        listed = StoredState.Parse(ProfileKey, text => ParseProfile(text, json))?.CharacterSummaries ?? [];
        if (!listed.TrueForAll(summary => server.Characters.Exists(hero => hero.Id == summary.Id)))
            throw new JsonException("A hero is missing.");
    }

    /// <summary>
    /// The save that is there serves if it can be read, and if it fits together in case that it was altered since it was written: whoever
    /// edits a save changes values, and damage breaks what belongs together. The one before serves in its place only if it has heroes.
    /// </summary>
    public static void Choose() => Preferences.GoBackUnless(
        isReadable: isAltered => Check(game => !isAltered || game.FitsTogether()),
        isWorthIt: () => Check(game => game.server.Characters.Count > 0));

    internal static PlayerState ParseProfile(string text, JsonParserService json) =>
        json.DeserializeObject<PlayerState>(text) is { Id.Length: > 0 } player ? player : throw new JsonException("The player has no id.");

    private static bool Check(Predicate<SavedGame> condition)
    {
        try
        {
            return condition(new());
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <exception cref="JsonException">It has names that nobody knows, which would cost what they name.</exception>
    private bool FitsTogether()
    {
        StoredState.Parse(ProfileKey, text => JsonSerializer.Deserialize<PlayerState>(text, KnownNamesOnly));
        StoredState.Parse(ServerKey, text => JsonSerializer.Deserialize<MockServerState>(text, KnownNamesOnly));
        MockClientStorageHandler.CheckValues(server.Characters);
        if (Preferences.HasKey(ProfileKey) != Preferences.HasKey(ServerKey))
            return false;
        if (BuildConfigurations.ConnectionBuildConfig.GetConfig() is not { UseMockServer: true } config)
            return true;

        var model = new MockModelFactory(config, new EngineLogger()).GetModel();
        return server.Characters.TrueForAll(hero => IsWhole(hero, model)) && server.Voyages.TrueForAll(voyage => IsWhole(voyage, model));
    }

    /// <summary>Of the class that the player knows, with everything in the bag that is worn, and nothing else than the game has.</summary>
    private bool IsWhole(CharacterState hero, Model model)
    {
        var worn = hero.EquipmentSlots.Values.Where(slot => !slot.IsEmpty).Select(slot => slot.ItemId)
            .Concat(hero.SkillSlots.Select(slot => slot.ItemId));
        var unknown = new UnknownItems(model);
        var isDressed = !hero.EquipmentSlots.ContainsKey(EquipmentSlotType.None)
            && !worn.Except(hero.Backpack.Items.OfType<UniqueInventoryItem>().Select(item => item.UniqueId)).Any();
        unknown.DropFrom(hero);
        return isDressed && !unknown.Any && listed.TrueForAll(
            summary => summary.Id != hero.Id || summary.ClassTypeId == model.Cache.CharacterClass[hero.ClassTypeRaw]?.Id);
    }

    /// <summary>A hero's, at a stage no earlier than his last battle led to.</summary>
    private bool IsWhole(MockVoyage voyage, Model model) =>
        server.Characters.Exists(hero => hero.Id == voyage.TeamState.LeaderId)
        && model.StagesById.TryGetValue(voyage.TeamState.StageId, out var stage)
        && !(model.StagesById.GetValueOrDefault(voyage.LastBattle?.NextStageId ?? "")?.StageNumber > stage.StageNumber);
}
