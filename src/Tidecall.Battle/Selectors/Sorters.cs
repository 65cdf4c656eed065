/*
 * Turns candidates into number keys by which BaseSelector orders them. For each selection, Init
 * prepares the sorter, for example with an origin or the battle's random generator, and
 * GetSortValue then gives one key per candidate. Equal keys leave the choice to the next sorter.
 */
namespace Tidecall.Battle;

[RPGEngineObject]
public interface IObjectListSorter : IData
{
    /// <summary>False leaves the sorter out of this selection.</summary>
    bool Init(BattleContext context, ParameterSet parameters);

    /// <summary>Asked once for each candidate of a selection; smaller keys come first.</summary>
    double GetSortValue(object candidate);
}

public abstract class EntityListSorter : IObjectListSorter
{
    public virtual bool Init(BattleContext context, ParameterSet parameters) => true;

    /// <summary>
    /// The cast throws for a status, so these sorters fit only selectors of entities.
    /// </summary>
    public double GetSortValue(object candidate) => GetEntitySortValue((Entity)candidate);

    protected abstract double GetEntitySortValue(Entity entity);
}

public sealed class DistanceSorter : EntityListSorter
{
    private Vector2d origin;

    [ExposedObject("RelativeEntity")] public string RelativeEntity { get; init; } = BuiltInParameters.Self.Name;

    public override bool Init(BattleContext context, ParameterSet parameters)
    {
        // Without such an entity this sorter is left out, and the selection goes on with the
        // others.
        if (parameters.GetAs<Entity>(RelativeEntity) is not { } entity)
        {
            context.LogError("DistanceSorter has invalid RelativeEntity");
            return false;
        }

        origin = entity.Position;
        return true;
    }

    /// <summary>
    /// The square orders as the distance does and spares the root.
    /// </summary>
    protected override double GetEntitySortValue(Entity entity) => (entity.Position - origin).LengthSquared;
}

public sealed class HPSorter : EntityListSorter
{
    public enum Mode { MaxHP, CurrentHP, Ratio }

    [ExposedObject("OperationMode")] public Mode OperationMode { get; init; } = Mode.CurrentHP;

    protected override double GetEntitySortValue(Entity entity) => OperationMode switch
    {
        Mode.MaxHP => entity.MaxHP,
        Mode.Ratio => entity.HPRatio,
        _ => entity.HP,
    };
}

public sealed class SlotSorter : EntityListSorter
{
    [ExposedObject("Slot")] public SlotType Slot { get; init; }

    /// <summary>
    /// Matches come first and the rest tie; a descending sort puts the matches last.
    /// </summary>
    protected override double GetEntitySortValue(Entity entity) => entity.SlotType == Slot ? 0 : 1;
}

public abstract class RandomSorter : IObjectListSorter
{
    private FastRandom random = null!;

    public bool Init(BattleContext context, ParameterSet parameters)
    {
        random = context.Random;
        return true;
    }

    /// <summary>
    /// Draws anew on each call, so asking twice for one candidate would give two keys and use up
    /// another number of the generator.
    /// </summary>
    public double GetSortValue(object candidate) => random.NextDouble();
}

public sealed class RandomEntitySorter : RandomSorter;

public sealed class RandomStatusSorter : RandomSorter;
