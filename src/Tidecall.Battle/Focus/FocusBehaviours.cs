/*
 * Picks, from a list of candidates, the enemies that an owner should go for. FocusOnClosest
 * compares them with each other and keeps at most one. FocusOnEach owns the loop and leaves the
 * verdict on a single candidate to Keeps, so its subclasses hold just a condition. Survivors are
 * appended in candidate order, and the candidate list isn't changed.
 */
namespace Tidecall.Battle;

/// <summary>Narrows the enemies that an entity might attack. An empty result is ignored.</summary>
[RPGEngineObject]
public interface IFocusBehaviour
{
    /// <summary>Appends the entities that it keeps to the second list.</summary>
    void Filter(Entity owner, List<Entity> listEntities, List<Entity> kept);
}

public sealed class FocusOnClosest : IFocusBehaviour
{
    public void Filter(Entity owner, List<Entity> listEntities, List<Entity> kept)
    {
        Entity? chosen = null;
        var best = double.MaxValue;
        foreach (var candidate in listEntities)
        {
            // Squares sort in the same order as the distances, without a root.
            var squared = (candidate.Position - owner.Position).LengthSquared;
            // Strictly less, so the first of several equally near candidates wins and the list
            // order decides ties.
            if (squared < best)
                (best, chosen) = (squared, candidate);
        }

        if (chosen is not null)
            kept.Add(chosen);
    }
}

/// <summary>Judges each enemy on its own.</summary>
public abstract class FocusOnEach : IFocusBehaviour
{
    public void Filter(Entity owner, List<Entity> listEntities, List<Entity> kept)
    {
        foreach (var candidate in listEntities)
        {
            if (Keeps(owner, candidate))
                kept.Add(candidate);
        }
    }

    protected abstract bool Keeps(Entity owner, Entity candidate);
}

public sealed class FocusOnArchetype : FocusOnEach
{
    [ExposedObject] public ClassArchetype TargetArchetype { get; init; } = ClassArchetype.Tank;

    protected override bool Keeps(Entity owner, Entity candidate) => candidate.Archetype == TargetArchetype;
}

public sealed class FocusOnSlotType : FocusOnEach
{
    [ExposedObject] public SlotType TargetSlotType { get; init; } = SlotType.Boss;

    protected override bool Keeps(Entity owner, Entity candidate) => candidate.SlotType == TargetSlotType;
}

public sealed class FocusOnAttackingMe : FocusOnEach
{
    /// <summary>
    /// A candidate that has no focus is dropped.
    /// </summary>
    protected override bool Keeps(Entity owner, Entity candidate) => candidate.Focus == owner;
}
