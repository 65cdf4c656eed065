/*
 * Decides which candidates a selector keeps: BaseSelector calls Init once per selection and then
 * IsValid on a candidate until some filter rejects it. A candidate of the wrong kind fails, so a
 * status filter lets no entity through.
 */
namespace Tidecall.Battle;

[RPGEngineObject]
public interface IObjectListFilter : IData
{
    /// <summary>False leaves the filter out of this selection.</summary>
    bool Init(BattleContext context, ParameterSet parameters) => true;

    bool IsValid(object candidate);
}

public sealed class EntitySlotFilter : IObjectListFilter
{
    [ExposedObject("SlotType")] public SlotType SlotType { get; init; }

    public bool IsValid(object candidate) => candidate is Entity entity && entity.SlotType == SlotType;
}

public sealed class StatusBuffFilter : IObjectListFilter
{
    /// <summary>
    /// Left out of the JSON, it is the enum's zero value and still filters.
    /// </summary>
    [ExposedObject("DebuffType")] public StatusType DebuffType { get; init; }

    public bool IsValid(object candidate) => candidate is Status status && status.StatusType == DebuffType;
}

public sealed class StatusIDFilter : IObjectListFilter
{
    [ExposedObject("ID")] public string? ID { get; init; }

    public bool IsValid(object candidate) => candidate is Status status && status.ID == ID;
}
