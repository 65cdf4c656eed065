/*
 * Supplies the raw candidates of a selector. GetObjects finds the entity under "Self", takes it or
 * one of the two teams according to Scope, and passes those that Consider admits to Offer, which
 * appends the entity or, in the status providers, its statuses. The sealed classes only choose the
 * Scope. Results are appended, so several providers can feed one selection; BaseSelector drops the
 * repeats.
 */
namespace Tidecall.Battle;

[RPGEngineObject]
public interface IObjectListProvider : IData
{
    /// <summary>Appends what it offers to the list.</summary>
    void GetObjects(BattleContext context, ParameterSet parameters, List<object> objects);
}

/// <summary>Offers entities as "Self" sees them; nobody when there is no such parameter.</summary>
public abstract class EntityObjectListProvider : IObjectListProvider
{
    protected enum EntityScope { Self, Allies, Enemies }

    /// <summary>
    /// For the status providers this concerns the carrier: by default a dead entity's statuses
    /// aren't offered.
    /// </summary>
    [ExposedObject("AllowDeadEntities")] public bool AllowDeadEntities { get; init; }

    protected abstract EntityScope Scope { get; }

    public void GetObjects(BattleContext context, ParameterSet parameters, List<object> objects)
    {
        // Within a status, "Self" is the caster, so allies and enemies are the caster's, not the
        // carrier's.
        if (parameters.Get(BuiltInParameters.Self) is not { } self)
            return;

        if (Scope == EntityScope.Self)
        {
            // Goes through the same check as the teams, so a dead "Self" needs AllowDeadEntities.
            Consider(self, objects);
            return;
        }

        foreach (var entity in (Scope == EntityScope.Allies ? self.Team : self.OpponentTeam).Entities)
        {
            // Allies leave out the acting entity; a SelfObjectProvider beside this one brings it
            // in.
            if (entity != self)
                Consider(entity, objects);
        }
    }

    protected virtual void Offer(Entity entity, List<object> objects) => objects.Add(entity);

    private void Consider(Entity entity, List<object> objects)
    {
        if (AllowDeadEntities || !entity.IsDead)
            Offer(entity, objects);
    }
}

/// <summary>Offers the statuses of entities.</summary>
public abstract class StatusObjectListProvider : EntityObjectListProvider
{
    protected override void Offer(Entity entity, List<object> objects)
    {
        for (var i = 0; i < entity.Statuses.Count; i++)
            objects.Add(entity.Statuses[i]);
    }
}

public sealed class AlliesObjectProvider : EntityObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Allies;
}

public sealed class EnemiesObjectProvider : EntityObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Enemies;
}

public sealed class SelfObjectProvider : EntityObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Self;
}

public sealed class AlliesStatusesProvider : StatusObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Allies;
}

public sealed class EnemiesStatusesProvider : StatusObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Enemies;
}

public sealed class SelfStatusesProvider : StatusObjectListProvider
{
    protected override EntityScope Scope => EntityScope.Self;
}
