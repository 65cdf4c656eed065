using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Tidecall.Game.Config;
using Tidecall.Game.Meta;
using Tidecall.Proto;

namespace Tidecall.Game.MockServer;

/// <summary>One hero's way through the stages: its crew, its battle, and what it has ordered for the next one.</summary>
public sealed class MockVoyage
{
    public static readonly TimeSpan LongestBattle = TimeSpan.FromMinutes(5);

    /// <summary>Its leader is the hero whose voyage this is.</summary>
    public TeamState TeamState { get; init; } = new();

    /// <summary>The time of the last request with which the hero played.</summary>
    public DateTime LastSeen { get; set; }

    public bool BossFightScheduled { get; set; }
    public bool QuickBattleScheduled { get; set; }

    /// <summary>The quick battle that is scheduled ends as soon as it begins.</summary>
    public bool SkipsRide { get; set; }

    /// <summary>The quick battle that is scheduled melts down what the hero has outgrown.</summary>
    public bool SmeltsWeakGear { get; set; }

    [JsonConverter(typeof(BattleConverter))]
    public GetCurrentBattleReply? LastBattle { get; set; }

    /// <summary>An unknown stage gives way to the nearest, and a battle that names anything unknown is dropped.</summary>
    public void OnParsed(Model model, bool hasLostItems)
    {
        TeamState.StageId = model.GetNearestStage(TeamState.StageId).Id;
        string?[] needed = [LastBattle?.StageId, LastBattle?.NextStageId, LastBattle?.MobsTemplateId];
        if (hasLostItems || !needed.All(id => model.AllItems.ContainsKey(id ?? "")))
            LastBattle = null;
    }

    /// <summary>
    /// With each of the hero's requests. What was decided before the clock was set back would begin too late, and nobody waits for a battle
    /// whose times can't be true. Whoever is heard again after the longest silence has slept and is about to log in anew, which is no play.
    /// </summary>
    public void See(DateTime now, TimeSpan longestSilence)
    {
        var latest = TimeUtils.FromUtcTimeMs(now + LongestBattle);
        if (now < LastSeen || LastBattle?.EndTime > latest || LastBattle?.NextBattleRequestTime > latest)
            LastBattle = null;
        if (now - LastSeen <= longestSilence)
            LastSeen = now;
    }

    public void GatherTeam(CharacterState leader, Model model)
    {
        TeamState.Characters = [CharacterHelper.WrapToTeamMemberSummary(leader, TeamState, model, isBot: false, isOnline: true)];
        foreach (var (id, name, gender, classType) in MockCrew.Teammates)
        {
            var mate = new CharacterState(leader) { Id = id, Name = name, Gender = gender, ClassTypeRaw = classType };
            mate.OnParsed(model);
            TeamState.Characters.Add(
                CharacterHelper.WrapToTeamMemberSummary(mate, TeamState, model, isBot: true, isOnline: Rng.Value < 0.5f));
        }
    }

    // The payload setting would write the stat names in camel case, and the battle would no longer find them.
    private sealed class BattleConverter : JsonConverter<GetCurrentBattleReply>
    {
        private static readonly JsonParser Parser = new(JsonParser.Settings.Default.WithIgnoreUnknownFields(true));

        /// <summary>None for what is no battle: the next one is fought in its place.</summary>
        public override GetCurrentBattleReply? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            var text = JsonElement.ParseValue(ref reader).GetRawText();
            try
            {
                return Parser.Parse<GetCurrentBattleReply>(text);
            }
            catch (IOException)
            {
                return null;
            }
        }

        public override void Write(Utf8JsonWriter writer, GetCurrentBattleReply value, JsonSerializerOptions options) =>
            writer.WriteRawValue(JsonFormatter.Default.Format(value));
    }
}
