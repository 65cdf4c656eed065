using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>What only the server knows of the player.</summary>
public sealed class MockServerState
{
    private static readonly (string Id, string Name, Gender Gender, ClassType Class)[] Teammates =
    [
        ("tank1", "Black Window", Gender.Female, ClassType.Tank1),
        ("dps1", "Yodel", Gender.Male, ClassType.Dps1),
        ("support1", "Mermaiden", Gender.Male, ClassType.Support1),
    ];

    public List<CharacterState> Characters { get; } = [];

    /// <summary>How far the mock server's clock runs ahead of the device's.</summary>
    public TimeSpan TimeShift { get; set; }

    public TeamState TeamState { get; init; } = new();
    public bool BossFightScheduled { get; set; }
    public bool QuickBattleScheduled { get; set; }

    /// <summary>The latest purchase for money. The game may be killed between its payment and its delivery.</summary>
    public string StorePurchaseId { get; set; } = "";

    public bool IsStorePurchaseDelivered { get; set; }

    [JsonConverter(typeof(BattleConverter))]
    public GetCurrentBattleReply? LastBattle { get; set; }

    /// <summary>Drops what the configuration no longer has: a single such name would keep the player from every later start.</summary>
    public void OnParsed(Model model)
    {
        var unknown = new SortedSet<string>();
        foreach (var character in Characters)
        {
            character.Backpack.Items.RemoveAll(IsUnknown);
            foreach (var action in character.Backpack.Rewards.SelectMany(reward => reward.RewardActions.Concat(reward.CostActions)))
                action.RemoveItems(IsUnknown);
            character.OnParsed(model);
            character.SkillSlots.RemoveAll(slot => slot.Skill is null);
            foreach (var (type, slot) in character.EquipmentSlots.Where(entry => entry.Value.Item is null).ToList())
                character.EquipmentSlots[type] = new EquipmentSlot { Level = slot.Level, Rank = slot.Rank };
        }

        if (unknown.Count > 0)
            PlatformLog.Warning($"The saved game has things that the game no longer knows. They are dropped: {string.Join(", ", unknown)}");
        TeamState.StageId = model.GetNearestStage(TeamState.StageId).Id;
        string?[] needed = [LastBattle?.StageId, LastBattle?.NextStageId, LastBattle?.MobsTemplateId];
        if (unknown.Count > 0 || !needed.All(id => model.AllItems.ContainsKey(id ?? "")))
            LastBattle = null;

        bool IsUnknown(BaseInventoryItem item)
        {
            if (item.IsKnown(model))
                return false;
            unknown.Add(item.ModelId);
            return true;
        }
    }

    /// <summary>Lists the player's characters anew and gathers the team round the active one, or else the first.</summary>
    public void UpdateCharactersSummary(PlayerState player, Model model)
    {
        player.CharacterSummaries.Clear();
        player.CharacterSummaries.AddRange(Characters.Select(CharacterHelper.GetCharacterSummary));
        if ((player.Character ?? Characters.FirstOrDefault()) is not { } leader)
            return;

        TeamState.LeaderId = leader.Id;
        TeamState.Characters = [CharacterHelper.WrapToTeamMemberSummary(leader, TeamState, model, isBot: false, isOnline: true)];
        foreach (var (id, name, gender, classType) in Teammates)
        {
            var level = player.Character?.Level ?? 1;
            var mate = new CharacterState(leader) { Id = id, Name = name, Gender = gender, ClassTypeRaw = classType, Level = level };
            mate.OnParsed(model);
            TeamState.Characters.Add(
                CharacterHelper.WrapToTeamMemberSummary(mate, TeamState, model, isBot: true, isOnline: Rng.Value < 0.5f));
        }
    }

    // The payload setting would write the stat names in camel case, and the battle would no longer find them.
    private sealed class BattleConverter : JsonConverter<GetCurrentBattleReply>
    {
        public override GetCurrentBattleReply Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            GetCurrentBattleReply.Parser.ParseJson(JsonElement.ParseValue(ref reader).GetRawText());

        public override void Write(Utf8JsonWriter writer, GetCurrentBattleReply value, JsonSerializerOptions options) =>
            writer.WriteRawValue(JsonFormatter.Default.Format(value));
    }
}
