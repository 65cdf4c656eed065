using System.Text.Json.Serialization;

namespace Tidecall.Game.Meta;

/// <summary>An item. One that is nothing more than this is of a kind that this version doesn't know.</summary>
[JsonPolymorphic(TypeDiscriminatorPropertyName = "type", IgnoreUnrecognizedTypeDiscriminators = true)]
[JsonDerivedType(typeof(StackableInventoryItem), "stackable")]
[JsonDerivedType(typeof(EquipmentInventoryItem), "EquipmentItem")]
[JsonDerivedType(typeof(SkillInventoryItem), "SkillItem")]
public class BaseInventoryItem(string modelId)
{
    /// <summary>The id of the item's configuration record.</summary>
    public string ModelId { get; init; } = modelId;
}
