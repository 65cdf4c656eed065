using Tidecall.Battle;

namespace Tidecall.Content.Combat;

/// <summary>How a figure takes part in the simulation.</summary>
public sealed record Body(SlotType Slot, double Radius, SkillSpec RegularAttack)
{
    public Behaviour Movement => Slot == SlotType.Melee ? Behaviours.Chase : Behaviours.Stay;
    public IReadOnlyList<Behaviour> Focus => [Behaviours.Closest];

    /// <summary>The figure strikes after 0.4 s; the rest is flight.</summary>
    public static double ImpactOf(SlotType slot) => slot switch { SlotType.Melee => 0.4, SlotType.Ranged => 0.7, _ => 0.5 };

    public static Body Plain(string figureKey, SlotType slot, double radius) =>
        new(slot, radius, SkillSpec.RegularAttack(figureKey, ImpactOf(slot)));

    public EntityData ToEntity(string id, ClassArchetype archetype, StatBlock stats, IEnumerable<SkillSpec> skills) => new()
    {
        ID = id,
        SlotType = Slot,
        Archetype = archetype,
        // The configuration holds radii in single precision.
        Size = (float)Radius,
        ListFocusBehaviours = [.. Focus.Select(focus => focus.Json)],
        MoveBehaviourJSON = Movement.Json,
        StatData = stats.ToStatData(),
        RegularAttackSkillId = RegularAttack.Id,
        SkillsIds = [.. skills.Select(skill => skill.Id)],
    };
}
