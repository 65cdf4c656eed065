/*
 * Adds a level to a unique item and caches its skill record on first lookup, so later calls ignore
 * the model they are given.
 */
using System.Text.Json.Serialization;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

public sealed class SkillInventoryItem(string modelId, string uniqueId, int level) : UniqueInventoryItem(modelId, uniqueId)
{
    [JsonIgnore]
    private SkillItemEntry? modelEntry;

    private SkillInventoryItem() : this("", "", 0)
    {
    }

    public int Level { get; init; } = level;

    public SkillItemEntry GetModelEntry(Model model) => modelEntry ??= model.Get<SkillItemEntry>(ModelId);
}
