using System.Text.Json.Serialization;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;

namespace Tidecall.Game.MockServer;

/// <summary>What only the server knows of the player.</summary>
public sealed class MockServerState
{
    public List<CharacterState> Characters { get; } = [];

    /// <summary>How far the mock server's clock runs ahead of the device's.</summary>
    public TimeSpan TimeShift { get; set; }

    /// <summary>The latest purchase for money. The game may be killed between its payment and its delivery.</summary>
    public string StorePurchaseId { get; set; } = "";

    /// <summary>Who bought it.</summary>
    public string StorePurchaseHeroId { get; set; } = "";

    public bool IsStorePurchaseDelivered { get; set; }

    /// <summary>One for each hero that has set sail, the present one last.</summary>
    public List<MockVoyage> Voyages { get; } = [];

    /// <summary>The ids of all enemies whom any of the heroes has met.</summary>
    public HashSet<string> MetEnemies { get; init; } = [];

    [JsonIgnore]
    public MockVoyage Voyage => Voyages[^1];

    public static MockServerState Parse(string text, JsonParserService json)
    {
        var state = json.DeserializeObject<MockServerState>(text);
        if (state is not { Voyages.Count: 0, Characters: [var first, ..] })
            return state;

        // All heroes used to share one voyage, which lay open in the state. Each sails on from there; the battle, and what was
        // ordered for the next, belong to the one that sailed last.
        var shared = json.DeserializeObject<MockVoyage>(text);
        var sailor = state.Characters.Find(hero => hero.Id == shared.LastBattle?.Initiator) ?? first;
        shared.LastSeen = shared.LastBattle is { } battle ? TimeUtils.UtcTimeMs(battle.StartTime) : Clock.UtcNow;
        shared.TeamState.LeaderId = sailor.Id;
        foreach (var other in state.Characters.Where(hero => hero != sailor))
            state.Voyages.Add(Begin(other, shared.TeamState.StageId, shared.TeamState.CreationDate, shared.LastSeen));
        state.Voyages.Add(shared);
        return state;
    }

    /// <summary>Drops what the configuration no longer has: a single such name would keep the player from every later start.</summary>
    public void OnParsed(Model model)
    {
        var unknown = new UnknownItems(model);
        foreach (var character in Characters)
        {
            unknown.DropFrom(character);
            character.OnParsed(model);
        }

        if (unknown.Any)
            PlatformLog.Warning($"The saved game has things that the game no longer knows. They are dropped: {unknown}");
        foreach (var voyage in Voyages)
        {
            voyage.OnParsed(model, hasLostItems: unknown.Any);

            // Older saves remember nobody, but whoever has left a stage has met all of it.
            foreach (var stage in model.StagesSorted.TakeWhile(stage => stage.Id != voyage.TeamState.StageId))
            {
                Meet(stage.MobsTemplate);
                Meet(stage.BossTemplate);
            }
        }
    }

    public void Meet(EnemyTeamTemplateEntry team) =>
        MetEnemies.UnionWith(team.Mobs.Append(team.Boss).OfType<MobEntry>().Select(mob => mob.Id));

    /// <summary>Takes up the hero's voyage where it was left, or begins it.</summary>
    public void SetSail(CharacterState hero, Model model, DateTime now)
    {
        var voyage = Voyages.Find(voyage => voyage.TeamState.LeaderId == hero.Id) ?? Begin(hero, model.GetStage(1).Id, now, now);
        Voyages.Remove(voyage);
        Voyages.Add(voyage);
        voyage.GatherTeam(hero, model);
    }

    /// <summary>Lists the player's characters anew and gathers the team round the one that sails, or sailed last.</summary>
    public void UpdateCharactersSummary(PlayerState player, Model model)
    {
        player.CharacterSummaries.Clear();
        player.CharacterSummaries.AddRange(Characters.Select(CharacterHelper.GetCharacterSummary));
        if (Voyages is [.., var voyage] && Characters.Find(hero => hero.Id == voyage.TeamState.LeaderId) is { } leader)
            voyage.GatherTeam(leader, model);
    }

    private static MockVoyage Begin(CharacterState hero, string stageId, DateTime creationDate, DateTime lastSeen) => new()
    {
        TeamState = new TeamState { Id = MockIds.New("MockTeam_"), LeaderId = hero.Id, StageId = stageId, CreationDate = creationDate },
        LastSeen = lastSeen,
    };
}
