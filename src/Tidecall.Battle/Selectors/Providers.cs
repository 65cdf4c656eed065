namespace Tidecall.Battle;

[RPGEngineObject]
public interface IObjectListProvider : IData
{
    IEnumerable<object> GetObjects(BattleContext context, ParameterSet parameters);
}

/// <summary>Offers entities as "Self" sees them; nobody when there is no such parameter.</summary>
public abstract class EntityObjectListProvider : IObjectListProvider
{
    [ExposedObject("AllowDeadEntities")] public bool AllowDeadEntities { get; init; }

    public virtual IEnumerable<object> GetObjects(BattleContext context, ParameterSet parameters) => GetEntities(parameters);

    protected IEnumerable<Entity> GetEntities(ParameterSet parameters) => parameters.Get(BuiltInParameters.Self) is { } self
        ? GetObjectsInternal(self).Where(entity => AllowDeadEntities || !entity.IsDead)
        : [];

    protected abstract IEnumerable<Entity> GetObjectsInternal(Entity self);
}

/// <summary>Offers the statuses of entities.</summary>
public abstract class StatusObjectListProvider : EntityObjectListProvider
{
    public override IEnumerable<object> GetObjects(BattleContext context, ParameterSet parameters) =>
        GetEntities(parameters).SelectMany(entity => entity.Statuses);
}

public sealed class AlliesObjectProvider : EntityObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => self.Team.Entities.Where(entity => entity != self);
}

public sealed class EnemiesObjectProvider : EntityObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => self.OpponentTeam.Entities;
}

public sealed class SelfObjectProvider : EntityObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => [self];
}

public sealed class AlliesStatusesProvider : StatusObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => self.Team.Entities.Where(entity => entity != self);
}

public sealed class EnemiesStatusesProvider : StatusObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => self.OpponentTeam.Entities;
}

public sealed class SelfStatusesProvider : StatusObjectListProvider
{
    protected override IEnumerable<Entity> GetObjectsInternal(Entity self) => [self];
}
