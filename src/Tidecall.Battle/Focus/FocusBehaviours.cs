namespace Tidecall.Battle;

/// <summary>Narrows the enemies that an entity might attack. An empty result is ignored.</summary>
[RPGEngineObject]
public interface IFocusBehaviour
{
    List<Entity> Filter(Entity owner, List<Entity> listEntities);
}

public sealed class FocusOnClosest : IFocusBehaviour
{
    public List<Entity> Filter(Entity owner, List<Entity> listEntities)
    {
        Entity? chosen = null;
        var best = double.MaxValue;
        foreach (var candidate in listEntities)
        {
            var squared = (candidate.Position - owner.Position).LengthSquared;
            if (squared < best)
                (best, chosen) = (squared, candidate);
        }

        return chosen is null ? [] : [chosen];
    }
}

public sealed class FocusOnArchetype : IFocusBehaviour
{
    [ExposedObject] public ClassArchetype TargetArchetype { get; init; } = ClassArchetype.Tank;

    public List<Entity> Filter(Entity owner, List<Entity> listEntities) =>
        listEntities.FindAll(entity => entity.Archetype == TargetArchetype);
}

public sealed class FocusOnSlotType : IFocusBehaviour
{
    [ExposedObject] public SlotType TargetSlotType { get; init; } = SlotType.Boss;

    public List<Entity> Filter(Entity owner, List<Entity> listEntities) =>
        listEntities.FindAll(entity => entity.SlotType == TargetSlotType);
}

public sealed class FocusOnAttackingMe : IFocusBehaviour
{
    public List<Entity> Filter(Entity owner, List<Entity> listEntities) => listEntities.FindAll(entity => entity.Focus == owner);
}
