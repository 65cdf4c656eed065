/*
 * Defines the kinds of item and the stat ranges of gear. The concrete items share their texts,
 * type and asset names through BaseItemEntry, and add what sets them apart: class and slot for
 * equipment, a battle definition for skills. EquipmentStatEntry is no item itself but points to
 * the equipment item that it describes.
 */
using Tidecall.Battle;
using Tidecall.Proto;

namespace Tidecall.Game.Config;

/// <summary>Anything the inventory can hold.</summary>
public abstract class BaseItemEntry : BaseModelItem, IBundleEntry
{
    [TextKey]
    public string Name { get; init; } = "";

    [TextKey]
    public string Description { get; init; } = "";

    public string ItemType { get; init; } = "";
    public string AssetBundle { get; init; } = "";
    public string AssetName { get; init; } = "";
}

/// <summary>A counted good.</summary>
public sealed class SimpleItemEntry : BaseItemEntry;

public sealed class EquipmentItemEntry : BaseItemEntry
{
    public ClassArchetype Archetype { get; init; }
    /// <summary>
    /// Unset, this is Accessory and not None, because None is -1 and Accessory is 0.
    /// </summary>
    public EquipmentSlotType SlotType { get; init; }
    public ClassType ClassType { get; init; }
}

public sealed class SkillItemEntry : BaseItemEntry
{
    /// <summary>
    /// The column is named for an id, while the property holds the definition itself.
    /// </summary>
    [ModelProperty("definitionId")]
    public SkillDefinitionEntry SkillDefinition { get; init; } = null!;
}

/// <summary>The template that gear of one rarity and level is rolled from.</summary>
public sealed class EquipmentStatEntry : BaseModelItem
{
    [ModelProperty("equipmentId")]
    public EquipmentItemEntry EquipmentItem { get; init; } = null!;

    public EquipmentRarity Rarity { get; init; }
    public int Level { get; init; }
    public int Dust { get; init; }
    /// <summary>
    /// Each of the three stats has its own minimum and maximum, so changing a stat's type calls for
    /// a look at its two bounds as well.
    /// </summary>
    public StatType Primary { get; init; }
    public int PrimaryMin { get; init; }
    public int PrimaryMax { get; init; }
    public StatType Secondary { get; init; }
    public int SecondaryMin { get; init; }
    public int SecondaryMax { get; init; }
    public StatType Tertiary { get; init; }
    public int TertiaryMin { get; init; }
    public int TertiaryMax { get; init; }
}
