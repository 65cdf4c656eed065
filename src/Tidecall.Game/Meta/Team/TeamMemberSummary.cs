/*
 * Holds what the team screens need to know of one member, with power worked out from the current
 * stats on each call.
 */
using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

public sealed class TeamMemberSummary : CharacterSummary, ITeamMemberBrief
{
    /// <summary>Whether this is the character that the player has selected.</summary>
    public bool IsPlayerCharacter { get; set; }

    /// <summary>
    /// Hides the base member: code that holds the object as a CharacterSummary reads the base's
    /// value instead.
    /// </summary>
    public new bool IsBot { get; set; }
    public bool IsOnline { get; set; }
    public DateTime LastOnlineTime { get; set; } = DateTime.UnixEpoch;
    public string StageId { get; set; } = "";
    public Dictionary<StatType, int> Stats { get; set; } = [];
    public List<EquipmentInventorySlot> Equipments { get; set; } = [];

    public override long Power(Model model) => CharacterHelper.GetPowerScore(Stats, model.StatPowers);
}
