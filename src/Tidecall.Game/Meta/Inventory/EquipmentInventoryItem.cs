/*
 * Carries the rolled numbers of one piece of gear, while what they mean lies in configuration: the
 * template says which stat each of the three values belongs to. GetStatValue joins the two, and
 * Compare ranks items by their own numbers alone, without a model.
 */
using System.Text.Json.Serialization;
using Tidecall.Battle;
using Tidecall.Game.Config;

namespace Tidecall.Game.Meta;

/// <summary>One piece of gear, with the values rolled for the three stats of its template.</summary>
public sealed class EquipmentInventoryItem(
    string uniqueId, string modelId, string templateId, int primary, int secondary, int tertiary, double powerLevel, int gearScore)
    : UniqueInventoryItem(modelId, uniqueId)
{
    [JsonIgnore]
    private EquipmentItemEntry? modelEntry;

    [JsonIgnore]
    private EquipmentStatEntry? templateEntry;

    private EquipmentInventoryItem() : this("", "", "", 0, 0, 0, 0, 0)
    {
    }

    public string TemplateId { get; init; } = templateId;

    [JsonPropertyName("primary")]
    public int PrimaryStatValue { get; init; } = primary;

    [JsonPropertyName("secondary")]
    public int SecondaryStatValue { get; init; } = secondary;

    [JsonPropertyName("tertiary")]
    public int TertiaryStatValue { get; init; } = tertiary;

    public int GearScore { get; init; } = gearScore;

    /// <summary>Never endless, which no JSON can say.</summary>
    public double PowerLevel { get; init => field = double.IsFinite(value) ? value : 0; } = powerLevel;

    /// <summary>
    /// Compared from left to right, so the gear score decides and the stats only break ties: 50
    /// with a primary of 10 beats 49 with a primary of 99. The power level doesn't count.
    /// </summary>
    private (int, int, int, int) Strength => (GearScore, PrimaryStatValue, SecondaryStatValue, TertiaryStatValue);

    /// <summary>1 when the first is better, -1 when it is worse. Any item is better than none.</summary>
    public static int Compare(EquipmentInventoryItem? first, EquipmentInventoryItem? second) =>
        Math.Sign(Nullable.Compare(first?.Strength, second?.Strength));

    public int Compare(EquipmentInventoryItem? other) => Compare(this, other);

    /// <summary>
    /// Looked up on the first call and kept, so a different model passed later changes nothing.
    /// </summary>
    public EquipmentItemEntry GetModelEntry(Model model) => modelEntry ??= model.Get<EquipmentItemEntry>(ModelId);

    public EquipmentStatEntry GetTemplateEntry(Model model) => templateEntry ??= model.Get<EquipmentStatEntry>(TemplateId);

    /// <summary>
    /// Zero for a stat that the template doesn't name. If it named one twice, only the first value
    /// would count, not the sum.
    /// </summary>
    public long GetStatValue(Model model, StatType stat)
    {
        var template = GetTemplateEntry(model);
        if (template.Primary == stat)
            return PrimaryStatValue;
        if (template.Secondary == stat)
            return SecondaryStatValue;
        return template.Tertiary == stat ? TertiaryStatValue : 0;
    }
}
