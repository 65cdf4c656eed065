using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

[JsonPolymorphic(TypeDiscriminatorPropertyName = "type")]
[JsonDerivedType(typeof(StackableInventoryItem), "stackable")]
[JsonDerivedType(typeof(EquipmentInventoryItem), "EquipmentItem")]
[JsonDerivedType(typeof(SkillInventoryItem), "SkillItem")]
public abstract class BaseInventoryItem(string modelId)
{
    /// <summary>The id of the item's configuration record.</summary>
    public string ModelId { get; init; } = modelId;
}
