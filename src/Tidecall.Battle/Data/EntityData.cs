namespace Tidecall.Battle;

public sealed class EntityData : IComparable<EntityData>
{
    public string ID { get; set; } = null!;
    public SlotType SlotType { get; set; }
    public ClassArchetype Archetype { get; set; }

    /// <summary>The collision radius.</summary>
    public double Size { get; set; }

    public List<string> ListFocusBehaviours { get; set; } = null!;
    public string MoveBehaviourJSON { get; set; } = null!;
    public StatData StatData { get; set; } = null!;
    public string RegularAttackSkillId { get; set; } = null!;

    /// <summary>The special skills, in the order of their rotation.</summary>
    public List<string>? SkillsIds { get; set; }

    public int CompareTo(EntityData? other) => string.CompareOrdinal(ID, other?.ID);
}

/// <summary>A stat that isn't listed is 1; of two pairs for one stat the later counts.</summary>
public sealed class StatData
{
    public List<StatPair> Stats { get; set; } = [];
}

public readonly record struct StatPair(StatType StatType, int Value);
