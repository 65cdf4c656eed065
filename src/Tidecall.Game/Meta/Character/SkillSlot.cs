/*
 * Holds one skill as an object and as an id, which Equip sets together. JSON carries only the id,
 * and IsEmpty goes by it, so setting Skill alone doesn't fill a slot.
 */
using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

public sealed class SkillSlot()
{
    public SkillSlot(SkillInventoryItem skill) : this() => Equip(skill);

    public SkillSlot(SkillSlot other) : this() => (ItemId, Skill) = (other.ItemId, other.Skill);

    public string? ItemId { get; private set; }

    [JsonIgnore]
    public SkillInventoryItem? Skill { get; set; }

    [JsonIgnore]
    public bool IsEmpty => string.IsNullOrEmpty(ItemId);

    public void Equip(SkillInventoryItem skill) => (Skill, ItemId) = (skill, skill.UniqueId);
}
