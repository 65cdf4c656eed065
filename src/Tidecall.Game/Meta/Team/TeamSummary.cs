using System.Text.Json.Serialization;
using Tidecall.Proto;

namespace Tidecall.Game.Meta;

public class TeamSummary
{
    public string Id { get; set; } = "";
    public string LeaderId { get; set; } = "";
    public string StageId { get; set; } = "";

    /// <summary>Never saved: a crew is gathered anew whenever its team is asked for.</summary>
    [JsonIgnore]
    public List<TeamMemberSummary> Characters { get; set; } = [];

    [JsonIgnore]
    public TeamMemberSummary? Leader => Characters.Find(member => member.Id == LeaderId) ?? Characters.FirstOrDefault();
}

/// <summary>The player's own team.</summary>
public sealed class TeamState : TeamSummary
{
    public DateTime CreationDate { get; set; } = DateTime.UnixEpoch;

    /// <summary>A test setting of the server, only carried here.</summary>
    public FixedBattleOutcome FixedBattleOutcome { get; set; }
}
